import { Delivery } from '@/contract/delivery'
import type { FoodAdvert, FoodHome, FoodMerchant, FoodStore } from '@/contract/v2foods'
import { work_info, type Opening } from './openingHours'
import { canDeliver, type DiningOption } from './diningOptions'

/** Data of a restaurant for its page, without the menu. */
export interface Restaurant {
  merchant: FoodMerchant
  store: (FoodStore & Partial<Opening>) | null
  isDelivering: boolean
  tabs: DiningOption[]
  adverts: FoodAdvert[]
  /** Id of the user's open order at the table; empty if there is none. */
  openOrder: string
}

export const unknownRestaurant = (): Restaurant => ({
  merchant: { id: 0, logo: '', summary: '', food_merchant_image_url: '', license_url: '', sfda_url: '' },
  store: null,
  isDelivering: false,
  tabs: [],
  adverts: [],
  openOrder: '',
})

interface HomeReply {
  data: Omit<FoodHome, 'list'>
  now: number
  now_str: string
}

/** Fields that the reply leaves out keep their values, except adverts and the open order. */
export function readRestaurant(known: Restaurant, { data, now, now_str }: HomeReply): Restaurant {
  const merchant = data.merchant ?? known.merchant
  const { pickup, take, waimai } = data.tabs ?? {}
  const offered: [isOffered: unknown, option: DiningOption][] = [
    [pickup, Delivery.takeaway],
    [take, Delivery.dineIn],
    [waimai, Delivery.courier],
  ]
  return {
    merchant,
    store: data.store
      ? work_info({ ...data.store, logo: merchant.logo || data.store.logo }, now)
      : known.store,
    isDelivering: data.store ? canDeliver(data.store, now_str) : known.isDelivering,
    tabs: data.tabs ? offered.filter(([isOffered]) => isOffered).map(([, option]) => option) : known.tabs,
    adverts: data.merchant_advert ?? [],
    openOrder: data.food_table_order?.order_id || '',
  }
}
