import { watch, type ComponentPublicInstance } from 'vue'
import { linkedTab } from '@/domain/tabBar'
import { back, pages, push, relaunch, replace, switchTab, topPage, UNKNOWN_PAGE } from '@/kit/stack'
import { parseRoute, route, type Address } from '@/kit/route'
import { uptime } from '@/kit/system'
import { toast } from '@/kit/ui'
import { db } from '../db'
import { events } from '../events'
import { LOGIN_STEPS } from '../routes'
import { storedToken } from '../session'
import { h5Api } from '../settings'
import { trail } from '../shared'

const DOUBLE_TAP_GUARD = 1000
const H5_MARK = '__force=h5'

/**
 * Returns true for what looks like the second tap of a double tap: while the new page slides in, or within a second on
 * the page of the first tap. Another page accepts taps as soon as it is open.
 */
function catchDoubleTap() {
  const now = uptime()
  if (topPage()?.phase === 'entering' || now - trail.navigateTime < DOUBLE_TAP_GUARD) return true
  trail.navigateTime = now
  return false
}

function isNativePage() {
  return Boolean(topPage()?.style.isNative)
}

/** Whether a link leads to an inner step of the login. A relative link starts at the top page. */
export function isLoginStep(text: string) {
  return LOGIN_STEPS.includes(parseRoute(text, topPage()?.route).route)
}

/**
 * Opens any page of the app, also a tab page, except the inner steps of a login. Returns false if it opens none.
 * `tabActive` in a link to the main tab page chooses its tab.
 */
export function openPage(text: string) {
  if (isLoginStep(text)) return false
  if (push(text)) return true
  if (!switchTab(text)) return false
  const tab = linkedTab(parseRoute(text).query.tabActive)
  if (tab) {
    db.set('mineId', tab)
    events.emit('$mineId', {})
  }
  return true
}

/** Adds the H5 origin to a path. A complete address stays as it is. */
function h5Address(text: string) {
  if (/^https?:\/\//i.test(text)) return text
  return h5Api + (text.startsWith('/') ? text : `/${text}`)
}

/**
 * Opens a page, unless this looks like the second tap of a double tap. Links with `H5_MARK` open in the web-view page.
 */
export function navigateTo<Text extends string>(text: Address<Text>): false | void {
  if (catchDoubleTap()) return false
  trail.isEntry = 0
  if (text.includes(H5_MARK)) push(route('/pages/webview', { url: JSON.stringify({ url: h5Address(text) }) }))
  // The server may know pages that this version of the app does not have.
  else if (text && !openPage(text)) toast(UNKNOWN_PAGE)
}

/** Returns false if the user is signed in. */
export function sendGuestToLogin() {
  if (storedToken()) return false
  navigateTo('/pages/login/login')
  return true
}

/**
 * Opens a page in place of the top one, or a tab page in place of the whole stack. Except on native pages, ignores what
 * looks like a second tap.
 */
export function redirectTo<Text extends string>(text: Address<Text>): false | void {
  if (!isNativePage() && catchDoubleTap()) return false
  replacePage(text)
}

/** Like `redirectTo`, but never ignored as a second tap. */
export function replacePage<Text extends string>(text: Address<Text>) {
  trail.isEntry = 0
  replace(text)
}

/** Closes the top page. If it is the only one, opens `instead` in its place. */
export function closePage<Text extends string>(instead: Address<Text>) {
  if (!back()) replacePage(instead)
}

/**
 * Remembers the top page before an `await`, to check afterwards whether the user has left it. Pass the page if another
 * one may already cover it.
 */
export function rememberPage(component?: ComponentPublicInstance) {
  const page = component ? pages().find(({ vm }) => vm === component) : topPage()
  // On the main tab page, each slot of the tab bar counts as a page.
  const tab = () => (page?.vm as { app_checked?: number } | null | undefined)?.app_checked
  const tabBefore = tab()
  const isOnTop = () => topPage() === page && tab() === tabBefore
  const isCovered = () => Boolean(page && !page.isClosed && topPage() !== page)
  return {
    isOnTop,
    /** Waits as long as another page covers this one. Then resolves to `isOnTop()`. */
    async whenOnTop() {
      while (isCovered()) await new Promise((done) => watch(isCovered, done, { once: true }))
      return isOnTop()
    },
  }
}

export { relaunch }
