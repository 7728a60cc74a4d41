import type { Verb } from '@/contract/method'
import { http } from '@/kit/http'
import { md5 } from '@/kit/md5'
import { deviceId } from '@/kit/system'
import { storedToken } from '../session'
import { apiUrl, appVersion } from '../settings'

/** Builds and sends requests. `src/ahead.ts` uses this file before the rest of the app has loaded. */

const PLATFORM = 4

let didHash = ''

/** Hash of the device id, by which the server identifies the phone. */
export function deviceDigest() {
  didHash ||= md5(deviceId())
  return didHash
}

export function deviceInfo() {
  return { did: deviceDigest(), app_version: appVersion, platform: PLATFORM }
}

export function methodUrl(method: string, token: string) {
  return `${apiUrl}?method=${method}&token=${encodeURIComponent(token)}`
}

/** `origin`: the channel and scene through which the user came to the app. `repeats`: see `http`. */
export function send(
  method: string,
  verb: Verb,
  fields: object,
  token: string,
  origin: object = { channel_id: '0', scene: '' },
  repeats = false,
) {
  const device = deviceInfo()
  const body = { ...fields, method, token, app_info: { ...device, ...origin } } as Record<string, unknown>
  const type = typeof body._Content_Type === 'string' ? body._Content_Type : 'application/json'
  const headers: Record<string, string> = {
    v: 'v1',
    app_version: device.app_version,
    platform: String(PLATFORM),
  }
  const url = methodUrl(method, token)
  // Browsers send no body with a GET. The URL already has the method and the token.
  if (verb === 'GET') {
    const { app_info } = body
    return http(`${url}&${encodeForm({ ...fields, app_info })}`, { headers, repeats })
  }
  return http(url, {
    method: verb,
    headers: { ...headers, 'Content-Type': type },
    body: encodeBody(body, type),
    keepalive: method === 'user.logout',
    repeats,
  })
}

function encodeBody(body: Record<string, unknown>, type: string) {
  return type.includes('form-urlencoded') ? encodeForm(body) : JSON.stringify(body)
}

/** Encodes fields as form data, with objects and lists as JSON. Leaves out null and undefined. */
function encodeForm(fields: Record<string, unknown>) {
  const form = Object.entries(fields)
    .filter(([, value]) => value !== undefined && value !== null)
    .map(([name, value]) => [name, typeof value === 'object' ? JSON.stringify(value) : String(value)])
  return new URLSearchParams(form).toString()
}

// ---- prefetched requests ----

declare global {
  var ahead: Record<string, ReturnType<typeof send> | undefined> | undefined
}

/** Milliseconds after the start of the app at which prefetched replies are outdated. */
const PREFETCH_LIFETIME = 15_000

const requestKey = (method: string, fields: object, token: string) =>
  `${method} ${token} ${encodeForm(fields as Record<string, unknown>)}`

/** Sends a request before the code that needs its reply has loaded. */
export function prefetchReply(method: string, fields: object = {}, verb: Verb = 'GET') {
  const token = storedToken()
  const reply = send(method, verb, fields, token)
  ;(globalThis.ahead ??= {})[requestKey(method, fields, token)] = reply
  return reply
}

/** Returns each reply only once. */
export function takePrefetchedReply(method: string, fields: object, token: string) {
  const { ahead } = globalThis
  if (!ahead || performance.now() > PREFETCH_LIFETIME) return
  const name = requestKey(method, fields, token)
  const reply = ahead[name]
  delete ahead[name]
  return reply
}
