import { onPageReturn } from '@/kit/whileShown'
import { storedToken } from './session'

/**
 * Calls `load` when the user returns to the page after signing in: the data for a guest lack the user's likes,
 * favourites and follows. Call it in `created`.
 */
export function onLogin(load: () => unknown) {
  let token = storedToken()
  onPageReturn(() => {
    if (token === storedToken()) return
    token = storedToken()
    load()
  })
}
