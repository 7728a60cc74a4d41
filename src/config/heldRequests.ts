import { watch } from 'vue'
import type { Page } from '@/kit/stack'
import { reportRequestError, uiState } from '@/kit/ui'
import { storedToken } from './session'

/** Requests that wait for a login, by their page. */
const heldRequests = new WeakMap<Page, ((hasLogin: boolean) => void)[]>()

/**
 * Waits until the page is shown again, unless the user has signed in already. Resolves to whether there is a login
 * then, or to false if the page closes, or if a loading indicator or `loadForTap` blocks taps: that would last until the
 * reply, also on the login page.
 */
export function waitForLogin(page: Page): boolean | Promise<boolean> {
  if (uiState.loading || uiState.opening) return false
  // The user has signed in since the request was sent.
  if (storedToken()) return true
  return new Promise((done) => {
    const stop = watch(
      () => uiState.loading || page.isClosed,
      () => finish(false),
    )
    const finish = (hasLogin: boolean) => {
      stop()
      done(hasLogin)
    }
    heldRequests.set(page, [...(heldRequests.get(page) ?? []), finish])
  })
}

/**
 * Resumes the requests of a page that is shown again after the login. If the user is still a guest, the requests fail.
 */
export function resumeHeldRequests(page: Page) {
  const requests = heldRequests.get(page) ?? []
  heldRequests.delete(page)
  const hasLogin = Boolean(storedToken())
  if (requests.length && !hasLogin) reportRequestError({ text: '请先登录', isRefusal: true })
  for (const finish of requests) finish(hasLogin)
}
