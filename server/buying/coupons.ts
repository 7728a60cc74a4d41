import type { ScopedProduct } from '../../src/domain/coupon/scope'
import type { CouponDefinition, OfferedCoupon, UserCoupon } from '../../src/contract/v2coupon'
import { timeToDate } from '../../src/domain/time'
import { refuse } from '../call'
import { store, type Goods } from '../store'
import type { Coupon, HeldCoupon } from './records'

const DAY = 86400

export function definition({ from, until, isListed: _, ...coupon }: Coupon): CouponDefinition {
  return { ...coupon, start_time: timeToDate(from), expired_time: timeToDate(until) }
}

export const copiesOf = (userId: number) => store.heldCoupons.filter((held) => held.userId === userId)

function statusOf(held: HeldCoupon, now: number) {
  if (held.orderId) return 2
  return held.until < now ? 3 : 1
}

export const isUsable = (held: HeldCoupon, now: number) => statusOf(held, now) === 1 && held.from <= now

/** Whether the coupon holds at this time of the day. */
export function isInWindow({ day_start_time: from, day_end_time: until }: CouponDefinition, now: number) {
  const time = timeToDate(now).slice(-8)
  return !until || until === '00:00:00' || (from <= time && time <= until)
}

export function userCoupon(held: HeldCoupon, now: number): UserCoupon {
  const coupon = definition(store.coupons.get(held.couponId)!)
  const status = statusOf(held, now)
  return {
    id: held.id,
    coupon_id: held.couponId,
    merchant_id: coupon.merchant_id,
    merchant: { name: store.merchants.get(coupon.merchant_id)?.name ?? '' },
    start_time: timeToDate(held.from),
    expired_time: timeToDate(held.until),
    get_status: false,
    aftersales_id: '',
    status_val: status,
    use_coupon_status_val: status,
    coupon,
  }
}

export function offeredCoupon(coupon: Coupon, userId: number | undefined): OfferedCoupon {
  const own = store.heldCoupons.find((held) => held.userId === userId && held.couponId === coupon.id)
  return {
    ...definition(coupon),
    is_display: coupon.isListed,
    get_status: !own,
    txt_status: own ? 2 : 1,
    client_channel_type: '-1',
    ...(own && { use_start_time: timeToDate(own.from), use_expired_time: timeToDate(own.until) }),
  }
}

export const offered = (now: number) =>
  [...store.coupons.values()].filter((coupon) => coupon.isListed && coupon.until > now)

/** Hands the user a copy. One for each person: a second tap finds the first one's. */
export function giveCoupon(userId: number, coupon: Coupon, now: number): HeldCoupon {
  const own = copiesOf(userId).find((held) => held.couponId === coupon.id)
  if (own) return own
  if (coupon.until < now) refuse('优惠券已过期')
  const { relative_days: days } = coupon
  const dates = days ? { from: now, until: now + days * DAY } : { from: coupon.from, until: coupon.until }
  const held = { id: ++store.lastId, userId, couponId: coupon.id, ...dates }
  store.heldCoupons.push(held)
  return held
}

/** A goods as coupons look at it. */
export const scopedProduct = (goods: Goods): ScopedProduct => ({
  goods_id: goods.id,
  goods_cat_id: goods.merchantCategoryId,
  admin_goods_cat_id: goods.categoryId,
  merchant_id: goods.merchantId,
})
