import { events } from '@/config/events'

const DELAY = 200

/** Opens a popup on the main page, if that page is open. */
export const kxModel = {
  showModel(event_name: 'home-model', data: object = {}) {
    setTimeout(() => events.emit('kx-model-msg', { event_name, data }), DELAY)
  },
}
