import { whenHistorySettled } from './history'

/** Returns null unless the scheme is http or https: a `javascript:` address could run a script inside the app. */
export function webUrl(text: string, base?: string) {
  try {
    const url = new URL(text, base)
    return /^https?:$/.test(url.protocol) ? url : null
  } catch {
    return null
  }
}

export const currentAddress = () => window.location.href

export const isEmbedded = () => window.top !== window

export function leaveAppFor(address: string) {
  const url = webUrl(address)
  if (url) void whenHistorySettled().then(() => window.location.assign(url))
}

const TIMEOUT = 20_000

/** A frame does not report that its page got no reply, so the same address is also requested here. */
export async function isReachable(address: string) {
  try {
    await fetch(address, { method: 'HEAD', mode: 'no-cors', signal: AbortSignal.timeout(TIMEOUT) })
    return true
  } catch {
    return false
  }
}
