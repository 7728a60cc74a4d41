import { pages } from './stack'
import { PREFIX } from './storage'
import { uptime } from './system'
import { isUiBusy, openScreen } from './ui'

/** A newer version of the whole app. `downloadUrl` is for phones that install packages. */
export interface NewVersion {
  versionCode: number
  versionName: string
  versionInfo: string
  forceUpdate: boolean
  downloadUrl: string
}

const LOOK_EVERY = 1000
const QUIET = 30_000

/** A browser gets the newest version of the app with each start. */
export function restart() {
  window.location.reload()
}

/** Tells when another window of the same phone puts something else in the place of what is stored there, or nothing. */
export function onReplaced(key: string, act: () => void) {
  window.addEventListener('storage', (event) => {
    if (event.key === PREFIX + key && event.oldValue) act()
  })
}

/** Calls `listener` each time the app becomes visible or hidden. */
export function onVisibilityChange(listener: (isVisible: boolean) => void) {
  document.addEventListener('visibilitychange', () => listener(!document.hidden))
}

/** Tells the user of a new version. True: the user wants it now. */
export async function updatePrompt(version: NewVersion) {
  return Boolean(await openScreen<true>(() => import('./UpdateScreen.vue'), { version }))
}

/** SHA-256 of a local file, in hex; empty where the browser does not compute it. */
export async function fileDigest(path: string) {
  const content = await (await fetch(path)).arrayBuffer()
  const digest = await crypto.subtle?.digest('SHA-256', content)
  return digest ? [...new Uint8Array(digest)].map((byte) => byte.toString(16).padStart(2, '0')).join('') : ''
}

/**
 * Waits until a restart disturbs nobody: no page lies over the tab page, nothing is asked or under way, and the
 * user has put the app away or not touched it for a while.
 */
export function whenIdle(): Promise<void> {
  let touched = uptime()
  const touch = () => (touched = uptime())
  const touches = ['pointerdown', 'keydown', 'wheel']
  touches.forEach((event) => window.addEventListener(event, touch, { passive: true }))
  return new Promise((done) => {
    const looking = setInterval(() => {
      const isUsed = !document.hidden && uptime() - touched < QUIET
      if (isUsed || pages().length > 1 || isUiBusy()) return
      clearInterval(looking)
      touches.forEach((event) => window.removeEventListener(event, touch))
      done()
    }, LOOK_EVERY)
  })
}
