/** Shows the shared components in their states, for developers: /gallery.html on the development server. */
import { createApp } from 'vue'
import '@/styles/tokens.css'
import '@/styles/base.css'
import PhoneFrame from '@/kit/PhoneFrame.vue'
import { startPages } from '@/kit/stack'
import { installGlobals } from '@/globals'

const files = import.meta.glob<{ default: object }>('./*.vue')

const app = createApp(PhoneFrame)
installGlobals(app)
app.mount('#app')
startPages({
  entry: 'index',
  styleOf: (route) => (`./${route}.vue` in files ? {} : undefined),
  load: async (route) => (await files[`./${route}.vue`]!()).default,
})
