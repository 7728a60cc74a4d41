import type { OfferedCoupon, UserCoupon } from '@/contract/v2coupon'
import { hasScope, isOpenAt, scopeOf } from '../coupon/scope'
import { isAddOn, type CartLine, type CartShop } from './cart'

const sortByThreshold = <Coupon extends { discount_condition: number }>(coupons: Coupon[]) =>
  coupons.toSorted((one, other) => one.discount_condition - other.discount_condition)

/**
 * Returns a function that finds at most two coupons to show under a cart line: the one of the platform with the lowest
 * threshold, then those of the shop with the lowest thresholds. The result is cached for each item.
 */
export function revealShopCoupons(offers: OfferedCoupon[], now: number): (line: CartLine) => OfferedCoupon[] {
  const usable = offers.filter((coupon) => isOpenAt(coupon, now))
  const scopes = sortByThreshold(usable).map((coupon) => ({ coupon, covers: scopeOf(coupon) }))
  const cache = new Map<CartLine['products']['goods_id'], OfferedCoupon[]>()

  function findCoupons({ products }: CartLine) {
    const fitting = scopes.filter(({ covers }) => covers(products)).map(({ coupon }) => coupon)
    const ofPlatform = fitting.filter((coupon) => !coupon.merchant_id).slice(0, 1)
    const ofShop = fitting.filter((coupon) => coupon.merchant_id)
    return [...ofPlatform, ...ofShop].slice(0, 2)
  }

  return (line) => {
    if (line.lock === 'activity' || isAddOn(line)) return []
    const { goods_id } = line.products
    if (!cache.has(goods_id)) cache.set(goods_id, findCoupons(line))
    return cache.get(goods_id)!
  }
}

/**
 * The coupon with the lowest threshold among the user's coupons for platform categories that apply to a line of the
 * shop. The cart can suggest more goods for it.
 */
export function topUpCoupon(shop: CartShop, held: UserCoupon[]) {
  return sortByThreshold(held.map(({ coupon }) => coupon)).find((coupon) => {
    const covers = scopeOf(coupon)
    return (
      hasScope(coupon, 'categories', 'goodsOfCategories') &&
      shop.children.some(({ products }) => covers(products))
    )
  })
}
