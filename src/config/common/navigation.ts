import { back, push, relaunch, replace, switchTab, topPage } from '@/kit/stack'
import { route } from '@/kit/route'
import { uptime } from '@/kit/system'
import { h5Api } from '../settings'
import { trail } from '../shared'

const GUARD = 1000
const TAB_PAGES = ['pages/tab/tab', 'pages/tab/live_list']
const H5_MARK = '__force=h5'

function isTab(text: string) {
  const path = text.split('?')[0]!
  return TAB_PAGES.some((page) => path.endsWith(`/${page}`) || path === page)
}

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

/** Opens a page, for taps. Links of the H5 site open in the web-view page. */
export function navigateTo(text: string): false | void {
  if (isTooSoon(isNativePage() ? 'nativeNavigateTime' : 'navigateTime')) return false
  trail.isEntry = 0
  if (text.includes(H5_MARK)) {
    const url = /https?:\/\//.test(text) ? text : h5Api + text
    push(route('/pages/webview', { url: JSON.stringify({ url }) }))
  } else if (isTab(text)) switchTab(text)
  else push(text)
}

/** Opens a page in place of the one on top, for taps. */
export function redirectTo(text: string): false | void {
  if (!isNativePage() && isTooSoon('navigateTime')) return false
  trail.isEntry = 0
  openInstead(text)
}

/** Goes where an outcome leads (a payment's result, a launch link): no tap, so no guard may swallow it. */
export function openInstead(text: string) {
  if (isTab(text)) switchTab(text)
  else replace(text)
}

export { back, relaunch, route }
