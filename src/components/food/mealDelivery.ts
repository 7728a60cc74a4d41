import { api } from '@/config/api'
import { deletedAddressNotice } from '@/components/checkout/addressChoice'
import { pendingResult } from '@/config/common/pageResults'
import { ws_direction } from '@/config/location'
import type { FoodStore } from '@/contract/v2foods'
import type { ShipAddress } from '@/contract/addresses'
import {
  deliversTo,
  riderMode,
  straightDistance,
  DEFAULT_RIDE_MINUTES,
  type Ride,
} from '@/domain/food/delivery'
import { shopTime } from '@/domain/shopTime'

const currentSecond = () => Math.floor(shopTime() / 1000)

/** If the server returns no route, distance and duration are estimated. */
export async function estimateRide(
  store: Partial<Pick<FoodStore, 'coordinate' | 'rider_method'>>,
  location: string,
): Promise<Ride> {
  const { coordinate } = store
  if (!coordinate) return { distance: 0, duration: DEFAULT_RIDE_MINUTES, at: currentSecond() }
  let route = { distance: Math.round(straightDistance(coordinate, location)), duration: DEFAULT_RIDE_MINUTES }
  await ws_direction(coordinate, location, riderMode(store), (found) => {
    if (found) route = found
  })
  return { ...route, at: currentSecond() }
}

/**
 * The delivery of a meal: the address, whether the restaurant delivers there, and the ride. Kept in the data of a
 * checkout.
 */
export function mealDelivery() {
  const notifyDeleted = deletedAddressNotice()
  return {
    store: null as FoodStore | null,
    /** Undefined until loaded. */
    addresses: undefined as ShipAddress[] | undefined,
    /** The last request failed, so `addresses` may be incomplete. */
    isFailed: false,
    address: pendingResult('mealAddress') || null,
    /** True at first, while it is still unknown. */
    canDelivery: true,
    /** Null until the ride is estimated. */
    ride: null as Ride | null,
    /** The choice from before a reload of the app. */
    restoredId: undefined as number | undefined,

    /** For `keepAcrossReload`. */
    get kept(): number | undefined {
      return this.address?.id ?? this.restoredId
    },
    set kept(id) {
      this.restoredId = id
    },

    /** Keeps the chosen address unless it was deleted; otherwise chooses the nearest one, if it can be found. */
    async load(store: FoodStore) {
      this.store = store
      if (!store.coordinate) return this.choose(this.address)
      const { address, kept } = this
      const isLoaded = await this.reload()
      // The address has changed since, and this reply may be older.
      if (this.address !== address) return
      if (!isLoaded) return this.choose(address)
      this.restoredId = undefined
      const known = this.addresses!.find(({ id }) => id === kept)
      if (kept && !known) void notifyDeleted()
      await this.choose(known ?? this.nearest())
    },
    async reload() {
      const reply = await api.user_getusership({ tp: 1 })
      if (reply) this.addresses = reply.data
      this.isFailed = !reply
      return Boolean(reply)
    },
    nearest() {
      const from = this.store?.coordinate
      const distanceTo = (one: ShipAddress) => straightDistance(from, one.location)
      return (this.addresses ?? []).reduce<ShipAddress | null>(
        (best, one) => (distanceTo(one) < (best ? distanceTo(best) : Infinity) ? one : best),
        null,
      )
    },
    async choose(address: ShipAddress | null) {
      this.address = address
      this.canDelivery = Boolean(address && this.store && deliversTo(this.store, address.location))
      this.ride = null
      if (this.canDelivery) await this.loadRide()
    },
    /** Ignores the result if another address was chosen meanwhile. */
    async loadRide() {
      const { address, store } = this
      const ride = await estimateRide(store!, address!.location!)
      if (this.address === address) this.ride = ride
    },

    /** Handles the result of the address pages: the chosen address, or false if it was deleted. */
    handleResult(address: ShipAddress | false) {
      if (address) return this.choose(address)
      void this.reload()
      return this.choose(null)
    },
    async handleChange({ cmd, address_id }: { cmd: 'add' | 'edit'; address_id: number }) {
      if (!(await this.reload())) return
      const isAffected = cmd === 'add' ? !this.address : this.address?.id === address_id
      const found = this.addresses!.find(({ id }) => id === address_id)
      if (isAffected && found) await this.choose(found)
    },
  }
}
