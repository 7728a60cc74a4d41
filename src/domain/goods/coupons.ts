import type { CouponDefinition, OfferedCoupon, UserCoupon } from '@/contract/v2coupon'
import { discountOn } from '../coupon/amount'
import { isListed } from '../coupon/offers'
import { hasScope, isOpenAt, rejectedGoods, scopeOf } from '../coupon/scope'
import type { Cents } from '../money'
import type { GoodsRecord } from './record'

/** Whether an item is in the scope of a coupon. False for coupons for listed shops. */
function appliesTo(coupon: CouponDefinition, goods: GoodsRecord) {
  // Unlike at the checkout, `reject_goods` also excludes goods that the coupon lists.
  if (hasScope(coupon, 'shops') || rejectedGoods(coupon).has(String(goods.id))) return false
  return scopeOf(coupon)({ ...goods, goods_id: goods.id })
}

interface Chosen {
  record: UserCoupon
  discount: Cents
}

export interface CouponPrice {
  price: Cents
  shop: Chosen | null
  platform: Chosen | null
}

/**
 * Lowest price of one piece with at most one of the user's coupons of the shop, and one of the platform. Null if none
 * can be used.
 */
export function couponPrice(held: UserCoupon[], goods: GoodsRecord, price: Cents): CouponPrice | null {
  const usable = held
    .filter(({ coupon }) => price >= coupon.discount_condition && appliesTo(coupon, goods))
    .map((record): Chosen => ({ record, discount: discountOn(record.coupon, price) }))
    .filter(({ discount }) => discount > 0 && discount <= price)
    // Of equal ones, the first is used.
    .sort((one, other) => other.discount - one.discount)
  const ofPlatform = usable.filter(({ record }) => !record.coupon.merchant_id)
  const ofShop = usable.filter(({ record }) => record.coupon.merchant_id)
  const choices = [...ofShop, null].map((shop) => {
    const rest = price - (shop?.discount ?? 0)
    const platform = ofPlatform.find(({ discount }) => discount <= rest) ?? null
    return { price: rest - (platform?.discount ?? 0), shop, platform }
  })
  const best = choices.reduce((best, one) => (one.price < best.price ? one : best))
  return best.price < price ? best : null
}

/** Coupons on offer for an item: those of the platform come first, each group sorted by threshold. */
export function couponsFor(offered: OfferedCoupon[], goods: GoodsRecord, channelKey: string) {
  return offered
    .filter((coupon) => isListed(coupon, channelKey))
    .filter((coupon) => appliesTo(coupon, goods))
    .sort(
      (a, b) =>
        Number(a.merchant_id > 0) - Number(b.merchant_id > 0) || a.discount_condition - b.discount_condition,
    )
}

/**
 * Coupons to show below the price: at most two, and at most one of them from the platform. Coupons for other hours of
 * the day are left out, because they do not change the price now.
 */
export function couponsInBrief<Coupon extends CouponDefinition>(sorted: Coupon[], now: number): Coupon[] {
  const usable = sorted.filter((coupon) => isOpenAt(coupon, now))
  const ofShop = usable.filter((coupon) => coupon.merchant_id)
  const [ofPlatform] = usable.filter((coupon) => !coupon.merchant_id)
  return ofPlatform ? [ofPlatform, ...ofShop.slice(0, 1)] : ofShop.slice(0, 2)
}
