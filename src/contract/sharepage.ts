import { get, post } from './method'
import type { GivenCoupon } from './v2coupon'
import type { Yuan } from './yuan'

export interface BlockPicture {
  image_url: string
  /** Empty for none. */
  jump: string
  /** Room above it: 0 or empty for none. */
  margin_top: number | string
}

export interface BlockCoupon {
  coupon_id: number
  coupon_image_url: string
  /** Some blocks draw their button: before and after the coupon has been claimed. */
  coupon_image_not_url?: string
  coupon_image_done_url?: string
  /** 0: still to be claimed. */
  user_has: number
}

export interface BlockGoods {
  goods_id: number
  name: string
  image: string
  price: Yuan
  mktprice: Yuan
  /** 1: on sale. */
  marketable: number
  is_group_buy: number
  group_buy_price: Yuan
  seckill?: { kill_price: Yuan } | null
}

/** What a block holds follows from its `style`, see `domain/blocks`. */
export interface Block {
  id: number
  style: number
  ext_items?: BlockPicture | BlockPicture[] | BlockCoupon[]
  goods?: BlockGoods[]
  /** Of a batch of coupons that is claimed at once. */
  items_image_url?: string
  batch_user_has?: number
}

export interface BlockPage {
  info?: { name: string; sub_title: string; bg_color: string; /** 2: over. */ status: number }
  items?: Block[]
}

/** Campaign pages that are put together from blocks, and the coupons that such a block hands out as a batch. */
export const sharepage = {
  'sharepage.index': get<{ id: string }, BlockPage>(),
  'sharepage.item': get<{ page_id: string; item_id: string }, { items?: { coupons: GivenCoupon[] }[] }>(),
  'sharepage.click': post<{ ad_id: number }>(),
}
