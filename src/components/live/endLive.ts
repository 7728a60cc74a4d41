import { api } from '@/config/api'
import { events } from '@/config/events'
import { storedToken } from '@/config/session'

const FIRST_RETRY_DELAY = 1000
const MAX_TRIES = 6

/** Retries after an error, because the anchor leaves the page. */
export async function endLive(id: number) {
  for (let tries = 0; tries < MAX_TRIES; tries++) {
    if (await api.userlive_close({ id })) return events.emit('liveEnded', {})
    // Without a login, another request could open the login page again.
    if (!storedToken()) return
    await new Promise((done) => setTimeout(done, FIRST_RETRY_DELAY * 2 ** tries))
  }
}
