import { irregularNames, methods, type MethodName, type RequestOf, type WrapperName } from '@/contract'
import * as settings from '../settings'
import { apiRequest, type ReplyOf } from './client'
import { upload, uploadImage } from './upload'

type Reply<M extends MethodName> = ReplyOf<M> | false

/** The fields may be left out only if none is required. */
type Args<M extends MethodName> =
  Partial<RequestOf<M>> extends RequestOf<M> ? [fields?: RequestOf<M>] : [fields: RequestOf<M>]

/**
 * Without a callback, resolves to the reply; with one, resolves to true at once. If the method ignores double taps, the
 * second tap resolves to false and sends no request.
 */
interface Wrapper<M extends MethodName> {
  (...args: Args<M>): Promise<Reply<M>>
  (fields: RequestOf<M>, callback: (reply: Reply<M>) => void): Promise<boolean>
}

type Wrappers = { [M in MethodName as WrapperName<M>]: Wrapper<M> }

let isDebouncing = false

function wrap(method: MethodName) {
  const { debounce = 0 } = methods[method] as { debounce?: number }
  return (fields: object = {}, callback?: (reply: unknown) => void) => {
    if (debounce && isDebouncing) return Promise.resolve(false)
    const reply = apiRequest(method, fields as never)
    if (debounce) {
      isDebouncing = true
      void reply.then(() => setTimeout(() => (isDebouncing = false), debounce))
    }
    if (!callback) return reply
    void reply.then(callback)
    return Promise.resolve(true)
  }
}

const wrappers = Object.fromEntries(
  (Object.keys(methods) as MethodName[]).map((method) => [
    (irregularNames as Record<string, string>)[method] ?? method.replace('.', '_'),
    wrap(method),
  ]),
) as unknown as Wrappers

/** Adds the API address to a path. A complete address stays as it is. */
function judgmentHttp(path: string) {
  return !path || path.toUpperCase().startsWith('HTTP') ? path : settings.apiUrl + path
}

export const api = {
  ...wrappers,
  ...settings.endpoints,
  wegtApi: settings.wegtApi,
  judgmentHttp,
  upload,
  uploadImage,
}
