import { holdRoom, roomsLeft } from '../hotel/nights'
import { store } from '../store'
import type { OrderLine, SupplyName, SupplyUnits } from './records'

/** Something of which there is only so much. */
interface Supply {
  unitsLeft(id: number): number
  /** Takes units out; a negative number puts them back. */
  take(id: number, units: number): void
}

const skuOf = (id: number) => store.skus.get(id)!
const servingOf = (id: number) =>
  store.dishes.get(Math.floor(id / 10))!.servings.find((serving) => serving.id === id)!
const presaleOf = (id: number) => store.goods.get(id)!.presale

/**
 * What ordered pieces are taken out of. Lines name what they take, and the order takes it and gives it back: a kind of
 * order with a supply of its own, such as points or the rooms of a night, adds a row here.
 */
const supplies: Record<SupplyName, Supply> = {
  /** By SKU. */
  stock: {
    unitsLeft: (id) => skuOf(id).stock,
    take: (id, units) => void (skuOf(id).stock -= units),
  },
  /** What a flash sale has of a SKU. */
  flashSale: {
    unitsLeft: (id) => skuOf(id).kill?.stock ?? 0,
    take(id, units) {
      const { kill } = skuOf(id)
      if (kill) kill.stock -= units
    },
  },
  /** What a kitchen has of a dish, by size. */
  servings: {
    unitsLeft: (id) => servingOf(id).stock,
    take: (id, units) => void (servingOf(id).stock -= units),
  },
  /** What can be had for points. */
  pointOffer: {
    unitsLeft: (id) => store.pointOffers.get(id)?.stock ?? 0,
    take(id, units) {
      const offer = store.pointOffers.get(id)
      if (offer) offer.stock -= units
    },
  },
  /** Pieces of a goods that will be made. */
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
  /** Rooms of one kind in one night. */
  rooms: { unitsLeft: roomsLeft, take: holdRoom },
}

export const left = ({ from, id }: SupplyUnits) => supplies[from].unitsLeft(id)

/** Takes so many pieces of the line; a negative number gives them back. */
export function takePieces({ takes }: Pick<OrderLine, 'takes'>, pieces: number) {
  for (const { from, id, units } of takes) supplies[from].take(id, units * pieces)
}
