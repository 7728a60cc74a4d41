import { whenHistorySettled } from './history'
import { http } from './http'
import { windowStorage } from './storage'
import { loading } from './ui'

const TIMEOUT = 5000
const CHECK_INTERVAL = 100
/** Storage key: the release for which this window was last reloaded. */
const KEY = 'release'

/** Address of the app's script, which changes with all code that it can load. */
const scriptOf = (page: Document) => page.querySelector('script[type=module][src]')?.getAttribute('src')

async function reloadIfOutdated(isBusy: () => boolean) {
  const reply = await http('/', { timeout: TIMEOUT })
  const latestScript = scriptOf(new DOMParser().parseFromString(reply?.text ?? '', 'text/html'))
  // Never reloads twice in a row for one release: a cache may return the old page.
  if (!latestScript || latestScript === scriptOf(document) || windowStorage.read(KEY) === latestScript)
    return false
  await whenHistorySettled()
  while (isBusy()) {
    await new Promise((done) => setTimeout(done, CHECK_INTERVAL))
    await whenHistorySettled()
  }
  // Without this record, the app could reload again and again.
  if (!windowStorage.write(KEY, latestScript)) return false
  // Blocks taps, which would have no effect any more.
  loading()
  location.reload()
  return true
}

let pendingReload: Promise<boolean> | undefined

/**
 * Reloads the app with its open pages, but only if the server has another release: code that fails to load may belong
 * to an old one. Waits while `isBusy()`. Resolves to false if it does not reload.
 */
export function reloadForRelease(isBusy: () => boolean) {
  pendingReload ??= reloadIfOutdated(isBusy).then((isLeaving) => {
    if (!isLeaving) pendingReload = undefined
    return isLeaving
  })
  return pendingReload
}
