import { get, post } from './method'
import type { CouponAmount, CouponDefinition } from './v2coupon'
import type { Yuan } from './yuan'

export interface BoostGoods {
  id: number
  name: string
  image: string
  /** Number of helpers needed, and how many of them must be new users. */
  need_help_num: number
  new_user_num: number
  help_price: Yuan
  price: Yuan
}

/** Start of the boost, its duration in hours, and the last day of the campaign. */
export interface BoostTimes {
  create_time: string
  timeout: number
  end_time: string
}

export const BoostStatus = { running: 1, complete: 2, bought: 3, over: -1 } as const

export interface BoostState {
  /** 1 running, 2 complete, 3 bought, -1 failed or cancelled. */
  status: number
  /** 1: cancelled by the user who started it. */
  is_cancel: 0 | 1
}

export interface BoostDetail extends Omit<BoostGoods, 'id' | 'name'>, BoostTimes, BoostState {
  /** The current user has already helped. */
  is_help: boolean
  user_id: number
  sponsors_user_id: number
  activity_id: number
  goods_id: number
  goods_name: string
  /** Number of helpers who are new users, and of the others. */
  new_user: number
  old_user: number
  helpers: { avatar: string; is_new: boolean }[]
  /** Users who have started a boost. */
  help_sponsors: { mobile: string }[]
  /** 2: friends can only help in the app. */
  client_type: number
}

/** A boost in the list of the user's own boosts. */
export interface BoostCampaign extends Omit<BoostGoods, 'price'>, BoostTimes, BoostState {
  merchant?: { merchant_name: string }
  /** Number of helpers. */
  helpers: number
}

export type RewardCoupon = Pick<
  CouponDefinition,
  keyof CouponAmount | 'discount_condition' | 'relative_days' | 'start_time' | 'expired_time'
>

/** Boosts: friends help to lower a price. */
export const helpingactivities = {
  'helpingactivities.goods_index': get<{ page: number; limit: number; goods_id?: number }, BoostGoods[]>(),
  'helpingactivities.index': get<{ page: number; limit: number; status?: number }, BoostCampaign[]>(),
  'helpingactivities.activity': get<{ id?: number | string }, { name: string; rule_txt: string }>(),
  /** The user's unpaid order at the price of a boost, if there is one. */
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
