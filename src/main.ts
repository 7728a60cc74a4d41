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

/** By then a start on a slow phone is over. */
const CALM = 3000

const pageFiles = () => import('./pageFiles')

async function load(route: string) {
  // Nearly every start leads there: it comes with the app.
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
// The first tap should not have to wait for the table of pages.
setTimeout(() => void pageFiles().catch(() => {}), CALM)
