import { whenHistorySettled } from './history'

/** A web address, or null: any other scheme could run a script of its own inside the app. */
export function webUrl(text: string, base?: string) {
  try {
    const url = new URL(text, base)
    return /^https?:$/.test(url.protocol) ? url : null
  } catch {
    return null
  }
}

/** Where the browser is. */
export const webAddress = () => window.location.href

/** The app stands inside another page. */
export const isFramed = () => window.top !== window

/** Gives the browser another page in place of the app. */
export function leaveAppFor(address: string) {
  const url = webUrl(address)
  if (url) void whenHistorySettled().then(() => window.location.assign(url))
}

const PATIENCE = 20_000

/** A frame does not tell its page that it got no answer, so the same address is asked for once beside it. */
export async function isReachable(address: string) {
  try {
    await fetch(address, { method: 'HEAD', mode: 'no-cors', signal: AbortSignal.timeout(PATIENCE) })
    return true
  } catch {
    return false
  }
}
