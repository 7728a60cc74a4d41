import { onReplaced, restart } from '@/kit/app'
import { isUnderWay } from '@/kit/http'
import { pages } from '@/kit/stack'
import { uiState } from '@/kit/ui'

const LOOK_EVERY = 100

/**
 * Whoever pays, films or signs in here finishes that first: a login page that opens anew would end the other window's
 * login. A question does not wait for its answer, which would count for the wrong user.
 */
function isBusy() {
  const { loading, opening, screens } = uiState
  const isSigningIn = pages().some(({ route }) => route.startsWith('pages/login/'))
  return Boolean(loading || opening || screens.length) || isUnderWay() || isSigningIn
}

/** All windows share one login: once somebody else has signed in in another, the pages here are still the last user's. */
export function watchOwner() {
  onReplaced('$owner', async () => {
    while (isBusy()) await new Promise((go) => setTimeout(go, LOOK_EVERY))
    restart()
  })
}
