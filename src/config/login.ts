import type { ComponentPublicInstance } from 'vue'
import { route, type QueryValue } from '@/kit/route'
import { pages, back, relaunch, reopenPages, replace } from '@/kit/stack'
import { windowStorage } from '@/kit/storage'
import { modal, takeRequestError, toast } from '@/kit/ui'
import { api } from './api'
import { send } from './api/request'
import { beginSession, endSession, ownerId, storedToken } from './session'
import { replacePage } from './common/navigation'
import { ad_log } from './common/tracking'
import { db, STORAGE_FULL } from './db'
import { events } from './events'
import { get_channel_id, get_scene, shared } from './shared'
import { getClientInfo } from './tools/device'

const LOGIN_PAGE = 'pages/login/login'
const MAIN_TAB = '/pages/tab/tab'
/** Milliseconds before the push client is registered, so that the page the user returns to sends its requests first. */
const BIND_DELAY = 400
/**
 * Key of an identity that still needs a mobile number. The window storage survives a reload, and pages of the H5 site
 * cannot write to it.
 */
const PROVED_IDENTITY = 'proved'

export function signOutLocally() {
  events.emit('app', { type: 'colseWs' })
  endSession()
}

/** Does not wait for the reply: the phone no longer uses the token in any case. */
export const signOutOnServer = (token: string) => void send('user.logout', 'DELETE', {}, token)

export function signOut() {
  const token = storedToken()
  if (token) signOutOnServer(token)
  signOutLocally()
}

/** Clears the storage after the account was deleted, except for data about the installation. */
export function clearAccount() {
  events.emit('app', { type: 'colseWs' })
  const phoneKeys = ['osInfo', '$app_version']
  db.keys()
    .filter((key) => !phoneKeys.includes(key))
    .forEach(db.del)
  events.emit('kx-red-point', {})
  relaunch(MAIN_TAB)
}

// ---- channel through which the user came ----

/** Query of the link that opened the app, with the channel and scene that `saveOrigin` may have added. */
export function launchQuery() {
  return shared.shareData?.query ?? {}
}

/** Saves the channel and scene through which the user came to the app. */
export function saveOrigin() {
  const origin: Record<string, string> = {}
  const channel = String(get_channel_id())
  if (channel && channel !== '0') origin.channel_id = channel
  if (get_scene()) origin.scene = String(get_scene())
  if (!Object.keys(origin).length) return
  shared.shareData = { ...shared.shareData, query: { ...launchQuery(), ...origin } }
  const saved = db.get('queryUser') || {}
  db.set('queryUser', { ...saved, query: { ...saved.query, ...origin } })
}

/** Resolves to the page that the user's channel shows after a login; empty if there is none, or after an error. */
export async function fetchLandingPage() {
  const { channel_id } = launchQuery()
  const reply = channel_id && (await api.channel_index({ id: channel_id }))
  return (reply && reply.data?.jump) || ''
}

/** Reports a new account, once per installation. */
function reportNewAccount() {
  const installation = db.get('osInfo') || { conversion: 0 }
  if (installation.conversion > 1) return
  const report = { ...installation, conversion: 2 }
  db.set('osInfo', report)
  ad_log(report)
}

// ---- steps of the login ----

type PageComponent = ComponentPublicInstance

const indexOfPage = (self: PageComponent) => pages().findIndex(({ vm }) => vm === self)

/** Replaces a page of the login with another one, unless it has been closed. */
function continueLogin(self: PageComponent, text: string) {
  const page = pages()[indexOfPage(self)]
  if (page) replace(text, page)
}

/** Identifies a login by WeChat or Apple, as in the query of the page that `openBindPage` opens. */
type Identity = Record<string, QueryValue>

/** Opens the page that links a proved identity to a mobile number. */
export function openBindPage(
  self: PageComponent,
  page: 'bind_phone' | 'applebind_phone',
  identity: Identity,
) {
  windowStorage.write(PROVED_IDENTITY, route('', identity))
  continueLogin(self, route(`/pages/login/${page}`, identity))
}

/**
 * Whether the identity in the page's address was proved in this window. If not, the page is left: a forged address
 * would give a stranger the account of the user who enters a phone number there.
 */
export function checkIdentity(self: PageComponent, identity: Identity) {
  if (windowStorage.read(PROVED_IDENTITY) === route('', identity)) return true
  if (storedToken()) leaveLogin(self)
  else continueLogin(self, `/${LOGIN_PAGE}`)
  return false
}

/** Returns to the page below this one. If there is none, or if it is another login page, opens the main tab page. */
export function leaveLogin(self: PageComponent) {
  const index = indexOfPage(self)
  if (index < 0) return
  events.emit('$login_page_back', {})
  const pageBelow = pages()[index - 1]
  if (!pageBelow || pageBelow.route === LOGIN_PAGE) replacePage(MAIN_TAB)
  else back(pages().length - index)
}

/** Loads the user's record. A login is incomplete without it. */
async function loadUser(token: string) {
  while (!(await api.user_info())) {
    if (storedToken() !== token) return false
    takeRequestError()
    const question = { title: '登录还没有完成', content: '暂时没有取到您的账号信息', confirmText: '重试' }
    if (await modal(question)) continue
    signOut()
    return false
  }
  return true
}

/** `data` is the token. */
interface LoginReply {
  data: string
  /** 1 if the login has created the account. */
  is_register?: number
}

/**
 * Completes a login. If its page is still open, replaces it with `landing`, or calls `leaveLogin` if that is not a page
 * of the app. Resolves to false if the login was not completed.
 */
export async function finishLogin(
  self: PageComponent,
  { data: token, is_register }: LoginReply,
  landing = '',
) {
  // A user who closes the page during the request does not want to sign in.
  if (indexOfPage(self) < 0) return false
  const owner = ownerId()
  const isSaved = beginSession(token)
  if (is_register === 1) reportNewAccount()
  if (!(await loadUser(token))) return false
  windowStorage.remove(PROVED_IDENTITY)
  events.emit('app', { type: 'websocket' })
  events.emit('kx-model-msg', { event_name: 'home-model' })
  setTimeout(getClientInfo, BIND_DELAY, (client) => void api.user_bindclient({ ...client }))
  if (!landing || !openLanding(self, landing)) leaveLogin(self)
  // Covered pages still show data of the previous user.
  if (owner && owner !== ownerId()) reopenPages()
  if (!isSaved) toast(STORAGE_FULL)
  return true
}

/** Returns false if the page of the login has been closed, or if the address is not a page of the app. */
function openLanding(self: PageComponent, landing: string) {
  const index = indexOfPage(self)
  if (index < 0) return false
  back(pages().length - 1 - index)
  return replace(landing)
}
