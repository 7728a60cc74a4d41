import { whenHistorySettled } from './history'
import { http } from './http'
import { windowStorage } from './storage'
import { loading } from './ui'

const PATIENCE = 5000
const LOOK_EVERY = 100
/** The release for which this window has loaded the app anew. */
const KEY = 'release'

/** Each release names the app's script anew. */
const scriptOf = (page: Document) => page.querySelector('script[type=module][src]')?.getAttribute('src')

async function renew(isBusy: () => boolean) {
  const reply = await http('/', { timeout: PATIENCE })
  const named = scriptOf(new DOMParser().parseFromString(reply?.text ?? '', 'text/html'))
  // Once for each: servers may disagree for a while, or a cache keep what is old.
  if (!named || named === scriptOf(document) || windowStorage.read(KEY) === named) return false
  await whenHistorySettled()
  while (isBusy()) {
    await new Promise((go) => setTimeout(go, LOOK_EVERY))
    await whenHistorySettled()
  }
  // Where nothing outlasts that, it would go on for ever.
  if (!windowStorage.write(KEY, named)) return false
  // A tap on what is about to go would lead nowhere.
  loading()
  location.reload()
  return true
}

let renewal: Promise<boolean> | undefined

/**
 * Code that can't be had may have gone with its release: then the app loads itself anew, with the pages that are open, as
 * soon as nobody is busy there. False when it goes on as it is.
 */
export function reloadForRelease(isBusy: () => boolean) {
  renewal ??= renew(isBusy).then((isLeaving) => {
    if (!isLeaving) renewal = undefined
    return isLeaving
  })
  return renewal
}
