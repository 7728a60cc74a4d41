import { api } from '@/config/api'
import { ask, type NewAddress } from '@/config/common/answers'

/**
 * Where something is sent, as far as the shopper chooses it: the default address at first, then what he picks in the
 * address book or adds. Kept in the data of a page.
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
      const page = this.address ? '/topic/setting/address_sel' : '/topic/setting/add_address?type=order'
      ask(page, 'address', (address) => (this.address = address))
    },
  }
}
