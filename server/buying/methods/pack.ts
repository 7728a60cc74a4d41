import type { CouponPack, CouponPackDetail } from '../../../src/contract/paycoupons'
import { maxDiscount } from '../../../src/domain/coupon/amount'
import { sum, toYuan } from '../../../src/domain/money'
import { timeToDate } from '../../../src/domain/time'
import { refuse, type Handlers } from '../../call'
import { store } from '../../store'
import { heldCouponsOf, couponDefinition, isOnSale, userCoupon } from '../coupons'
import type { Pack } from '../records'

const couponsIn = ({ couponIds }: Pack) => couponIds.map((id) => store.coupons.get(id)!)

const listedPack = (pack: Pack): CouponPack => ({
  id: pack.id,
  name: pack.name,
  img_url: pack.image,
  coupons_nums: pack.couponIds.length,
  price: Number(toYuan(pack.price)),
  coupons_money: Number(toYuan(sum(couponsIn(pack).map(maxDiscount)))),
})

export const pack: Handlers = {
  'paycoupons.index': (_fields, { now }) =>
    [...store.packs.values()].filter((one) => isOnSale(one, now)).map(listedPack),

  'paycoupons.detail'({ id }, { user, now }): CouponPackDetail {
    const found = store.packs.get(Number(id)) ?? refuse('券包不存在')
    // If the pack was refunded and bought again, the later coupons count.
    const own = user ? heldCouponsOf(user.id).filter(({ packOrderId }) => packOrderId) : []
    return {
      ...listedPack(found),
      status: isOnSale(found, now) ? 1 : 2,
      start_ts: timeToDate(found.from),
      end_ts: timeToDate(found.until),
      quota_tips: '每人限购1份',
      merchant_id: found.merchantId,
      product_id: found.productId,
      coupons: couponsIn(found).map((coupon) => {
        const held = own.findLast(({ couponId }) => couponId === coupon.id)
        if (!held) return couponDefinition(coupon)
        const { use_coupon_status_val, aftersales_id, start_time, expired_time } = userCoupon(held, now)
        return {
          ...couponDefinition(coupon),
          use_coupon_status_val,
          aftersales_id,
          start_time,
          expired_time,
          relative_days: 0,
        }
      }),
    }
  },
}
