import type { BesideOf, DataOf } from '@/contract'
import type { FoodStore } from '@/contract/v2foods'
import { readPointDish } from './dish'
import { openingOf } from './openingHours'
import type { CartLine } from './order'

/** Why a restaurant brings nothing to the fixed points now; empty while it does. */
function whyNotBringing({ isOpen, isBringing }: { isOpen: boolean; isBringing: boolean }) {
  if (!isOpen) return '该店铺休息中'
  return isBringing ? '' : '该店铺暂停配送'
}

export interface PointMenu {
  shops: { id: number; name: string }[]
  /** The restaurant whose dishes these are; 0 when nobody says it. */
  selected: number
  dishes: ReturnType<typeof readPointDish>[]
  /** Why it brings none of them now. */
  closed: string
}

type Told = Pick<BesideOf<'v2foodsposition.home'>, 'merchant_list'> & { data: DataOf<'v2foodsposition.home'> }

/** `asked`: whose dishes were asked for. An answer need not repeat it. */
export function readPointMenu({ data, merchant_list }: Told, asked = 0): PointMenu {
  const [entry] = data.list
  const selected = entry?.merchant_id ?? asked
  return {
    shops: merchant_list.map(({ id, store_name, name }) => ({ id, name: store_name || name })),
    selected,
    dishes: entry?.goods?.map(readPointDish) ?? [],
    closed: entry
      ? whyNotBringing({ isOpen: entry.store_open === 1, isBringing: entry.waimai_open === 1 })
      : '',
  }
}

/** One that tells no hours is taken to be open. */
const isOpen = (store: FoodStore, now: number) => openingOf(store, now)?.todayObj.state !== 0

/** The dishes that can be brought now, restaurant by restaurant. The others wait in the cart. */
export const deliverableNow = (lines: readonly CartLine[], now: number): CartLine[] =>
  lines
    .filter(
      ({ store }) =>
        store && !whyNotBringing({ isOpen: isOpen(store, now), isBringing: store.waimai_open === 1 }),
    )
    .sort((one, other) => one.merchant_id! - other.merchant_id!)
