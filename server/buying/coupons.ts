import { OrderStatus } from '../../src/contract/codes'
import { isOpenAt, type ScopedProduct } from '../../src/domain/coupon/scope'
import type { CouponDefinition, GivenCoupon, OfferedCoupon, UserCoupon } from '../../src/contract/v2coupon'
import { ClaimStatus } from '../../src/domain/order/claimStatus'
import { timeToDate } from '../../src/domain/time'
import { refuse } from '../call'
import { store, type Goods } from '../store'
import { day } from '../time'
import type { Coupon, HeldCoupon, Order, Pack } from './records'

export function couponDefinition({ from, until, isListed: _, ...coupon }: Coupon) {
  return { ...coupon, start_time: timeToDate(from), expired_time: timeToDate(until) }
}

export const heldCouponsOf = (userId: number) => store.heldCoupons.filter((held) => held.userId === userId)

/** The user's latest copy of a coupon, without expired ones: they do not prevent the user from claiming it again. */
export const latestHeldCoupon = (userId: number | undefined, couponId: number, now: number) =>
  store.heldCoupons.findLast(
    (held) => held.userId === userId && held.couponId === couponId && held.until >= now,
  )

const findPackRefund = ({ packOrderId }: HeldCoupon) =>
  store.claims.find(
    ({ partId, status }) => packOrderId && partId === packOrderId && status === ClaimStatus.open,
  )

const isPackRefunded = ({ packOrderId }: HeldCoupon) =>
  !!packOrderId &&
  store.orders.some(({ id, parts }) => id === packOrderId && parts[0]!.status === OrderStatus.closed)

/** 1 valid now or later, 2 used by an order, even if that is unpaid, 3 expired, 4 refunded with its pack. */
function statusOf(held: HeldCoupon, now: number) {
  if (held.orderId) return 2
  if (isPackRefunded(held)) return 4
  return held.until < now ? 3 : 1
}

/** Whether a coupon is valid and has not been used. It can still be frozen by a claim on its pack, see `isUsable`. */
export const isAvailable = (held: HeldCoupon, now: number) => statusOf(held, now) === 1 && held.from <= now

export const isUsable = (held: HeldCoupon, now: number) => isAvailable(held, now) && !findPackRefund(held)

export const isUsableAtThisHour = (coupon: CouponDefinition, now: number) => isOpenAt(coupon, now * 1000)

export function userCoupon(held: HeldCoupon, now: number): UserCoupon {
  const coupon = couponDefinition(store.coupons.get(held.couponId)!)
  const status = statusOf(held, now)
  return {
    id: held.id,
    coupon_id: held.couponId,
    merchant_id: coupon.merchant_id,
    merchant: { name: store.merchants.get(coupon.merchant_id)?.name ?? '' },
    start_time: timeToDate(held.from),
    expired_time: timeToDate(held.until),
    aftersales_id: findPackRefund(held)?.id ?? '',
    status_val: status,
    use_coupon_status_val: status,
    coupon,
  }
}

/** The coupon and the user's copy of it in one record, for prizes and campaign pages. */
export function givenCoupon(held: HeldCoupon, now: number): GivenCoupon {
  const { coupon, ...copy } = userCoupon(held, now)
  return { ...coupon, ...copy }
}

export function offeredCoupon(coupon: Coupon, userId: number | undefined, now: number): OfferedCoupon {
  const own = latestHeldCoupon(userId, coupon.id, now)
  return {
    ...couponDefinition(coupon),
    is_display: coupon.isListed,
    get_status: !own,
    txt_status: own ? 2 : 1,
    client_channel_type: '-1',
    ...(own && { use_start_time: timeToDate(own.from), use_expired_time: timeToDate(own.until) }),
  }
}

/** Current listed coupons of which the user has no copy, or an available one. Expired copies do not count. */
export const couponsOnOffer = (userId: number | undefined, now: number) =>
  [...store.coupons.values()].filter(({ id, isListed, until }) => {
    const own = latestHeldCoupon(userId, id, now)
    return isListed && until > now && (!own || isAvailable(own, now))
  })

/** Gives the user a copy, unless they have one that has not expired, used or not, for example after a double tap. */
export function giveCoupon(userId: number, coupon: Coupon, now: number): HeldCoupon {
  const own = latestHeldCoupon(userId, coupon.id, now)
  if (own) return own
  if (coupon.until < now) refuse('优惠券已过期')
  return addHeldCoupon(userId, coupon, now)
}

/** Gives the user another copy, even if they have one. */
export function addHeldCoupon(userId: number, coupon: Coupon, now: number, packOrderId?: string): HeldCoupon {
  const { relative_days: days } = coupon
  const from = days ? now : Math.max(coupon.from, now)
  const held = {
    id: ++store.lastId,
    userId,
    couponId: coupon.id,
    from,
    // Users see only the date, so the coupon is valid until the end of that day.
    until: days ? day(now, days + 1) - 1 : coupon.until,
    ...(packOrderId && { packOrderId }),
  }
  store.heldCoupons.push(held)
  return held
}

export const isOnSale = ({ isOnSale: isEnabled, from, until }: Pack, now: number) =>
  isEnabled && from <= now && now <= until

export function givePack({ couponIds }: Pack, { userId, id }: Order, now: number) {
  for (const couponId of couponIds) addHeldCoupon(userId, store.coupons.get(couponId)!, now, id)
}

/** Fields of an item that decide which coupons apply to it. */
export const scopedProduct = (goods: Goods): ScopedProduct => ({
  goods_id: goods.id,
  goods_cat_id: goods.merchantCategoryId,
  admin_goods_cat_id: goods.categoryId,
  merchant_id: goods.merchantId,
})
