import { get, post } from './method'
import type { GivenCoupon } from './v2coupon'
import type { Yuan } from './yuan'

export interface BlockPicture {
  image_url: string
  /** Page to open; empty for none. */
  jump: string
  /** 1: space above the block. Only the first picture of a block counts. */
  margin_top: number | string
}

export interface BlockCoupon {
  coupon_id: number
  coupon_image_url: string
  /** Pictures of the button before and after the coupon is claimed, in some blocks. */
  coupon_image_not_url?: string
  coupon_image_done_url?: string
  /** 0: shown as not claimed. */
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

/** `style` decides which fields a block has, see `domain/blocks`. */
export interface Block {
  id: number
  style: number
  ext_items?: BlockPicture | BlockPicture[] | BlockCoupon[]
  goods?: BlockGoods[]
  /** For coupons that are claimed all at once. */
  items_image_url?: string
  batch_user_has?: number
}

export interface BlockPage {
  info?: { name: string; sub_title: string; bg_color: string; /** 2: ended. */ status: number }
  items?: Block[]
}

/** Campaign pages made of blocks, and the coupons of a block that are claimed all at once. */
export const sharepage = {
  'sharepage.index': get<{ id: string }, BlockPage>(),
  'sharepage.item': get<{ page_id: string; item_id: string }, { items?: { coupons: GivenCoupon[] }[] }>(),
  'sharepage.click': post<{ ad_id: number }>(),
}
