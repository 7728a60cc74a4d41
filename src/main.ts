import { createApp } from 'vue'
import '@/styles/tokens.css'
import '@/styles/base.css'
import { ENTRY_PAGE, styleOf } from '@/config/routes'
import { pageObserver } from '@/config/pageObserver'
import { launchApp } from '@/kit/launch'
import PhoneFrame from '@/kit/PhoneFrame.vue'
import { startPages } from '@/kit/stack'
import Home from '@/pages/tab/tab.vue'
import { App } from './App'
import { installGlobals } from './globals'
import { init } from './init'

/** Milliseconds before the table of pages is loaded in advance, so that this does not slow down the start. */
const PAGE_FILES_DELAY = 3000

const pageFiles = () => import('./pageFiles')

async function load(route: string) {
  // The home page is loaded with the app, and does not need the table of pages.
  if (route === 'pages/tab/tab') return Home
  const { files } = await pageFiles()
  return (await files[`./${route}.vue`]!()).default
}

const app = createApp(PhoneFrame)
installGlobals(app)
app.mount('#app')
init()
launchApp(App)
startPages({ entry: ENTRY_PAGE, styleOf, load, observer: pageObserver })
// Loads the table of pages in advance, so that later taps do not have to wait for it.
setTimeout(() => void pageFiles().catch(() => {}), PAGE_FILES_DELAY)
