import { get, post } from './method'
import type { WonGoods } from './user'
import type { CouponAmount, CouponDefinition } from './v2coupon'

type Id = number | string

/** A way to further draws: 1 an order, 2 telling friends. */
export interface LotteryTask {
  code: number | string
  name: string
  /** How often it counts today. */
  today_times: number
}

interface Running {
  id: number
  name: string
  start_date: string
  end_date: string
  /** Draws that the user has left today. */
  turntable_times: number
  /** Plain text, or with markup. */
  rule_txt: string
}

/** Eight prizes around a button. */
export interface GridLottery extends Running {
  version: 2
  grid: { image_path: string }[]
  task?: LotteryTask[]
  winnings?: { mobile: string; name: string }[]
}

/** 1 goods, 2 a coupon. */
export type ReelAward = { id: number; name: string } & (
  { type: 1; image: string } | { type: 2; result?: CouponAmount }
)

/** The older kind: prizes on a reel. */
export interface ReelLottery extends Running {
  version: 1
  awards: ReelAward[]
  winnings: { nickname: string; name: string }[]
  tips: string
}

/** There is nothing to draw any more. */
interface LotteryOver {
  version: 1 | 2
  id?: undefined
}

export type LotteryRecord = GridLottery | ReelLottery | LotteryOver

/** What the card of a coupon needs, and when the winner's copy of it holds. */
interface DrawnCoupon extends Pick<
  CouponDefinition,
  | 'merchant_id'
  | 'merchant_type'
  | 'coupon_name'
  | 'scope_limit_type'
  | 'scope_limit_goods_id'
  | keyof CouponAmount
  | 'discount_condition'
> {
  use_start_time: string
  use_expired_time: string
}

/** A lottery with a reel tells the award's `id` alone: the rest stands on the reel. */
export type Drawn = {
  name: string
  id?: number
  /** Its place in the grid, from 1. */
  find_grid_key?: number
} & ({ type: 1; award_info?: Pick<WonGoods, 'image' | 'price'> } | { type: 2; award_info?: DrawnCoupon })

/** The lotteries of campaigns: what there is to win, one draw, further draws for telling friends. */
export const addonsturntable = {
  'addonsturntable.index': get<{ id: Id; code: Id }, LotteryRecord>(),
  'addonsturntable.share': get<{ id: Id }, { is_add: number }>({ acts: true }),
  /** `init_ts`: the same again is a draw whose answer got lost, and has the same prize. */
  'addonsturntable.do': post<{ id: Id; code: Id; init_ts: number }, Drawn>(),
}
