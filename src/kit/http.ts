/** Network requests. No function throws an error: without a complete reply, a request resolves to null. */

export const NETWORK_TIMEOUT = 120_000
const UPLOAD_TIMEOUT = 60_000

interface UploadReply {
  status: number
  text: string
}

export interface HttpReply extends UploadReply {
  /** When the request was sent, by the phone's clock. */
  sentAt: number
}

export interface HttpRequest {
  method?: string
  headers?: Record<string, string>
  body?: string | FormData
  timeout?: number
  /** Also completes the request if the app is closed at once. */
  keepalive?: boolean
  /**
   * Sends the request once more after a network error, but not after a timeout. Only for requests that change nothing.
   */
  repeats?: boolean
}

/** Milliseconds before a request is repeated: phones are often offline for a moment, such as after waking up. */
const REPEAT_DELAY = 1500

let pendingRequests = 0
let reloadBlocks = 0

export const hasPendingRequest = () => pendingRequests > 0

/** Whether the app must not reload by itself now, because of a recording, an upload or a live stream. */
export const isReloadBlocked = () => reloadBlocks > 0

/** Makes such reloads wait. Returns the function that ends this. */
export const blockReload = () => (reloadBlocks++, () => void reloadBlocks--)

export async function http(
  url: string,
  { repeats, ...request }: HttpRequest = {},
): Promise<HttpReply | null> {
  const { timeout = NETWORK_TIMEOUT, ...rest } = request
  const sentAt = Date.now()
  const signal = AbortSignal.timeout(timeout)
  pendingRequests++
  try {
    const reply = await fetch(url, { ...rest, cache: 'no-store', signal })
    return { status: reply.status, text: await reply.text(), sentAt }
  } catch {
    // After a timeout, the user has waited long enough.
    if (!repeats || signal.aborted) return null
    await new Promise((done) => setTimeout(done, REPEAT_DELAY))
    return await http(url, request)
  } finally {
    pendingRequests--
  }
}

/** Uploads a file, which can take minutes. The upload is aborted after one minute without progress. */
export function sendFile(
  url: string,
  file: Blob | FormData,
  headers: Record<string, string>,
  method = 'PUT',
): Promise<UploadReply | null> {
  const allowReload = blockReload()
  return new Promise<UploadReply | null>((done) => {
    const request = new XMLHttpRequest()
    let timer: ReturnType<typeof setTimeout>
    function restartTimer() {
      clearTimeout(timer)
      timer = setTimeout(() => request.abort(), UPLOAD_TIMEOUT)
    }
    request.open(method, url)
    for (const [name, value] of Object.entries(headers)) request.setRequestHeader(name, value)
    request.upload.onprogress = restartTimer
    request.onloadend = () => {
      clearTimeout(timer)
      done(request.status ? { status: request.status, text: request.responseText } : null)
    }
    restartTimer()
    request.send(file)
  })
    .catch(() => null) // The browser does not accept the address or a header.
    .finally(allowReload)
}

/** Resolves to the status, and a local address for the content of the reply. */
export async function download(url: string): Promise<{ status: number; path: string } | null> {
  try {
    const reply = await fetch(url, { signal: AbortSignal.timeout(NETWORK_TIMEOUT) })
    return { status: reply.status, path: URL.createObjectURL(await reply.blob()) }
  } catch {
    return null
  }
}

export function parseJson(text: string): unknown {
  try {
    return JSON.parse(text)
  } catch {
    return undefined
  }
}
