import { watch, type ComponentPublicInstance } from 'vue'
import { linkedContent } from '@/domain/tabBar'
import { goBack as back, pages, push, relaunch, replace, switchTab, topPage, UNKNOWN } from '@/kit/stack'
import { parseRoute, route, type Address } from '@/kit/route'
import { uptime } from '@/kit/system'
import { toast } from '@/kit/ui'
import { db } from '../db'
import { events } from '../events'
import { LOGIN_STEPS } from '../routes'
import { storedToken } from '../session'
import { h5Api } from '../settings'
import { trail } from '../shared'

const GUARD = 1000
const H5_MARK = '__force=h5'

/**
 * The second half of a double tap opens nothing: it comes while the new page slides in, or within a second on the page
 * that the first tap was made on. A page that has been shown since takes taps at once.
 */
function isSecondTap() {
  const now = uptime()
  if (topPage()?.phase === 'entering' || now - trail.navigateTime < GUARD) return true
  trail.navigateTime = now
  return false
}

function isNativePage() {
  return Boolean(topPage()?.style.isNative)
}

/** However the text names it: a relative one counts from the page on top. */
export function isLoginStep(text: string) {
  return LOGIN_STEPS.includes(parseRoute(text, topPage()?.route).route)
}

/**
 * Opens any page of the app, the tab pages too, but no inner step of a login. Whatever else the text says opens nothing.
 * A link to the main tab page may name what it shows: `tabActive=6` is the mall.
 */
export function openPage(text: string) {
  if (isLoginStep(text)) return false
  if (push(text)) return true
  if (!switchTab(text)) return false
  const content = linkedContent(parseRoute(text).query.tabActive)
  if (content) {
    db.set('mineId', content)
    events.emit('$mineId', {})
  }
  return true
}

/** A page of the H5 site, given by its path or its whole address. */
function h5Address(text: string) {
  if (/^https?:\/\//i.test(text)) return text
  return h5Api + (text.startsWith('/') ? text : `/${text}`)
}

/** Opens a page, for taps. Links of the H5 site open in the web-view page. */
export function navigateTo<Text extends string>(text: Address<Text>): false | void {
  if (isSecondTap()) return false
  trail.isEntry = 0
  if (text.includes(H5_MARK)) push(route('/pages/webview', { url: JSON.stringify({ url: h5Address(text) }) }))
  // The server may know pages that this version of the app does not have.
  else if (text && !openPage(text)) toast(UNKNOWN)
}

/** For what only members do: whether somebody still has to sign in, for which the page opens. */
export function needsLogin() {
  if (storedToken()) return false
  navigateTo('/pages/login/login')
  return true
}

/** Opens a page in place of the one on top, for taps. */
export function redirectTo<Text extends string>(text: Address<Text>): false | void {
  if (!isNativePage() && isSecondTap()) return false
  replacePage(text)
}

/** Goes where an outcome leads (a payment's result, a launch link): no tap, so no guard may swallow it. */
export function replacePage<Text extends string>(text: Address<Text>) {
  trail.isEntry = 0
  replace(text)
}

/**
 * For what leads on after a wait: who has left meanwhile stays where he is. A tap notes the page on top before it waits.
 * A page that waits of its own accord names itself, at any time: it may lie beneath another from the start.
 */
export function rememberPage(self?: ComponentPublicInstance) {
  const page = self ? pages().find(({ vm }) => vm === self) : topPage()
  // To the user each tab of the main page is a page.
  const tab = () => (page?.vm as { app_checked?: number } | null | undefined)?.app_checked
  const noted = tab()
  const isOnTop = () => topPage() === page && tab() === noted
  const isCovered = () => Boolean(page && !page.isClosed && topPage() !== page)
  return {
    isOnTop,
    /** For a page that cannot stay as it is: while it is only covered, this waits for its user. False once it is closed. */
    async whenOnTop() {
      while (isCovered()) await new Promise((go) => watch(isCovered, go, { once: true }))
      return isOnTop()
    },
  }
}

export { back, relaunch }
