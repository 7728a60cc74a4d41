import { createApp, type Component } from 'vue'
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

const files = import.meta.glob<{ default: Component }>([
  './{pages,pages-boost,pages-live,topic,b2b}/**/*.vue',
  '!./**/parts/**',
  '!./pages/tab/tab.vue',
])
/** Nearly every start leads there: it comes with the app. */
files['./pages/tab/tab.vue'] = async () => ({ default: Home })

async function load(route: string) {
  const file = files[`./${route}.vue`] ?? (() => import('@/components/not-built/not-built.vue'))
  return (await file()).default
}

const app = createApp(PhoneFrame)
installGlobals(app)
app.mount('#app')
init()
launchApp(App)
startPages({ entry: ENTRY_PAGE, styleOf, load, observer: pageObserver })
