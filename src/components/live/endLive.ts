import { api } from '@/config/api'
import { events } from '@/config/events'

const FIRST_RETRY = 1000
const TRIES = 6

/**
 * Tells the server that a live stream has ended. Retries after an error, because the anchor has left the page already.
 */
export async function endLive(id: number) {
  for (let tries = 0; tries < TRIES; tries++) {
    if (await api.userlive_close({ id })) return events.emit('liveEnded', {})
    await new Promise((done) => setTimeout(done, FIRST_RETRY * 2 ** tries))
  }
}
