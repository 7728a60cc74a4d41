import { api } from '@/config/api'
import { pendingResult, openForResult, type NewAddress } from '@/config/common/pageResults'
import { rememberPage } from '@/config/common/navigation'
import { db } from '@/config/db'
import { ownerId } from '@/config/session'
import type { ShipAddress } from '@/contract/addresses'
import { modal } from '@/kit/ui'

export type Destination = Pick<ShipAddress, 'id' | 'area_id'>

/**
 * Returns a function that tells the user of a deleted address. It waits until no other page covers this one, and does
 * nothing if this one has closed or another user is signed in by then.
 */
export function deletedAddressNotice() {
  const owner = ownerId()
  const here = rememberPage()
  return async () => {
    if ((await here.whenOnTop()) && owner === ownerId())
      void modal({ content: '原收货地址已删除，请核对新的收货地址', showCancel: false })
  }
}

/** A delivery address, kept in the data of a component. */
export function addressChoice() {
  const notifyDeleted = deletedAddressNotice()
  return {
    /** Undefined until known; null if the user has no address. */
    address: pendingResult('address') as NewAddress | null | undefined,
    isFailed: false,
    /** The choice from before a reload of the app, until the addresses have loaded. */
    restoredId: undefined as number | undefined,

    /** Id of the selected address, which `keepAcrossReload` saves. */
    get kept() {
      return this.address?.id ?? this.restoredId
    },
    set kept(id) {
      this.restoredId = id
    },

    /**
     * Selects the chosen address if it still exists, else the default one, else the first. Resolves to undefined if the
     * request failed.
     */
    async load(): Promise<ShipAddress | null | undefined> {
      this.isFailed = false
      const chosen = this.address
      const reply = await api.user_getusership()
      this.isFailed = !reply
      if (!reply) return undefined
      const { data: addresses } = reply
      const match = addresses.find(({ id }) => id === this.kept)
      if (this.kept && !match) {
        // The address may have been added after this request was sent.
        if (this.address !== chosen) return this.load()
        void notifyDeleted()
      }
      this.restoredId = undefined
      return (this.address = match ?? addresses.find(({ is_def }) => is_def === 1) ?? addresses[0] ?? null)
    },

    /**
     * Sends a request that depends on the address. If the last known address is probably right, sends it while the
     * addresses load, and again if that address was wrong. Resolves to null if they could not be loaded.
     */
    async requestForAddress<Answer>(
      sendRequest: (to: Destination | null) => Promise<Answer>,
    ): Promise<Answer | null> {
      const chosenId = this.kept
      const lastAddress = db.get('usualAddress') || null
      const earlyReply =
        lastAddress && (chosenId ?? lastAddress.id) === lastAddress.id ? sendRequest(lastAddress) : null
      const found = await this.load()
      if (found === undefined) return null
      if (found && !chosenId) db.set('usualAddress', { id: found.id, area_id: found.area_id })
      const isLastAddress = found?.id === lastAddress?.id && found?.area_id === lastAddress?.area_id
      return earlyReply && isLastAddress ? earlyReply : sendRequest(found)
    },

    openAddressBook() {
      const page = this.address ? '/topic/setting/address_sel' : '/topic/setting/add_address?type=order'
      openForResult(page, 'address', (address) => (this.address = address))
    },
  }
}
