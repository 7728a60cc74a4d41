import { CouponScope } from '@/contract/codes'
import type { CouponDefinition } from '@/contract/v2coupon'
import { timeToDate } from '../time'

type Id = number | string

export interface ScopedProduct {
  goods_id?: Id
  /** Category of the shop. */
  goods_cat_id?: Id
  /** Category of the platform. */
  admin_goods_cat_id?: Id
  merchant_id: Id
}

/** An item with its product in one of three fields, or a shop without a product. */
interface ScopedGoods {
  products?: ScopedProduct
  product?: ScopedProduct
  $product?: ScopedProduct
  merchant_id?: Id
}

export type ScopedCoupon = Pick<
  CouponDefinition,
  | 'merchant_id'
  | 'scope_limit_type'
  | 'scope_limit_cates_id'
  | 'scope_limit_goods_id'
  | 'scope_limit_merchant_id'
  | 'reject_goods'
>

export const splitList = (list: string | undefined): string[] => (list ? list.split(',') : [])

export function rejectedGoods(coupon: ScopedCoupon): Set<string> {
  if (!coupon.reject_goods) return new Set()
  try {
    return new Set(Object.keys(Object(JSON.parse(coupon.reject_goods))))
  } catch {
    // One malformed coupon must not make the others unusable.
    return new Set()
  }
}

/** Returns a function that checks whether the coupon applies to a product. Parses the coupon only once. */
export function scopeOf(coupon: ScopedCoupon): (product: ScopedProduct) => boolean {
  const rejected = rejectedGoods(coupon)
  const isListedIn = (list: string) => {
    const ids = new Set(splitList(list))
    return (id: Id | undefined) => id !== undefined && ids.has(String(id))
  }
  const inCategories = isListedIn(coupon.scope_limit_cates_id)
  const inGoods = isListedIn(coupon.scope_limit_goods_id)
  const inMerchants = isListedIn(coupon.scope_limit_merchant_id)
  const allowed = (product: ScopedProduct) => !rejected.has(String(product.goods_id))
  const isOfShop = (product: ScopedProduct) => String(coupon.merchant_id) === String(product.merchant_id)

  const scope = Number(coupon.scope_limit_type) as CouponScope
  switch (scope) {
    case CouponScope.all:
      return allowed
    case CouponScope.categories:
      return (product) => inCategories(product.admin_goods_cat_id) && allowed(product)
    case CouponScope.goodsOfCategories:
      return (product) => inCategories(product.admin_goods_cat_id) && inGoods(product.goods_id)
    case CouponScope.shops:
      return (product) => inMerchants(product.merchant_id) && allowed(product)
    case CouponScope.oneGoods:
      return (product) =>
        isOfShop(product) && String(coupon.scope_limit_goods_id) === String(product.goods_id)
    case CouponScope.goods:
      return (product) => isOfShop(product) && inGoods(product.goods_id)
    case CouponScope.shopCategories:
      return (product) => isOfShop(product) && inCategories(product.goods_cat_id) && allowed(product)
    case CouponScope.shop:
      return (product) => isOfShop(product) && allowed(product)
    default:
      scope satisfies never
      return () => false
  }
}

export function checkCouponCanUse(coupon: ScopedCoupon, goods: ScopedGoods): boolean {
  const product = goods.products ??
    goods.product ??
    goods.$product ?? { merchant_id: goods.merchant_id ?? '' }
  return scopeOf(coupon)(product)
}

type Scoped = Pick<CouponDefinition, 'scope_limit_type'>

export const hasScope = ({ scope_limit_type }: Scoped, ...scopes: (keyof typeof CouponScope)[]) =>
  scopes.some((scope) => CouponScope[scope] === Number(scope_limit_type))

export const listsGoods = (coupon: Scoped) => hasScope(coupon, 'goodsOfCategories', 'goods')

/** Whether the coupon is for exactly one item. */
export function isSingleGoods(coupon: Pick<CouponDefinition, 'scope_limit_type' | 'scope_limit_goods_id'>) {
  const { length } = splitList(String(coupon.scope_limit_goods_id || ''))
  return length > 0 && (hasScope(coupon, 'oneGoods') || (listsGoods(coupon) && length === 1))
}

/**
 * Whether a coupon is valid at this time of day, HH:MM:SS. Hours that pass midnight are not supported: such a coupon is
 * never valid.
 */
export function isInHours({ day_start_time: start = '', day_end_time: end }: CouponDefinition, time: string) {
  return !end || end === '00:00:00' || (time >= start && time <= end)
}

export const isOpenAt = (coupon: CouponDefinition, now: number) =>
  isInHours(coupon, timeToDate(now / 1000).slice(-8))
