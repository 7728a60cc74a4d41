import { isReloadBlocked } from './http'
import { pages } from './stack'
import { PREFIX } from './storage'
import { uptime } from './system'
import { isUiBusy, openScreen } from './ui'

/** A newer version of the app. `downloadUrl` is for phones that install packages. */
export interface NewVersion {
  versionCode: number
  versionName: string
  versionInfo: string
  forceUpdate: boolean
  downloadUrl: string
}

const CHECK_INTERVAL = 1000
const IDLE_TIME = 30_000

/** Reloads the app, usually in its newest version. */
export function restart() {
  window.location.reload()
}

/** Calls `listener` when another window of this phone changes or clears a value that is already stored. */
export function onStoredValueChange(key: string, listener: () => void) {
  window.addEventListener('storage', (event) => {
    if (event.key === PREFIX + key && event.oldValue) listener()
  })
}

/** Resolves to true if the user wants the new version now. */
export async function updatePrompt(version: NewVersion) {
  return Boolean(await openScreen<true>(() => import('./UpdateScreen.vue'), { version }))
}

/** SHA-256 of a local file, in hex; empty if the browser cannot compute it. */
export async function fileDigest(path: string) {
  const content = await (await fetch(path)).arrayBuffer()
  const digest = await crypto.subtle?.digest('SHA-256', content)
  return digest ? [...new Uint8Array(digest)].map((byte) => byte.toString(16).padStart(2, '0')).join('') : ''
}

/**
 * Resolves when only one page is open, `isUiBusy` is false, no reload is blocked, and the app is hidden or was not
 * touched for a while.
 */
export function whenIdle(): Promise<void> {
  let touched = uptime()
  const touch = () => (touched = uptime())
  const touches = ['pointerdown', 'keydown', 'wheel']
  touches.forEach((event) => window.addEventListener(event, touch, { passive: true }))
  return new Promise((done) => {
    const timer = setInterval(() => {
      const isUsed = !document.hidden && uptime() - touched < IDLE_TIME
      if (isUsed || pages().length > 1 || isUiBusy() || isReloadBlocked()) return
      clearInterval(timer)
      touches.forEach((event) => window.removeEventListener(event, touch))
      done()
    }, CHECK_INTERVAL)
  })
}
