import { events } from '@/config/events'

const DELAY = 200

/** Opens a popup from anywhere in the app. The component `kx-model` of the page shows it. */
export const kxModel = {
  showModel(event_name: 'home-model', data: object = {}) {
    setTimeout(() => events.emit('kx-model-msg', { event_name, data }), DELAY)
  },
}
