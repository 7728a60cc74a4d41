import type { BesideOf, DataOf } from '@/contract'
import type { FoodStore } from '@/contract/v2foods'
import { readPointDish } from './dish'
import { openingOf } from './openingHours'
import type { CartLine } from './order'

/** Why a restaurant does not deliver to the fixed points now; empty if it does. */
function noDeliveryReason({ isOpen, isDelivering }: { isOpen: boolean; isDelivering: boolean }) {
  if (!isOpen) return '该店铺休息中'
  return isDelivering ? '' : '该店铺暂停配送'
}

export interface PointMenu {
  shops: { id: number; name: string }[]
  /** Id of the restaurant that sells the dishes; 0 if unknown. */
  selected: number
  dishes: ReturnType<typeof readPointDish>[]
  /** Why the restaurant delivers nothing now; empty if it does, or if that is unknown. */
  closed: string
}

type PointReply = Pick<BesideOf<'v2foodsposition.home'>, 'merchant_list'> & {
  data: DataOf<'v2foodsposition.home'>
}

/** `requested`: id of the restaurant in the request, because the reply may leave it out. */
export function readPointMenu({ data, merchant_list }: PointReply, requested = 0): PointMenu {
  const [entry] = data.list
  const selected = entry?.merchant_id ?? requested
  return {
    shops: merchant_list.map(({ id, store_name, name }) => ({ id, name: store_name || name })),
    selected,
    dishes: entry?.goods?.map(readPointDish) ?? [],
    closed: entry
      ? noDeliveryReason({ isOpen: entry.store_open === 1, isDelivering: entry.waimai_open === 1 })
      : '',
  }
}

/** A restaurant without opening hours counts as open. */
const isOpen = (store: FoodStore, now: number) => openingOf(store, now)?.todayObj.state !== 0

/**
 * Lines of the restaurants `shops` that deliver now, sorted by restaurant. The others stay in the cart, which all points
 * share.
 */
export const deliverableNow = (
  lines: readonly CartLine[],
  shops: PointMenu['shops'],
  now: number,
): CartLine[] =>
  lines
    .filter(
      ({ store, merchant_id }) =>
        store &&
        shops.some(({ id }) => id === merchant_id) &&
        !noDeliveryReason({ isOpen: isOpen(store, now), isDelivering: store.waimai_open === 1 }),
    )
    .sort((one, other) => one.merchant_id! - other.merchant_id!)
