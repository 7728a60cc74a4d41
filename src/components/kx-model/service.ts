import { events } from '@/config/events'

const DELAY = 200

/** Asks for a popup without knowing the page that draws it: the page's `kx-model` does. */
export const kxModel = {
  showModel(event_name: 'home-model', data: object = {}) {
    setTimeout(() => events.emit('kx-model-msg', { event_name, data }), DELAY)
  },
}
