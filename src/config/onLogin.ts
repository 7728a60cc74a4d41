import { onPageReturn } from '@/kit/whileShown'
import { storedToken } from './session'

/** Calls `load` when the user returns to the page after signing in. Call it in `created`. */
export function onLogin(load: () => unknown) {
  let token = storedToken()
  onPageReturn(() => {
    if (!storedToken() || token === storedToken()) return
    token = storedToken()
    load()
  })
}
