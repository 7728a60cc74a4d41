import { api } from '@/config/api'
import { oneAtATime } from '@/domain/oneAtATime'

/** For what only members can do. The server sends guests to the login page; it is asked until it knows the user. */
export function whenSignedIn() {
  const work = oneAtATime()
  let isKnown = false
  return (step: () => void) =>
    work.run(async () => {
      isKnown ||= Boolean(await api.user_info())
      if (isKnown) step()
    })
}
