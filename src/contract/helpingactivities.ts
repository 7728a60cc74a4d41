import { get, post } from './method'
import type { CouponAmount, CouponDefinition } from './v2coupon'
import type { Yuan } from './yuan'

/** A goods that friends help to buy for less. */
export interface BoostGoods {
  id: number
  name: string
  image: string
  /** How many have to help, and how many of them must be new to the shop. */
  need_help_num: number
  new_user_num: number
  help_price: Yuan
  price: Yuan
}

/** When a boost began, the hours it lasts, and the last day of all boosts. */
export interface BoostTimes {
  create_time: string
  timeout: number
  end_time: string
}

export interface BoostState {
  /** 1 running, 2 reached and to be paid, 3 bought, -1 failed. */
  status: number
  /** 1: its sponsor gave it up. */
  is_cancel: 0 | 1
}

/** A boost as its sponsor and the friends see it. */
export interface BoostDetail extends Omit<BoostGoods, 'id' | 'name'>, BoostTimes, BoostState {
  /** The user who looks has helped already. */
  is_help: boolean
  user_id: number
  sponsors_user_id: number
  activity_id: number
  goods_id: number
  goods_name: string
  /** How many have helped, new to the shop and others. */
  new_user: number
  old_user: number
  helpers: { avatar: string; is_new: boolean }[]
  /** Who began to boost lately. */
  help_sponsors: { mobile: string }[]
  /** 2: helped in the app only. */
  client_type: number
}

/** A boost in the list of the user's own. */
export interface BoostCampaign extends Omit<BoostGoods, 'price'>, BoostTimes, BoostState {
  merchant?: { merchant_name: string }
  /** How many have helped. */
  helpers: number
}

/** Thanks for a help. */
export type RewardCoupon = Pick<
  CouponDefinition,
  keyof CouponAmount | 'discount_condition' | 'relative_days' | 'start_time' | 'expired_time'
>

/** Boosts: friends help to bring a price down. */
export const helpingactivities = {
  'helpingactivities.goods_index': get<{ page: number; limit: number; goods_id?: number }, BoostGoods[]>(),
  'helpingactivities.index': get<{ page: number; limit: number; status?: number }, BoostCampaign[]>(),
  'helpingactivities.activity': get<{ id?: number | string }, { name: string; rule_txt: string }>(),
  /** The order that the user has for this boost, if there is one. */
  'helpingactivities.check_order': get<
    { activity_id: number; goods_id: number },
    { order_id?: string } | null | undefined
  >({ mayBeEmpty: true }),
  'helpingactivities.check_goods': get<{
    sid?: number | string
    goods_id?: number
    from?: 'helping' | 'launch' | 'share'
  }>({ acts: true, debounce: 1500, refusable: true }),
  'helpingactivities.launch': post<{ activity_id: number; goods_id: number }, { id: number }>(),
  'helpingactivities.detail': post<{ id: number | string }, BoostDetail>({ asks: true }),
  'helpingactivities.help': post<
    { sponsors_id: number | string; ticket: string; ts: number; captcha: string },
    { coupon?: RewardCoupon } | null
  >(),
  'helpingactivities.cancel': post<{ sponsors_id: number }>(),
}
