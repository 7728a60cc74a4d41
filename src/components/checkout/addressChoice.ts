import { api } from '@/config/api'
import { pendingResult, openForResult, type NewAddress } from '@/config/common/pageResults'
import { db } from '@/config/db'
import { ownerId } from '@/config/session'
import type { ShipAddress } from '@/contract/addresses'
import { modal } from '@/kit/ui'

/** What other questions need of an address. */
export type Destination = Pick<ShipAddress, 'id' | 'area_id'>

/**
 * Nothing goes to another address than the shopper has seen: it may have been deleted on his other phone. Whoever has
 * signed in after this `owner` has seen none.
 */
export function notifyAddressDeleted(owner: number | null) {
  if (owner === ownerId()) void modal({ content: '原收货地址已删除，请核对新的收货地址', showCancel: false })
}

/**
 * Where something is sent, as far as the shopper chooses it: the default address at first, then what he picks in the
 * address book or adds. Kept in the data of a page.
 */
export function addressChoice() {
  const owner = ownerId()
  return {
    /** Undefined until it was looked up, null without one. */
    address: pendingResult('address') as NewAddress | null | undefined,
    /** The last look-up had no answer. */
    isFailed: false,

    /** The chosen address if there still is one, else the default one, else any. Undefined: there was no answer. */
    async load(): Promise<ShipAddress | null | undefined> {
      this.isFailed = false
      const chosen = this.address
      const reply = await api.user_getusership()
      this.isFailed = !reply
      if (!reply) return undefined
      const { data: known } = reply
      const same = known.find(({ id }) => id === this.address?.id)
      if (this.address && !same) {
        // This answer does not know yet what was added meanwhile.
        if (this.address !== chosen) return this.load()
        notifyAddressDeleted(owner)
      }
      return (this.address = same ?? known.find(({ is_def }) => is_def === 1) ?? known[0] ?? null)
    },

    /**
     * Asks what depends on the address without waiting for it: for the one that was found last time, and anew where it is
     * another by now. Null: no address could be looked up.
     */
    async requestForAddress<Answer>(
      question: (to: Destination | null) => Promise<Answer>,
    ): Promise<Answer | null> {
      const isChosen = !!this.address
      const usual = db.get('usualAddress') || null
      const early = usual && (!isChosen || this.address!.id === usual.id) ? question(usual) : null
      const found = await this.load()
      if (found === undefined) return null
      if (found && !isChosen) db.set('usualAddress', { id: found.id, area_id: found.area_id })
      const isUsual = found?.id === usual?.id && found?.area_id === usual?.area_id
      return early && isUsual ? early : question(found)
    },

    /** Opens the address book, or the page for a first address, and takes what comes back. */
    open() {
      const page = this.address ? '/topic/setting/address_sel' : '/topic/setting/add_address?type=order'
      openForResult(page, 'address', (address) => (this.address = address))
    },
  }
}
