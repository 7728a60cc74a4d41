import { shopDate } from '@/domain/shopTime'
import { onStoredValueChange, restart, whenIdle } from '@/kit/app'
import { isReloadBlocked } from '@/kit/http'
import { reloadForRelease } from '@/kit/release'
import { pages } from '@/kit/stack'
import { uiState } from '@/kit/ui'

const CHECK_INTERVAL = 100
const HOUR = 3_600_000

const wait = (ms: number) => new Promise((done) => setTimeout(done, ms))

/**
 * Whether this window must not reload yet, such as during a payment, a recording, an upload or a login. An open dialog
 * does not count: the choice in it would apply to outdated data.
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

/**
 * Reloads the app when another window has signed in another user or deleted the account: all windows share one login.
 * Also loads new releases, once a day: some users never close the app.
 */
export function reloadWhenOutdated() {
  onStoredValueChange('$owner', () => void reloadWhenFree())
  let checkedOn = shopDate()
  setInterval(() => {
    if (checkedOn === shopDate()) return
    checkedOn = shopDate()
    void whenIdle().then(() => reloadForRelease(isBusy))
  }, HOUR)
}
