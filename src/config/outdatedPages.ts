import { shopTime } from '@/domain/shopTime'
import { timeToDate } from '@/domain/time'
import { onStoredValueChange, onVisibilityChange, restart } from '@/kit/app'
import { http, isReloadBlocked } from '@/kit/http'
import { pages } from '@/kit/stack'
import { uiState } from '@/kit/ui'

const CHECK_INTERVAL = 100
const RETRY_DELAY = 2000
const TIMEOUT = 5000
/** Milliseconds in the background after which a reload interrupts nobody. */
const LONG_HIDDEN = 30 * 60_000

const wait = (ms: number) => new Promise((done) => setTimeout(done, ms))

/**
 * Whether this window must not reload yet: during a payment, a recording, an upload or a login (a login page that reloads
 * would sign out the other window). An open dialog does not count: the choice in it would apply to outdated data.
 */
function isBusy() {
  const { loading, opening, screens } = uiState
  const isSigningIn = pages().some(({ route }) => route.startsWith('pages/login/'))
  return Boolean(loading || opening || screens.length) || isReloadBlocked() || isSigningIn
}

async function reloadWhenFree() {
  while (isBusy()) await wait(CHECK_INTERVAL)
  restart()
}

/** Reloads when another user has signed in in another window: all windows share one login. */
function watchOwner() {
  onStoredValueChange('$owner', () => void reloadWhenFree())
}

const shopDate = () => timeToDate(shopTime() / 1000, true)

/** Reloads when the user returns on another day: sales, prices and countdowns on the open pages are from the day before. */
function watchDate() {
  const loadedOn = shopDate()
  let hiddenAt = shopTime()
  let isReloading = false
  onVisibilityChange(async (isVisible) => {
    if (!isVisible) hiddenAt = shopTime()
    else if (!isReloading && shopDate() !== loadedOn && shopTime() - hiddenAt > LONG_HIDDEN) {
      isReloading = true
      // A phone that has just woken up is often offline for some seconds, and the app cannot start then.
      while ((await http('/', { timeout: TIMEOUT }))?.status !== 200) await wait(RETRY_DELAY)
      await reloadWhenFree()
    }
  })
}

/** Reloads the app when its open pages belong to another user or to another day. */
export function reloadWhenOutdated() {
  watchOwner()
  watchDate()
}
