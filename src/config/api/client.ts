import { methods, type BesideOf, type DataOf, type MethodName, type RequestOf } from '@/contract'
import type { Verb } from '@/contract/method'
import { http, parseJson } from '@/kit/http'
import { md5 } from '@/kit/md5'
import { push, topPage } from '@/kit/stack'
import { systemInfo } from '@/kit/system'
import { toast } from '@/kit/ui'
import { db } from '../db'
import { apiUrl } from '../settings'
import { get_channel_id, get_scene } from '../shared'
import { helpToken } from './proof'

export const LOGIN_EXPIRED = 14007
export const REFUSED = 10066
const PLATFORM = 4
const LOGIN_PAGE = 'pages/login/login'

/** These run while the app starts, when a missing network is told by the entry page itself. */
const quietMethods: readonly string[] = ['guide.index', 'appplus.checkversion', 'user.getsetting']
/** Nobody waits for these, so nobody is told that they failed. */
const reports: readonly string[] = [
  'user.trace',
  'user.app_ad_log',
  'user.bindclient',
  'user.red_point',
  'gather.index',
  'pushtask.click',
]

export interface Envelope<Data = unknown> {
  status: unknown
  data: Data
  msg: string
}

export type ReplyOf<M extends MethodName> = Envelope<DataOf<M>> & BesideOf<M>

let didHash = ''

/** The digest of the device id by which the server knows this phone. */
export function deviceDigest() {
  didHash ||= md5(systemInfo().deviceId)
  return didHash
}

export function storedToken() {
  return db.get<string>('token') || ''
}

export function deviceInfo() {
  return { did: deviceDigest(), app_version: db.get<string>('$app_version') || '', platform: PLATFORM }
}

export function methodUrl(method: string, token: string) {
  return `${apiUrl}?method=${method}&token=${encodeURIComponent(token)}`
}

/**
 * Calls one server method. Gives the reply, or false after the user has been told what went wrong.
 * The caller's record is left as it is: the login does not belong into a page's form.
 */
export async function apiRequest<M extends MethodName>(
  method: M,
  fields: RequestOf<M>,
): Promise<ReplyOf<M> | false> {
  const { verb, refusable } = methods[method] as { verb: Verb; refusable?: true }
  const token = storedToken()
  const reply = await send(method, verb, fields as object, token)
  return judge(method, reply, token, refusable) as ReplyOf<M> | false
}

async function send(method: string, verb: Verb, fields: object, token: string) {
  const sent = method === 'helpingactivities.help' && token ? helpToken(token) : token
  const { app_version, ...device } = deviceInfo()
  const body = {
    ...fields,
    method,
    token: sent,
    app_info: { ...device, app_version, channel_id: get_channel_id(), scene: get_scene() },
  } as Record<string, unknown>
  const type = typeof body._Content_Type === 'string' ? body._Content_Type : 'application/json'
  const headers: Record<string, string> = { v: 'v1', app_version, platform: String(PLATFORM) }
  const url = methodUrl(method, sent)
  // A browser sends no body with a GET. One JSON value keeps the types of the fields, nested ones included.
  if (verb === 'GET') return http(`${url}&body=${encodeURIComponent(JSON.stringify(body))}`, { headers })
  return http(url, {
    method: verb,
    headers: { ...headers, 'Content-Type': type },
    body: encodeBody(body, type),
  })
}

function encodeBody(body: Record<string, unknown>, type: string) {
  if (!type.includes('form-urlencoded')) return JSON.stringify(body)
  const form = Object.entries(body).map(([key, value]) => [
    key,
    typeof value === 'object' ? JSON.stringify(value) : String(value),
  ])
  return new URLSearchParams(form).toString()
}

function judge(
  method: string,
  reply: { text: string } | null,
  token: string,
  refusable?: true,
): Envelope | false {
  if (!reply) {
    if (!quietMethods.includes(method) && !reports.includes(method)) toast('网络错误,请重试')
    return false
  }
  if (!reply.text) return false
  const parsed = parseJson(reply.text)
  const envelope = (typeof parsed === 'object' && parsed ? parsed : {}) as Envelope
  const isCurrent = token === storedToken()
  if (envelope.status) {
    // A record that was asked for under another login must not become this user's.
    if (method === 'user.info' && isCurrent) db.set('userInfo', envelope.data)
    return envelope
  }
  const code = Number(envelope.data)
  if (code === LOGIN_EXPIRED) {
    if (isCurrent) loginExpired()
    return false
  }
  if (code === REFUSED && refusable) return envelope
  if (reports.includes(method)) return false
  const text = envelope.msg || (code === REFUSED ? '' : envelope.data) || '请求错误,请稍后重试'
  toast(typeof text === 'string' ? text : '请求错误,请稍后重试', { blockTaps: true })
  return false
}

function loginExpired() {
  db.del('token')
  db.del('userInfo')
  if (topPage()?.route !== LOGIN_PAGE) push(`/${LOGIN_PAGE}`)
}
