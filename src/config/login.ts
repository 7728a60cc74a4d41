import type { ComponentPublicInstance } from 'vue'
import { route, type QueryValue } from '@/kit/route'
import { pages, back, relaunch, renewPages, replace } from '@/kit/stack'
import { windowStorage } from '@/kit/storage'
import { hideToast, modal, toast } from '@/kit/ui'
import { api } from './api'
import { send } from './api/request'
import { beginSession, endSession, ownerId, storedToken } from './session'
import { replacePage } from './common/navigation'
import { ad_log } from './common/tracking'
import { db, NO_ROOM } from './db'
import { events } from './events'
import { get_channel_id, get_scene, shared } from './shared'
import { getClientInfo } from './tools/device'

const LOGIN_PAGE = 'pages/login/login'
const MAIN_TAB = '/pages/tab/tab'
/** The page that the user returns to asks for its own things first. */
const BIND_DELAY = 400
/** The identity that waits for its number: kept over a reload, and out of the reach of the H5 site's pages. */
const PROVED = 'proved'

/** Ends the login on this phone. */
export function forgetLogin() {
  events.emit('app', { type: 'colseWs' })
  endSession()
}

/** Ends a login on the server; whether it hears of it is nothing the user waits for. */
export const endToken = (token: string) => void send('user.logout', 'DELETE', {}, token)

/** Ends the login on the server, too. */
export function endLogin() {
  const token = storedToken()
  if (token) endToken(token)
  forgetLogin()
}

/** Of a deleted account the phone keeps nothing. What it knows of itself stays. */
export function forgetAccount() {
  events.emit('app', { type: 'colseWs' })
  const ofDevice = ['osInfo', '$app_version']
  db.keys()
    .filter((key) => !ofDevice.includes(key))
    .forEach(db.del)
  events.emit('kx-red-point', {})
  relaunch(MAIN_TAB)
}

// ---- where the user came from ----

/** What the link said that opened the app. */
export function launchQuery() {
  return shared.shareData?.query ?? {}
}

/** Notes the channel that the user has reached since, for the login that may follow. */
export function keepOrigin() {
  const origin: Record<string, string> = {}
  const channel = String(get_channel_id())
  if (channel && channel !== '0') origin.channel_id = channel
  if (get_scene()) origin.scene = String(get_scene())
  if (!Object.keys(origin).length) return
  shared.shareData = { ...shared.shareData, query: { ...launchQuery(), ...origin } }
  const kept = db.get('queryUser') || {}
  db.set('queryUser', { ...kept, query: { ...kept.query, ...origin } })
}

/** The page on which the user's channel lets its new members begin. */
export async function landingPage() {
  const { channel_id } = launchQuery()
  const reply = channel_id && (await api.channel_index({ id: channel_id }))
  return (reply && reply.data?.jump) || ''
}

/** Tells once per installation that it has brought a new account. */
function reportAccount() {
  const installation = db.get('osInfo') || { conversion: 0 }
  if (installation.conversion > 1) return
  const report = { ...installation, conversion: 2 }
  db.set('osInfo', report)
  ad_log(report)
}

// ---- the ways in and out ----

/** A page as its component knows itself. */
type Self = ComponentPublicInstance

const placeOf = (self: Self) => pages().findIndex(({ vm }) => vm === self)

/** Opens the page on which the login goes on. Whoever has left meanwhile stays where he is. */
function continueLogin(self: Self, text: string) {
  const page = pages()[placeOf(self)]
  if (page) replace(text, page)
}

/** Who somebody is at a login service, by the server's ids. */
type Identity = Record<string, QueryValue>

/** Leads on to the page where an identity that this phone has proved gets its number. */
export function bindIdentity(self: Self, page: 'bind_phone' | 'applebind_phone', identity: Identity) {
  windowStorage.write(PROVED, route('', identity))
  continueLogin(self, route(`/pages/login/${page}`, identity))
}

/**
 * Whether a binding page may take the identity that its address names: a stranger's would give him the account of whoever
 * fills the page in. Otherwise the page is left. A guest begins at the login page; who is signed in stays so.
 */
export function admitIdentity(self: Self, identity: Identity) {
  if (windowStorage.read(PROVED) === route('', identity)) return true
  if (storedToken()) leaveLogin(self)
  else continueLogin(self, `/${LOGIN_PAGE}`)
  return false
}

/** Takes the user back to where the login page was opened. */
export function leaveLogin(self: Self) {
  const place = placeOf(self)
  if (place < 0) return
  events.emit('$login_page_back', {})
  const beneath = pages()[place - 1]
  if (!beneath || beneath.route === LOGIN_PAGE) replacePage(MAIN_TAB)
  else back(pages().length - place)
}

/** A login without its user is none: the user tries again, or stays signed out. */
async function loadUser(token: string) {
  while (!(await api.user_info())) {
    if (storedToken() !== token) return false
    hideToast()
    const question = { title: '登录还没有完成', content: '暂时没有取到您的账号信息', confirmText: '重试' }
    if (await modal(question)) continue
    endLogin()
    return false
  }
  return true
}

/** How the server answers a login. */
interface Entry {
  data: string
  /** 1: the login has created the account. */
  is_register?: number
}

/** What every way of signing in ends with. False when the user is still signed out. `landing` replaces going back. */
export async function finishLogin(self: Self, { data: token, is_register }: Entry, landing = '') {
  // Closing the page while the server was asked means: not now.
  if (placeOf(self) < 0) return false
  const owner = ownerId()
  const lasts = beginSession(token)
  if (is_register === 1) reportAccount()
  if (!(await loadUser(token))) return false
  windowStorage.remove(PROVED)
  events.emit('app', { type: 'websocket' })
  events.emit('kx-model-msg', { event_name: 'home-model' })
  setTimeout(getClientInfo, BIND_DELAY, (client) => void api.user_bindclient({ ...client }))
  if (!landing || !openLanding(self, landing)) leaveLogin(self)
  // The pages beneath still show what was the last user's.
  if (owner && owner !== ownerId()) renewPages()
  if (!lasts) toast(NO_ROOM)
  return true
}

/** False for an address that is no page of the app. */
function openLanding(self: Self, landing: string) {
  const place = placeOf(self)
  if (place < 0) return false
  back(pages().length - 1 - place)
  return replace(landing)
}
