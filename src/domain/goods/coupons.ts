import type { CouponDefinition, OfferedCoupon, UserCoupon } from '@/contract/v2coupon'
import { discountOn } from '../coupon/amount'
import { isListed } from '../coupon/offers'
import { hasScope, isOpenAt, rejectedGoods, scopeOf } from '../coupon/scope'
import type { Cents } from '../money'
import type { GoodsRecord } from './record'

/**
 * Coupons as the page of one goods shows them: for a single piece. What an order of several goods takes is for
 * order confirmation to find out.
 */
function fits(coupon: CouponDefinition, goods: GoodsRecord) {
  // Here an exclusion counts also against a coupon that lists the goods.
  if (hasScope(coupon, 'shops') || rejectedGoods(coupon).has(String(goods.id))) return false
  return scopeOf(coupon)({ ...goods, goods_id: goods.id })
}

interface Chosen {
  record: UserCoupon
  discount: Cents
}

/** The largest discount up to a limit; among equals the first. */
function best(coupons: Chosen[], most: Cents) {
  return coupons
    .filter(({ discount }) => discount <= most)
    .reduce<Chosen | null>((held, one) => (held && held.discount >= one.discount ? held : one), null)
}

export interface CouponPrice {
  price: Cents
  shop: Chosen | null
  platform: Chosen | null
}

/** What one piece costs with the shopper's coupons: the best one of the shop, and beside it one of the platform. */
export function couponPrice(held: UserCoupon[], goods: GoodsRecord, price: Cents): CouponPrice | null {
  const usable = held
    .filter(({ coupon }) => price >= coupon.discount_condition && fits(coupon, goods))
    .map((record) => ({ record, discount: discountOn(record.coupon, price) }))
  const shop = best(
    usable.filter(({ record }) => record.coupon.merchant_id),
    price,
  )
  const rest = price - (shop?.discount ?? 0)
  const platform = best(
    usable.filter(({ record }) => !record.coupon.merchant_id),
    rest,
  )
  if (!shop && !platform) return null
  return { price: rest - (platform?.discount ?? 0), shop, platform }
}

/** The coupons on offer that fit the goods: the platform's first, each kind from the lowest threshold up. */
export function couponsFor(offered: OfferedCoupon[], goods: GoodsRecord, channelKey: string) {
  return offered
    .filter((coupon) => isListed(coupon, channelKey))
    .filter((coupon) => fits(coupon, goods))
    .sort(
      (a, b) =>
        Number(a.merchant_id > 0) - Number(b.merchant_id > 0) || a.discount_condition - b.discount_condition,
    )
}

/**
 * Those told beside the price at a moment: one of the platform and one of the shop, or two of the shop. What holds
 * at other hours only can be claimed all the same, but says nothing of the price.
 */
export function couponsInBrief<Coupon extends CouponDefinition>(sorted: Coupon[], now: number): Coupon[] {
  const usable = sorted.filter((coupon) => isOpenAt(coupon, now))
  const ofShop = usable.filter((coupon) => coupon.merchant_id)
  const [ofPlatform] = usable.filter((coupon) => !coupon.merchant_id)
  return ofPlatform ? [ofPlatform, ...ofShop.slice(0, 1)] : ofShop.slice(0, 2)
}
