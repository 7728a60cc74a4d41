import type { OfferedCoupon, UserCoupon } from '@/contract/v2coupon'
import { checkCouponCanUse, isFor } from '../coupon/scope'
import type { CartLine, CartShop } from './cart'

const fromLowest = <Coupon extends { discount_condition: number }>(coupons: Coupon[]) =>
  coupons.toSorted((one, other) => one.discount_condition - other.discount_condition)

/** The one or two offers named under a line: one of the platform and one of the shop, the easiest to reach. */
export function revealShopCoupons(line: CartLine, offers: OfferedCoupon[]): OfferedCoupon[] {
  if (line.lock === 'activity') return []
  const fitting = fromLowest(offers.filter((coupon) => checkCouponCanUse(coupon, line)))
  const ofPlatform = fitting.filter((coupon) => !coupon.merchant_id).slice(0, 1)
  const ofShop = fitting.filter((coupon) => coupon.merchant_id)
  return [...ofPlatform, ...ofShop].slice(0, 2)
}

/** The coupon of the platform's categories that the shop's goods could be topped up for. */
export function topUpCoupon(shop: CartShop, held: UserCoupon[]) {
  return fromLowest(held.map(({ coupon }) => coupon)).find(
    (coupon) =>
      isFor(coupon, 'categories', 'goodsOfCategories') &&
      shop.children.some((line) => checkCouponCanUse(coupon, line)),
  )
}
