import { api } from '@/config/api'
import { rememberPage } from '@/config/common/navigation'
import { oneAtATime } from '@/domain/oneAtATime'

/**
 * Returns a function that runs an action once a request has shown that the user is signed in. For a guest, the request
 * opens the login page.
 */
export function whenSignedIn() {
  const work = oneAtATime()
  let isSignedIn = false
  return (step: () => void) =>
    work.run(async () => {
      const here = rememberPage()
      isSignedIn ||= Boolean(await api.user_info())
      if (isSignedIn && here.isOnTop()) step()
    })
}
