/** Network calls of the phone. Nothing here throws: a call that fails gives null. */
export const NETWORK_TIMEOUT = 120_000
const STILL = 60_000

interface StoreReply {
  status: number
  text: string
}

export interface HttpReply extends StoreReply {
  /** When the question went out, by the phone's clock. */
  asked: number
}

export interface HttpRequest {
  method?: string
  headers?: Record<string, string>
  body?: string | FormData
  timeout?: number
  /** Arrives also when the app is left at once. */
  keepalive?: boolean
}

let onTheWay = 0
let begun = 0

/** Somebody waits for an answer. */
export const hasPendingRequest = () => onTheWay > 0

/** Something is being filmed, or a file sent: after a reload nobody could go on with it. */
export const isReloadBlocked = () => begun > 0

/** Begins such a thing. Call what it gives when that is over. */
export const blockReload = () => (begun++, () => void begun--)

export async function http(url: string, request: HttpRequest = {}): Promise<HttpReply | null> {
  const { timeout = NETWORK_TIMEOUT, ...rest } = request
  const asked = Date.now()
  onTheWay++
  try {
    const reply = await fetch(url, { ...rest, cache: 'no-store', signal: AbortSignal.timeout(timeout) })
    return { status: reply.status, text: await reply.text(), asked }
  } catch {
    return null
  } finally {
    onTheWay--
  }
}

/** Sends a file that may take minutes. It is given up once nothing has moved for a minute. */
export function sendFile(
  url: string,
  file: Blob | FormData,
  headers: Record<string, string>,
  method = 'PUT',
): Promise<StoreReply | null> {
  const over = blockReload()
  return new Promise<StoreReply | null>((done) => {
    const request = new XMLHttpRequest()
    let patience: ReturnType<typeof setTimeout>
    function moved() {
      clearTimeout(patience)
      patience = setTimeout(() => request.abort(), STILL)
    }
    request.open(method, url)
    for (const [name, value] of Object.entries(headers)) request.setRequestHeader(name, value)
    request.upload.onprogress = moved
    request.onloadend = () => {
      clearTimeout(patience)
      done(request.status ? { status: request.status, text: request.responseText } : null)
    }
    moved()
    request.send(file)
  })
    .catch(() => null) // An address or a header that the browser cannot use.
    .finally(over)
}

/** Gives a local address under which the downloaded file can be shown or read. */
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
