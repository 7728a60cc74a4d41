import { api } from '@/config/api'
import { events } from '@/config/events'

const FIRST_RETRY_DELAY = 1000
const MAX_TRIES = 6

/** Retries after an error, because the anchor has left the page already. */
export async function endLive(id: number) {
  for (let tries = 0; tries < MAX_TRIES; tries++) {
    if (await api.userlive_close({ id })) return events.emit('liveEnded', {})
    await new Promise((done) => setTimeout(done, FIRST_RETRY_DELAY * 2 ** tries))
  }
}
