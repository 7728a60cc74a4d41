import { get } from './method'

export interface MerchantRow {
  id: number
  name: string
  logo: string
  summary: string
  /** 1: a restaurant; with `is_food2` 1 its dishes have the newer pages. */
  tp: number
  is_food2: number
  recommendGoods: { id: number; image: string }[]
}

export interface Merchant {
  id: number
  name: string
  logo: string
  summary: string
  /** As in the list of shops. */
  tp?: number
  is_food2?: number
  /** The user follows it. */
  is_collection: boolean
  /** 1: has goods that came in lately. */
  is_news_goods: number
  /** Its live room; 0 or empty: none. */
  livetv_id?: number | ''
  /** Who answers its chats; 0: nobody. */
  kefu_id: number | null
}

/** A category of the shop's own; `parent_id` 0 for the first level. */
export interface MerchantCategory {
  id: number
  parent_id: number
  name: string
  image_url: string
}

/** Shops: the search list, a shop's detail, all categories of a shop. */
export const merchant = {
  'merchant.list': get<{ page: number; limit: number; keyword?: string }, { list: MerchantRow[] }>(),
  'merchant.getdetail': get<{ merchant_id: number | string }, Merchant>(),
  'merchant.getallcats': get<{ merchant_id: number | string }, MerchantCategory[]>(),
}
