import { reserveRooms, roomsLeft } from '../hotel/nights'
import { store } from '../store'
import type { OrderLine, SupplyName, SupplyUnits } from './records'

interface Supply {
  unitsLeft(id: number): number
  /** Removes units; a negative number puts them back. */
  take(id: number, units: number): void
}

const skuOf = (id: number) => store.skus.get(id)!
const servingOf = (id: number) =>
  store.dishes.get(Math.floor(id / 10))!.servings.find((serving) => serving.id === id)!
const presaleOf = (id: number) => store.goods.get(id)!.presale

/**
 * Where ordered pieces are taken from. Each order line names the supplies that it uses; placing the order takes the
 * units, cancelling it returns them. A kind of order with its own supply, such as points or hotel rooms, needs a row
 * here.
 */
const supplies: Record<SupplyName, Supply> = {
  /** By SKU id. */
  stock: {
    unitsLeft: (id) => skuOf(id).stock,
    take: (id, units) => void (skuOf(id).stock -= units),
  },
  /** Units of a SKU at the price of a flash sale, by SKU id. */
  flashSale: {
    unitsLeft: (id) => skuOf(id).kill?.stock ?? 0,
    take(id, units) {
      const { kill } = skuOf(id)
      if (kill) kill.stock -= units
    },
  },
  /** Servings of a dish, by the id of its size. */
  servings: {
    unitsLeft: (id) => servingOf(id).stock,
    take: (id, units) => void (servingOf(id).stock -= units),
  },
  /** Goods that are sold for points, by the id of the offer. */
  pointOffer: {
    unitsLeft: (id) => store.pointOffers.get(id)?.stock ?? 0,
    take(id, units) {
      const offer = store.pointOffers.get(id)
      if (offer) offer.stock -= units
    },
  },
  /** Goods that are not made yet, by goods id. */
  presale: {
    unitsLeft(id) {
      const presale = presaleOf(id)
      return presale?.total ? presale.total - presale.sold : Infinity
    },
    take(id, units) {
      const presale = presaleOf(id)
      if (presale) presale.sold += units
    },
  },
  /** Rooms of one type in one night. */
  rooms: { unitsLeft: roomsLeft, take: reserveRooms },
}

export const unitsLeft = ({ from, id }: SupplyUnits) => supplies[from].unitsLeft(id)

/** Takes this many pieces of the line; a negative number returns them. */
export function takePieces({ takes }: Pick<OrderLine, 'takes'>, pieces: number) {
  for (const { from, id, units } of takes) supplies[from].take(id, units * pieces)
}
