import { api } from '@/config/api'
import { navigateTo } from '@/config/common/navigation'
import { eventHub, type NewAddress } from '@/config/events'
import { route } from '@/kit/route'

/**
 * Where something is sent, as far as the shopper chooses it: the default address at first, then what he picks in the
 * address book or adds. Kept in the data of a page, which calls `stop` when it closes.
 */
export function addressChoice() {
  return {
    /** Undefined until it was looked up, null without one. */
    address: undefined as NewAddress | null | undefined,

    /** The chosen address if there still is one, else the default one, else any. Undefined: there was no answer. */
    async load() {
      const reply = await api.user_getusership()
      if (!reply) return undefined
      const { data: known } = reply
      const chosen = this.address?.id
      const found =
        known.find(({ id }) => id === chosen) ?? known.find(({ is_def }) => is_def === 1) ?? known[0] ?? null
      this.address = found
      return found
    },

    /** Opens the address book, or the page for a first address, and takes what comes back. */
    open() {
      this.stop()
      const take = (address: NewAddress) => {
        this.address = address
        this.stop()
      }
      const listeners = [
        eventHub.on('firepl', take),
        eventHub.on('add_address', take),
        eventHub.on('spell_edit_order', (answer) => answer.type === 'address' && take(answer.data)),
      ]
      this.stop = () => listeners.forEach((stop) => stop())
      navigateTo(
        this.address ? '/topic/setting/address_sel' : route('/topic/setting/add_address', { type: 'order' }),
      )
    },
    stop() {},
  }
}
