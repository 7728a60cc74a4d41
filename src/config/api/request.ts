import type { Verb } from '@/contract/method'
import { http } from '@/kit/http'
import { md5 } from '@/kit/md5'
import { deviceId } from '@/kit/system'
import { db } from '../db'
import { storedToken } from '../session'
import { apiUrl } from '../settings'

/** How a call looks on the wire. This part works before the rest of the app is there. */
const PLATFORM = 4

let didHash = ''

/** The digest of the device id by which the server knows this phone. */
export function deviceDigest() {
  didHash ||= md5(deviceId())
  return didHash
}

export function deviceInfo() {
  return { did: deviceDigest(), app_version: db.get('$app_version') || '', platform: PLATFORM }
}

export function methodUrl(method: string, token: string) {
  return `${apiUrl}?method=${method}&token=${encodeURIComponent(token)}`
}

/** `origin` tells through which channel the user came. */
export function send(method: string, verb: Verb, fields: object, token: string, origin: object = {}) {
  const device = deviceInfo()
  const body = { ...fields, method, token, app_info: { ...device, ...origin } } as Record<string, unknown>
  const type = typeof body._Content_Type === 'string' ? body._Content_Type : 'application/json'
  const headers: Record<string, string> = {
    v: 'v1',
    app_version: device.app_version,
    platform: String(PLATFORM),
  }
  const url = methodUrl(method, token)
  // A browser sends no body with a GET. The address names method and token already.
  if (verb === 'GET') {
    const { app_info } = body
    return http(`${url}&${formOf({ ...fields, app_info })}`, { headers })
  }
  return http(url, {
    method: verb,
    headers: { ...headers, 'Content-Type': type },
    body: encodeBody(body, type),
    keepalive: method === 'user.logout',
  })
}

function encodeBody(body: Record<string, unknown>, type: string) {
  return type.includes('form-urlencoded') ? formOf(body) : JSON.stringify(body)
}

/** Each field by its name, records and lists as JSON text. What has no value has no place. */
function formOf(fields: Record<string, unknown>) {
  const form = Object.entries(fields)
    .filter(([, value]) => value !== undefined && value !== null)
    .map(([name, value]) => [name, typeof value === 'object' ? JSON.stringify(value) : String(value)])
  return new URLSearchParams(form).toString()
}

// ---- asked before anybody wants it ----

declare global {
  var ahead: Record<string, ReturnType<typeof send> | undefined> | undefined
}

/** Later on the answer is old news. */
const STARTING = 15_000

const nameOf = (method: string, fields: object, token: string) =>
  `${method} ${token} ${formOf(fields as Record<string, unknown>)}`

/** Asks a question for somebody who will ask it as soon as his code is there. */
export function prefetchReply(method: string, fields: object = {}, verb: Verb = 'GET') {
  const token = storedToken()
  const reply = send(method, verb, fields, token)
  ;(globalThis.ahead ??= {})[nameOf(method, fields, token)] = reply
  return reply
}

/** The reply to that question, once. */
export function takePrefetchedReply(method: string, fields: object, token: string) {
  const { ahead } = globalThis
  if (!ahead || performance.now() > STARTING) return
  const name = nameOf(method, fields, token)
  const reply = ahead[name]
  delete ahead[name]
  return reply
}
