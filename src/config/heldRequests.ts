import { watch } from 'vue'
import type { Page } from '@/kit/stack'
import { toastRequestError, uiState } from '@/kit/ui'
import { storedToken } from './session'

/** What pages could not be told for want of a login, with what waits there for an answer. */
const held = new WeakMap<Page, ((hasLogin: boolean) => void)[]>()

/**
 * Tells, once the page is seen again, whether there is a login by then. Nothing waits under a loading cover, be it up
 * already or put up by an impatient caller: it stays until the answer comes, and nobody can sign in beneath it.
 */
export function waitForLogin(page: Page): boolean | Promise<boolean> {
  if (uiState.loading) return false
  // Somebody has signed in while the question was on its way.
  if (storedToken()) return true
  return new Promise((done) => {
    const stop = watch(
      () => uiState.loading || page.isClosed,
      () => go(false),
    )
    const go = (hasLogin: boolean) => {
      stop()
      done(hasLogin)
    }
    held.set(page, [...(held.get(page) ?? []), go])
  })
}

/** The page is seen again: what it asked in vain is asked again, unless its user has come back as a guest. */
export function resumeHeldRequests(page: Page) {
  const questions = held.get(page) ?? []
  held.delete(page)
  const hasLogin = Boolean(storedToken())
  if (questions.length && !hasLogin) toastRequestError('请先登录', true)
  for (const go of questions) go(hasLogin)
}
