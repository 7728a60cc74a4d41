import { get } from './method'

export interface MerchantRow {
  id: number
  name: string
  logo: string
  summary: string
  /** 1: a restaurant. With `is_food2` 1 it has the newer pages. */
  tp: number
  is_food2: number
  recommendGoods: { id: number; image: string }[]
}

export interface Merchant {
  id: number
  name: string
  logo: string
  summary: string
  /** See `tp` in the list of shops. */
  tp?: number
  is_food2?: number
  /** The user follows the shop. */
  is_collection: boolean
  /** 1: has new goods. */
  is_news_goods: number
  /** Id of its current live room; 0 or empty for none. */
  livetv_id?: number | ''
  /** Id of the agent for its chats; 0 or null for none. */
  kefu_id: number | null
}

/** `parent_id` is 0 on the first level. */
export interface MerchantCategory {
  id: number
  parent_id: number
  name: string
  image_url: string
}

export const merchant = {
  'merchant.list': get<{ page: number; limit: number; keyword?: string }, { list: MerchantRow[] }>(),
  'merchant.getdetail': get<{ merchant_id: number | string }, Merchant>(),
  'merchant.getallcats': get<{ merchant_id: number | string }, MerchantCategory[]>(),
}
