import { methods, type BesideOf, type DataOf, type MethodName, type RequestOf } from '@/contract'
import { LOGIN_EXPIRED, REFUSED } from '@/contract/codes'
import { isReadRequest, type Method } from '@/contract/method'
import { readNumbers } from '@/contract/numbers'
import { parseJson, type HttpReply } from '@/kit/http'
import { back, callHook, push, switchTab, topPage, type Page } from '@/kit/stack'
import { uptime } from '@/kit/system'
import { tappedAt } from '@/kit/tappedCard'
import { toastRequestError } from '@/kit/ui'
import { get_channel_id, get_scene } from '../shared'
import { helpToken } from '@/domain/proof'
import { syncShopTime, shopTime } from '@/domain/shopTime'
import { waitForLogin } from '../heldRequests'
import { isBeforeFirstTap } from '../pageObserver'
import { endSession, keepUser, storedToken } from '../session'
import { keepSetting } from '../userSetting'
import { send, takePrefetchedReply } from './request'

const LOGIN_PAGE = 'pages/login/login'

/** Replies that the whole app reads later. They are kept before their caller hears of them. */
const keepers: Record<string, ((data: never) => void) | undefined> = {
  'user.info': keepUser,
  'user.getsetting': keepSetting,
}

export interface Envelope<Data = unknown> {
  status: unknown
  data: Data
  msg: string
  /** The shop's time in seconds, also where the server tells none. */
  now: number
}

export type ReplyOf<M extends MethodName> = Envelope<DataOf<M>> & BesideOf<M>

/**
 * Calls one server method. Gives the reply, or false after the user has been told what went wrong.
 * The caller's record is left as it is: the login does not belong into a page's form. `login` is one that nobody has taken
 * over yet: the phone keeps nothing of what is asked under it.
 */
export async function apiRequest<M extends MethodName>(
  method: M,
  fields: RequestOf<M>,
  login?: string,
): Promise<ReplyOf<M> | false> {
  const { verb, silent }: Method<never, unknown, unknown> = methods[method]
  const token = login ?? storedToken()
  const asker = topPage()
  const sent = method === 'helpingactivities.help' && token ? helpToken(token) : token
  const origin = { channel_id: get_channel_id(), scene: get_scene() }
  const reply =
    (await takePrefetchedReply(method, fields as object, token)) ??
    (await send(method, verb, fields as object, sent, origin))
  const answer = judge(method, reply, token, asker)
  if (answer !== SIGNED_OUT) {
    const isDone = answer && answer.status
    if (!isDone && !silent && !isReadRequest(methods[method])) renew(asker)
    return answer as ReplyOf<M> | false
  }
  // What was to be done is the user's to do again; what was to be shown is shown as soon as there is a login.
  const isHeld =
    !login &&
    isReadRequest(methods[method]) &&
    !silent &&
    asker &&
    !asker.isClosed &&
    asker.route !== LOGIN_PAGE
  // Somebody else's login closes the page: what its last user asked is not asked in his name.
  return isHeld && (await waitForLogin(asker)) && !asker.isClosed ? apiRequest(method, fields) : false
}

const SIGNED_OUT = 'signed out'

type Judgement = Envelope | false | typeof SIGNED_OUT

function judge(method: MethodName, reply: HttpReply | null, token: string, asker?: Page): Judgement {
  const { refusable, mayBeEmpty, none, silent }: Method<never, unknown, unknown> = methods[method]
  if (!reply) {
    if (!silent) toastRequestError('网络错误,请重试')
    return false
  }
  if (!reply.text) return false
  const parsed = parseJson(readNumbers(reply.text))
  const envelope = (typeof parsed === 'object' && parsed ? parsed : {}) as Envelope
  if (envelope.now > 0) syncShopTime(envelope.now, reply.asked)
  else envelope.now = Math.floor(shopTime() / 1000)
  const isCurrent = token === storedToken()
  const isAnswer = envelope.status && isReadRequest(methods[method])
  // Servers write nothing in many ways; an empty record and an empty list are among them.
  const data = envelope.data ?? undefined
  const isBare = none !== undefined && typeof data === 'object' && !Object.keys(data).length
  if (isAnswer && (data === undefined || isBare)) envelope.data = structuredClone(none)
  // A question whose answer holds nothing was not answered.
  const isEmpty = isAnswer && !mayBeEmpty && envelope.data === undefined
  if (envelope.status && !isEmpty) {
    // A record that was asked for under another login must not become this user's.
    if (isCurrent) keepers[method]?.(envelope.data as never)
    return envelope
  }
  const code = Number(envelope.data)
  if (code === LOGIN_EXPIRED) {
    if (isCurrent) loginExpired(asker)
    return SIGNED_OUT
  }
  if (code === REFUSED && refusable) return envelope
  if (silent === 'always') return false
  // What a success has to say is no reason for a fault.
  const msg = envelope.status ? '' : envelope.msg
  const text = msg || (code === REFUSED ? '' : envelope.data) || '请求错误,请稍后重试'
  // A server that broke down has not said no.
  const isRefusal = 'status' in envelope && !envelope.status && reply.status < 500
  toastRequestError(typeof text === 'string' ? text : '请求错误,请稍后重试', isRefusal)
  return false
}

let renewedAt = -Infinity

/**
 * What was refused has mostly moved on elsewhere, and what had no answer may have counted: the page asks anew, as if it was
 * seen again. Once for each tap, since what it does by itself may be refused, too.
 */
function renew(page?: Page) {
  if (!page || page !== topPage() || isBeforeFirstTap() || tappedAt() < renewedAt) return
  renewedAt = uptime()
  callHook(page, 'pageReturn')
}

/** The page from which the user was last sent to sign in. */
let sentFrom: Page | undefined

/** Leads to the login, from the page that has asked for something without one. */
export function loginExpired(asker?: Page) {
  endSession()
  const page = topPage()
  // What a page still hears after it was left concerns nobody.
  if (page?.route === LOGIN_PAGE || asker?.isClosed) return
  // Who comes back as a guest to a page that needs a login would be sent away again and again.
  const isBackAgain = page && page === sentFrom && isBeforeFirstTap()
  sentFrom = page
  if (!isBackAgain) push(`/${LOGIN_PAGE}`)
  else if (!back()) switchTab('/pages/tab/tab')
}
