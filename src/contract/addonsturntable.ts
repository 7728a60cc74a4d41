import { get, post } from './method'
import type { WonGoods } from './user'
import type { CouponAmount, CouponDefinition } from './v2coupon'

type Id = number | string

/** A task that earns further draws: 1 an order, 2 a share. */
export interface LotteryTask {
  code: number | string
  name: string
  /** Draws that the user can still earn with the task today. */
  today_times: number
}

interface Running {
  id: number
  name: string
  start_date: string
  end_date: string
  /** Draws that the user has left today. */
  turntable_times: number
  /** Plain text or HTML. */
  rule_txt: string
}

/** Eight prizes around a button. */
export interface GridLottery extends Running {
  version: 2
  grid: { image_path: string }[]
  task?: LotteryTask[]
  winnings?: { mobile: string; name: string }[]
}

/** 1 an item, 2 a coupon. */
export type ReelAward = { id: number; name: string } & (
  { type: 1; image: string } | { type: 2; result?: CouponAmount }
)

/** The older kind, with the prizes on a reel. */
export interface ReelLottery extends Running {
  version: 1
  awards: ReelAward[]
  winnings: { nickname: string; name: string }[]
  tips: string
}

/** Reply if the lottery is not running, or unknown. */
interface LotteryOver {
  version: 1 | 2
  id?: undefined
}

export type LotteryRecord = GridLottery | ReelLottery | LotteryOver

/** Fields for the card of the coupon, and the dates of the winner's copy. */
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

/** A lottery with a reel returns no `award_info`. */
export type Drawn = {
  name: string
  id?: number
  /** Position in the grid, from 1. */
  find_grid_key?: number
} & ({ type: 1; award_info?: Pick<WonGoods, 'image' | 'price'> } | { type: 2; award_info?: DrawnCoupon })

/** Lotteries of campaigns: prizes, draws, further draws for sharing. */
export const addonsturntable = {
  'addonsturntable.index': get<{ id: Id; code: Id }, LotteryRecord>(),
  'addonsturntable.share': get<{ id: Id }, { is_add: number }>({ acts: true }),
  /** `init_ts`: time of the draw. A repeated request with the same time returns the same prize. */
  'addonsturntable.do': post<{ id: Id; code: Id; init_ts: number }, Drawn>(),
}
