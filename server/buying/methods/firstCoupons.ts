import { refuse, type Call, type Handlers } from '../../call'
import { pageOf } from '../../paging'
import { store } from '../../store'
import { claimFirstCoupon } from '../records'

const claimOf = (couponId: number, { user }: Call) =>
  store.firstCouponClaims.find((claim) => claim.userId === user?.id && claim.couponId === couponId)

/** Coupons of the first generation. Users can still see and claim them, but orders only accept those of the second. */
export const firstCoupons: Handlers = {
  'coupon.couponlist': (fields, call) => {
    const rows = [...store.firstCoupons.values()].filter(
      (one) => one.merchant_id === Number(fields.merchant_id) && one.end_time >= call.now,
    )
    return { list: pageOf(rows, fields).map((one) => ({ ...one, is_get: Boolean(claimOf(one.id, call)) })) }
  },

  'coupon.usercoupon': (fields, call) => {
    call.requireUser()
    const rows = [...store.firstCoupons.values()].filter(
      ({ id, merchant_id }) => (fields.type === 'shop') === merchant_id > 0 && claimOf(id, call),
    )
    return { list: pageOf(rows, fields).map((one) => ({ ...one, ...claimOf(one.id, call)!.dates })) }
  },

  'coupon.getcoupon': ({ promotion_id }, call) => {
    const { id: userId } = call.requireUser()
    const coupon = store.firstCoupons.get(Number(promotion_id)) ?? refuse('优惠券不存在')
    // Ignores a double tap: each user gets one copy.
    if (claimOf(coupon.id, call)) return {}
    if (call.now < coupon.start_time || call.now > coupon.end_time) refuse('优惠券不在可领取时间内')
    store.firstCouponClaims.push(claimFirstCoupon(userId, coupon))
    return {}
  },
}
