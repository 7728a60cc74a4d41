import { back, push, relaunch, replace, switchTab, topPage } from '@/kit/stack'
import { route } from '@/kit/route'
import { uptime } from '@/kit/system'
import { h5Api } from '../settings'
import { trail } from '../shared'

const GUARD = 1000
const H5_MARK = '__force=h5'

/** A second tap within a second opens nothing. Natively drawn pages have a clock of their own. */
function isTooSoon(clock: 'navigateTime' | 'nativeNavigateTime') {
  const now = uptime()
  if (now - trail[clock] < GUARD) return true
  trail[clock] = now
  return false
}

function isNativePage() {
  return Boolean(topPage()?.style.isNative)
}

/** Opens any page of the app, the tab pages too. Whatever else the text says opens nothing. */
export function openPage(text: string) {
  return push(text) || switchTab(text)
}

/** A page of the H5 site, given by its path or its whole address. */
function h5Address(text: string) {
  if (/^https?:\/\//i.test(text)) return text
  return h5Api + (text.startsWith('/') ? text : `/${text}`)
}

/** Opens a page, for taps. Links of the H5 site open in the web-view page. */
export function navigateTo(text: string): false | void {
  if (isTooSoon(isNativePage() ? 'nativeNavigateTime' : 'navigateTime')) return false
  trail.isEntry = 0
  if (text.includes(H5_MARK)) push(route('/pages/webview', { url: JSON.stringify({ url: h5Address(text) }) }))
  else openPage(text)
}

/** Opens a page in place of the one on top, for taps. */
export function redirectTo(text: string): false | void {
  if (!isNativePage() && isTooSoon('navigateTime')) return false
  openInstead(text)
}

/** Goes where an outcome leads (a payment's result, a launch link): no tap, so no guard may swallow it. */
export function openInstead(text: string) {
  trail.isEntry = 0
  replace(text)
}

export { back, relaunch, route }
