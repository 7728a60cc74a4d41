import type { CouponDefinition } from '@/contract/v2coupon'
import { cssLength } from '../length'
import { toShortYuan } from '../money'
import { withDots } from '../time'
import type { GoUseCoupon } from './goUse'
import { splitList } from './scope'

/** A coupon to show: its definition, and the data of the user's copy or of the offer. */
export interface CouponRecord extends GoUseCoupon {
  use_start_time?: string
  use_expired_time?: string
  relative_days?: number
  /** False: the user has a copy that has not expired. */
  get_status?: boolean
  /** 2 used, 3 expired, 4 to 6 withdrawn. */
  status_val?: number
  use_coupon_status_val?: number
}

/**
 * Types of coupon cards. `CHOICE`: to choose at the checkout. `PACKAGE`: with a stamp that depends on the status of the
 * coupon. `SHOWN`: only to look at.
 */
export const USE = 0
export const CLAIM = 1
export const EXPIRED = 2
export const USED = 3
export const HEADING = 4
export const CHOICE = 5
export const PACKAGE = 6
export const SHOWN = 7

export type Stamp = '已使用' | '已冻结' | '已失效' | '已过期'

const isWithdrawn = (status = 0) => status >= 4 && status <= 6

export function stampOf(record: CouponRecord, type: number): Stamp | null {
  if (type === USED) return '已使用'
  if (type === EXPIRED) return isWithdrawn(record.status_val) ? '已失效' : '已过期'
  if (type !== PACKAGE) return null
  const status = record.use_coupon_status_val
  if (status === 2) return '已使用'
  if (record.aftersales_id) return '已冻结'
  if (isWithdrawn(status)) return '已失效'
  return status === 3 ? '已过期' : null
}

export function thresholdText(
  { discount_condition }: Pick<CouponDefinition, 'discount_condition'>,
  verb = '可用',
) {
  return discount_condition ? `满${toShortYuan(discount_condition)}${verb}` : '无门槛'
}

/** Font size of the amount. Long amounts are smaller, so that they fit on the card. */
export function amountFontSize(worth: string) {
  const { length } = worth.replace('¥', '')
  return cssLength(length > 5 ? 38 : length > 4 ? 46 : 56)
}

const dateRange = (from = '', until = '') =>
  from && [from, until].map((date) => withDots(date.slice(0, 10))).join('-')

export function validityText(record: CouponRecord, type: number) {
  const { start_time, expired_time, use_start_time, use_expired_time, relative_days } = record
  if ([CLAIM, HEADING, PACKAGE].includes(type)) {
    if (use_start_time) return dateRange(use_start_time, use_expired_time)
    if (relative_days) return `领取后${relative_days}天内有效`
  }
  return dateRange(start_time, expired_time)
}

/** Hours of the day in which the coupon is valid; empty if it is valid all day. */
export function hoursText({ day_start_time = '00:00', day_end_time }: CouponDefinition) {
  if (!day_end_time || day_end_time === '00:00:00') return ''
  return `每日${day_start_time.slice(0, 5)}-${day_end_time.slice(0, 5)}`
}

const MEALS = { 5: '自提', 6: '堂食', 9: '外卖' }

/** Dining options that a food coupon is limited to: "仅自提、堂食". Empty if there is no limit. */
export function getTag({ merchant_type, limit_ship_method }: CouponDefinition) {
  if (merchant_type !== 1) return ''
  const allowed = splitList(limit_ship_method)
  const options = Object.entries(MEALS).filter(([method]) => allowed.includes(method))
  return options.length % 3 ? `仅${options.map(([, way]) => way).join('、')}` : ''
}
