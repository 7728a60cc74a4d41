import { methods, type BesideOf, type DataOf, type MethodName, type RequestOf } from '@/contract'
import { LOGIN_EXPIRED, REFUSED } from '@/contract/codes'
import { isReadRequest, type Method } from '@/contract/method'
import { readNumbers } from '@/contract/numbers'
import { parseJson, type HttpReply } from '@/kit/http'
import { back, callHook, push, switchTab, topPage, type Page } from '@/kit/stack'
import { uptime } from '@/kit/system'
import { tappedAt } from '@/kit/tappedCard'
import { reportRequestError, toast } from '@/kit/ui'
import { get_channel_id, get_scene } from '../shared'
import { helpToken } from '@/domain/proof'
import { syncShopTime, shopTime } from '@/domain/shopTime'
import { waitForLogin } from '../heldRequests'
import { isBeforeFirstTap } from '../pageObserver'
import { endSession, saveUser, storedToken } from '../session'
import { saveSetting } from '../userSetting'
import { send, takePrefetchedReply } from './request'

const LOGIN_PAGE = 'pages/login/login'

/** Save replies that the whole app reads later, before their caller gets them. */
const replySavers: Record<string, ((data: never) => void) | undefined> = {
  'user.info': saveUser,
  'user.getsetting': saveSetting,
}

export interface Envelope<Data = unknown> {
  status: unknown
  data: Data
  msg: string
  /** Server time in Unix seconds. */
  now: number
}

export type ReplyOf<M extends MethodName> = Envelope<DataOf<M>> & BesideOf<M>

type Contract = Method<never, unknown, unknown>

interface Options {
  /** Token of a login that the user has not confirmed yet: its replies are not saved. */
  login?: string
  /** Shows no error, and does not open the login page: guests can use the page, too. */
  isBackground?: boolean
}

/**
 * Calls a server method. Resolves to its reply, or to false after an error. Most errors are shown to the user. Leaves
 * `fields` unchanged.
 */
export async function apiRequest<M extends MethodName>(
  method: M,
  fields: RequestOf<M>,
  { login, isBackground = false }: Options = {},
): Promise<ReplyOf<M> | false> {
  const contract: Contract = { ...methods[method], ...(isBackground && { silent: 'always' }) }
  const { verb, silent } = contract
  const isRead = isReadRequest(contract)
  const token = login ?? storedToken()
  const requestingPage = topPage()
  const sentToken = method === 'helpingactivities.help' && token ? helpToken(token) : token
  const origin = { channel_id: get_channel_id(), scene: get_scene() }
  const repeats = isRead && silent !== 'always'
  const reply =
    (await takePrefetchedReply(method, fields as object, token)) ??
    (await send(method, verb, fields as object, sentToken, origin, repeats))
  const hasLeft = isRead && Boolean(requestingPage) && requestingPage !== topPage()
  const result = readReply(contract, reply, hasLeft)
  // If the login has changed since the request, the reply may belong to another user.
  const isCurrent = token === storedToken()
  if (result !== SIGNED_OUT) {
    const isDone = result && result.status
    if (isDone && isCurrent) replySavers[method]?.(result.data as never)
    if (!isDone && !silent && !isRead) reloadPageData(requestingPage)
    return result as ReplyOf<M> | false
  }
  if (isCurrent && !isBackground) handleExpiredLogin(token, requestingPage)
  // Write requests are not repeated after the login: the user may no longer want them.
  const isRepeatable =
    !login &&
    isRead &&
    !silent &&
    requestingPage &&
    !requestingPage.isClosed &&
    requestingPage.route !== LOGIN_PAGE
  // If another user signs in, the page closes.
  return isRepeatable && (await waitForLogin(requestingPage)) && !requestingPage.isClosed
    ? apiRequest(method, fields)
    : false
}

const SIGNED_OUT = 'signed out'

/** Returns the reply if it is usable, and otherwise shows the error, unless the user `hasLeft` the page. */
function readReply(
  contract: Contract,
  reply: HttpReply | null,
  hasLeft: boolean,
): Envelope | false | typeof SIGNED_OUT {
  const { refusable, mayBeEmpty, none, silent } = contract
  if (!reply) {
    if (!silent) reportRequestError({ text: '网络错误,请重试', hasLeft })
    return false
  }
  if (!reply.text) return false
  const parsed = parseJson(readNumbers(reply.text))
  const envelope = (typeof parsed === 'object' && parsed ? parsed : {}) as Envelope
  if (envelope.now > 0) syncShopTime(envelope.now, reply.sentAt)
  else envelope.now = Math.floor(shopTime() / 1000)
  const isReadReply = envelope.status && isReadRequest(contract)
  // Servers may send null, an empty object or an empty list when there is no data.
  const data = envelope.data ?? undefined
  const isEmptyObject = none !== undefined && typeof data === 'object' && !Object.keys(data).length
  if (isReadReply && (data === undefined || isEmptyObject)) envelope.data = structuredClone(none)
  // Without data, a read request counts as failed, unless the method allows it.
  const hasNoData = isReadReply && !mayBeEmpty && envelope.data === undefined
  if (envelope.status && !hasNoData) return envelope
  const code = Number(envelope.data)
  if (code === LOGIN_EXPIRED) return SIGNED_OUT
  if (code === REFUSED && refusable) return envelope
  if (silent === 'always') return false
  // The message of a successful reply does not explain why the data is missing.
  const msg = envelope.status ? '' : envelope.msg
  const reason = msg || (code === REFUSED ? '' : envelope.data)
  const text = reason && typeof reason === 'string' ? reason : '请求错误,请稍后重试'
  // A reply with a status from 500 is an error of the server, not a refusal.
  const isRefusal = 'status' in envelope && !envelope.status && reply.status < 500
  reportRequestError({ text, isRefusal, hasLeft })
  return false
}

let reloadedAt = -Infinity

/**
 * Reloads the data of the page after a write request has failed: it may be outdated, or only the reply was lost. At
 * most once per tap: a write request in `pageReturn` could fail, too.
 */
function reloadPageData(page?: Page) {
  if (!page || page !== topPage() || isBeforeFirstTap() || tappedAt() < reloadedAt) return
  reloadedAt = uptime()
  callHook(page, 'pageReturn')
}

let pageBeforeLogin: Page | undefined

/** `token`: that of the refused request; empty if a guest has sent it. */
export function handleExpiredLogin(token: string, requestingPage?: Page) {
  endSession()
  const page = topPage()
  if (page?.route === LOGIN_PAGE || requestingPage?.isClosed) return
  // A guest who comes back from the login page must not be sent there again at once.
  const isReturningGuest = !token && page && page === pageBeforeLogin && isBeforeFirstTap()
  pageBeforeLogin = page
  if (!isReturningGuest) return void push(`/${LOGIN_PAGE}`)
  toast('请先登录', { blockTaps: true })
  if (!back()) switchTab('/pages/tab/tab')
}
