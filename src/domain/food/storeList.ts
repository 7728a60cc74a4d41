import type { RequestOf } from '@/contract'
import { Delivery } from '@/contract/delivery'
import type { ListedRestaurant } from '@/contract/v2foods'
import { openingOf, type Opening } from './openingHours'
import { isAvailableAs, toDiningOption, type DiningOption } from './diningOptions'

/** `opening` is null if the reply has no valid opening hours. */
export interface ListedStore extends Omit<ListedRestaurant, 'ext'> {
  store_name: string
  opening: Opening | null
}

export function readListed({ ext, ...row }: ListedRestaurant, now: number): ListedStore {
  const store = ext?.store
  return { ...row, store_name: store?.store_name ?? row.name, opening: store ? openingOf(store, now) : null }
}

/** Dining options in the order of the list, with their fields in the request. */
export const optionTags: {
  option: DiningOption
  tag: 'foods_tag_take' | 'foods_tag_pickup' | 'foods_tag_waimai'
}[] = [
  { option: Delivery.dineIn, tag: 'foods_tag_take' },
  { option: Delivery.takeaway, tag: 'foods_tag_pickup' },
  { option: Delivery.courier, tag: 'foods_tag_waimai' },
]

export const kinds = [
  { title: '全部', tag: null },
  { title: '餐食', tag: 'foods_tag_rice' },
  { title: '饮品', tag: 'foods_tag_drink' },
] as const

type Filter = Omit<RequestOf<'v2foods.home'>, 'page' | 'limit'>

/** Filter of the request. A dining option from the link takes precedence over the chosen one. */
export function storeFilter(kind: number, chosen: DiningOption | undefined, fixed: unknown): Filter {
  const filter: Filter = {}
  const { tag } = kinds[kind]!
  if (tag) filter[tag] = 1
  const linkedOption = toDiningOption(fixed)
  for (const { option, tag } of optionTags) {
    if (linkedOption) filter[tag] = option === linkedOption ? 1 : 0
    else if (option === chosen) filter[tag] = 1
  }
  return filter
}

/** The first dining option for which a dish is available, in the order of the list. */
export const diningOptionOfDish = (code: number): DiningOption =>
  optionTags.find(({ option }) => isAvailableAs(code, option))?.option ?? Delivery.dineIn
