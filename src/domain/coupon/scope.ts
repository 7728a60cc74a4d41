import { CouponScope } from '@/contract/codes'
import type { CouponDefinition } from '@/contract/v2coupon'
import { timeToDate } from '../time'

type Id = number | string

/** What a coupon looks at in a goods. */
export interface ScopedProduct {
  goods_id?: Id
  /** The shop's own category. */
  goods_cat_id?: Id
  /** The platform's category. */
  admin_goods_cat_id?: Id
  merchant_id: Id
}

/** A goods as the pages hold it, with its product under one of three names, or a shop without any. */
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
    // One coupon written badly must not cost the user all the others.
    return new Set()
  }
}

/** The scope test of one coupon, read once and then asked for many goods. */
export function scopeOf(coupon: ScopedCoupon): (product: ScopedProduct) => boolean {
  const rejected = rejectedGoods(coupon)
  const among = (list: string) => {
    const ids = new Set(splitList(list))
    return (id: Id | undefined) => id !== undefined && ids.has(String(id))
  }
  const inCategories = among(coupon.scope_limit_cates_id)
  const inGoods = among(coupon.scope_limit_goods_id)
  const inMerchants = among(coupon.scope_limit_merchant_id)
  const allowed = (product: ScopedProduct) => !rejected.has(String(product.goods_id))
  const ofShop = (product: ScopedProduct) => String(coupon.merchant_id) === String(product.merchant_id)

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
      return (product) => ofShop(product) && String(coupon.scope_limit_goods_id) === String(product.goods_id)
    case CouponScope.goods:
      return (product) => ofShop(product) && inGoods(product.goods_id)
    case CouponScope.shopCategories:
      return (product) => ofShop(product) && inCategories(product.goods_cat_id) && allowed(product)
    case CouponScope.shop:
      return (product) => ofShop(product) && allowed(product)
    default:
      scope satisfies never
      return () => false
  }
}

/** Whether the coupon applies to the goods. */
export function checkCouponCanUse(coupon: ScopedCoupon, goods: ScopedGoods): boolean {
  const product = goods.products ??
    goods.product ??
    goods.$product ?? { merchant_id: goods.merchant_id ?? '' }
  return scopeOf(coupon)(product)
}

type Scoped = Pick<CouponDefinition, 'scope_limit_type'>

/** Whether a coupon is of one of these scopes. */
export const hasScope = ({ scope_limit_type }: Scoped, ...scopes: (keyof typeof CouponScope)[]) =>
  scopes.some((scope) => CouponScope[scope] === Number(scope_limit_type))

/** Whether it names its goods one by one. */
export const listsGoods = (coupon: Scoped) => hasScope(coupon, 'goodsOfCategories', 'goods')

/** A coupon for exactly one goods: it goes by its name, and leads to that goods. */
export function isSingleGoods(coupon: Pick<CouponDefinition, 'scope_limit_type' | 'scope_limit_goods_id'>) {
  const { length } = splitList(String(coupon.scope_limit_goods_id || ''))
  return length > 0 && (hasScope(coupon, 'oneGoods') || (listsGoods(coupon) && length === 1))
}

/** Whether a coupon holds at this time of day, HH:MM:SS. A window over midnight admits no time. */
export function isInHours({ day_start_time: start = '', day_end_time: end }: CouponDefinition, time: string) {
  return !end || end === '00:00:00' || (time >= start && time <= end)
}

/** The same for a moment, in milliseconds. */
export const isOpenAt = (coupon: CouponDefinition, now: number) =>
  isInHours(coupon, timeToDate(now / 1000).slice(-8))
