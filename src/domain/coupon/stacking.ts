import type { UserCoupon } from '@/contract/v2coupon'
import { sum, toCents, type Cents, type Yuan } from '../money'
import { discountOn } from './amount'
import { combine } from './combine'
import { hasScope, splitList, scopeOf, type ScopedProduct } from './scope'

/**
 * Finds the user's coupons that apply to the lines of a cart or an order, and their discounts.
 * A shop accepts one shop coupon, or one with the scope `oneGoods` for each item. The platform accepts one coupon for
 * all goods, or several category coupons without a common category. Shop and platform coupons are both calculated from
 * the selling prices, and their discounts add up.
 */

export interface StackLine {
  products: ScopedProduct & { price: Yuan }
  nums: number | string
  /** 1 for an add-on. Add-ons get a share of the discounts but do not count towards a threshold. */
  is_markup_sku?: number
}

export interface StackShop<Line extends StackLine = StackLine> {
  products: { merchant_id: number | string }
  children: Line[]
}

export interface UsableCoupon {
  record: UserCoupon
  discount: Cents
  /** Price of the lines in the scope of the coupon, without add-ons. */
  scoped: Cents
  covers(product: ScopedProduct): boolean
}

export interface CouponChoice {
  amount: Cents
  coupons: UsableCoupon[]
}

export interface Choices {
  /** The choice for each shop, in the order of the shops. */
  shops: CouponChoice[]
  platform: CouponChoice
}

/** The usable coupons, with the best choices. */
export interface Stack extends Choices {
  shopCoupons: UsableCoupon[]
  platformCoupons: UsableCoupon[]
}

export const noCoupons = (): CouponChoice => ({ amount: 0, coupons: [] })

export const choiceOf = (coupons: UsableCoupon[]): CouponChoice => ({
  amount: sum(coupons.map((coupon) => coupon.discount)),
  coupons,
})

export const lineAmount = (line: StackLine): Cents => toCents(line.products.price) * Number(line.nums)

/** The choice of these coupons, by the ids of their records. */
export function chooseByIds(stack: Stack, shops: StackShop[], ids: number[]): Choices {
  const chosen = (coupons: UsableCoupon[]) =>
    choiceOf(coupons.filter(({ record }) => ids.includes(record.id)))
  return {
    shops: shops.map((shop) => chosen(couponsOfShop(stack.shopCoupons, shop))),
    platform: chosen(stack.platformCoupons),
  }
}

const isPlatform = ({ record }: UsableCoupon) => Number(record.coupon.merchant_id) === 0

/**
 * Chooses coupons for each shop and for the platform. Lines for which `isBought` returns false do not count, such as
 * those that are not selected in the cart.
 */
export function stackCoupons<Line extends StackLine>(
  shops: StackShop<Line>[],
  userCoupons: UserCoupon[],
  isBought: (line: Line) => boolean = () => true,
): Stack {
  const bought = shops.map((shop) => ({ ...shop, children: shop.children.filter(isBought) }))
  const lines = bought.flatMap((shop) => shop.children)
  const usable = usableCoupons(lines, userCoupons)
  const shopCoupons = usable.filter((coupon) => !isPlatform(coupon))
  const platformCoupons = usable.filter(isPlatform)
  return { shopCoupons, platformCoupons, ...bestTogether(bought, shopCoupons, platformCoupons) }
}

/**
 * The best coupons of each shop, and the best of the platform that can be used with them. If an even better one would
 * make a product free, compares the result with that without the shop coupons for this product.
 */
function bestTogether(
  shops: StackShop[],
  shopCoupons: UsableCoupon[],
  platformCoupons: UsableCoupon[],
): Choices {
  const lines = shops.flatMap((shop) => shop.children)
  const choices = shops.map((shop) => bestForShop(shop, shopCoupons))
  const best = bestForPlatform(platformCoupons)
  const { platform } = replacePlatformCoupons(lines, choices, best, platformCoupons)
  const stack = { shops: choices, platform }
  const ofShops = choices.flatMap((shop) => shop.coupons)
  const free = findFreeProduct(lines, [...ofShops, ...best.coupons])
  const inTheWay = free ? ofShops.filter((coupon) => coupon.covers(free)) : []
  if (!inTheWay.length) return stack
  const others = shopCoupons.filter((coupon) => !inTheWay.includes(coupon))
  const other = bestTogether(shops, others, platformCoupons)
  return savingOf(other) > savingOf(stack) ? other : stack
}

const savingOf = ({ shops, platform }: Choices) => platform.amount + sum(shops.map(({ amount }) => amount))

/**
 * Coupons whose threshold is reached by the lines in their scope, not counting add-ons. These lines must also cost more
 * than the discount, which must not be 0.
 */
export function usableCoupons(lines: StackLine[], userCoupons: UserCoupon[]): UsableCoupon[] {
  const counted = lines
    .filter((line) => Number(line.is_markup_sku) !== 1)
    .map((line) => ({ product: line.products, amount: lineAmount(line) }))
  return userCoupons.flatMap((record) => {
    // The rules for combining coupons do not cover coupons for listed shops.
    if (hasScope(record.coupon, 'shops')) return []
    const covers = scopeOf(record.coupon)
    const scoped = sum(counted.map(({ product, amount }) => (covers(product) ? amount : 0)))
    const discount = discountOn(record.coupon, scoped)
    return !discount || scoped < record.coupon.discount_condition || scoped <= discount
      ? []
      : [{ record, discount, scoped, covers }]
  })
}

const largest = (coupons: UsableCoupon[]) =>
  coupons.reduce<UsableCoupon | undefined>(
    (best, coupon) => (best && best.discount >= coupon.discount ? best : coupon),
    undefined,
  )

export function couponsOfShop(coupons: UsableCoupon[], { products }: StackShop): UsableCoupon[] {
  return coupons.filter(({ record }) => String(record.coupon.merchant_id) === String(products.merchant_id))
}

/** The largest coupon of the other scopes, or the best `oneGoods` coupon of each item if their total is larger. */
function bestForShop(shop: StackShop, shopCoupons: UsableCoupon[]): CouponChoice {
  const candidates = couponsOfShop(shopCoupons, shop)
  const largestForSeveral = largest(candidates.filter(({ record }) => !hasScope(record.coupon, 'oneGoods')))
  const goods = new Set(shop.children.map((line) => String(line.products.goods_id)))
  const single = [...goods].flatMap(
    (id) =>
      largest(
        candidates.filter(
          ({ record: { coupon } }) =>
            hasScope(coupon, 'oneGoods') && String(coupon.scope_limit_goods_id) === id,
        ),
      ) ?? [],
  )
  const one = choiceOf(largestForSeveral ? [largestForSeveral] : [])
  const several = choiceOf(single)
  return several.amount > one.amount ? several : one
}

const categoriesOf = ({ record }: UsableCoupon) => splitList(record.coupon.scope_limit_cates_id)
const overlap = (some: string[], others: string[]) => some.some((id) => others.includes(id))

export const shareCategory = (one: UsableCoupon, other: UsableCoupon) =>
  overlap(categoriesOf(one), categoriesOf(other))

/** The largest coupon for all goods, or a combination of category coupons if its total discount is larger. */
export function bestForPlatform(platformCoupons: UsableCoupon[]): CouponChoice {
  const largestForAll = largest(platformCoupons.filter(({ record }) => hasScope(record.coupon, 'all')))
  const one = choiceOf(largestForAll ? [largestForAll] : [])
  const ofCategories = platformCoupons.filter(({ record }) => !hasScope(record.coupon, 'all'))
  const categories = ofCategories.map(categoriesOf)
  const mix = combine(
    ofCategories.map((coupon) => coupon.discount),
    (a, b) => overlap(categories[a]!, categories[b]!),
  )
  const several = choiceOf(mix.map((index) => ofCategories[index]!))
  return several.amount > one.amount ? several : one
}

/** Estimates the share of a product's price that is left after the coupons. The result can be negative. */
function remainingShare(product: ScopedProduct, coupons: UsableCoupon[]) {
  return coupons.reduce(
    (rest, coupon) => (coupon.covers(product) ? rest - coupon.discount / coupon.scoped : rest),
    1,
  )
}

/** Price of one piece after the coupons. Only an estimate to show: the order divides the discounts exactly. */
export function estimatePrice(line: StackLine, shop: CouponChoice, platform: CouponChoice): Cents {
  return Math.round(
    toCents(line.products.price) * remainingShare(line.products, [...shop.coupons, ...platform.coupons]),
  )
}

const ROUNDING_ERROR = 1e-9

/** The first product with a price that would be free with these coupons, according to `remainingShare`. */
const findFreeProduct = (lines: StackLine[], coupons: UsableCoupon[]) =>
  lines.find((line) => lineAmount(line) > 0 && remainingShare(line.products, coupons) <= ROUNDING_ERROR)
    ?.products

/** Replaces platform coupons as long as a product would be free with them. */
export function replacePlatformCoupons(
  lines: StackLine[],
  shops: CouponChoice[],
  platform: CouponChoice,
  platformCoupons: UsableCoupon[],
): { platform: CouponChoice; isReplaced: boolean } {
  const ofShops = shops.flatMap((shop) => shop.coupons)
  const free = findFreeProduct(lines, [...ofShops, ...platform.coupons])
  const covering = free && platform.coupons.find((coupon) => coupon.covers(free))
  if (!covering) return { platform, isReplaced: false }
  const others = platformCoupons.filter(({ record }) => record.coupon.id !== covering.record.coupon.id)
  return { ...replacePlatformCoupons(lines, shops, bestForPlatform(others), others), isReplaced: true }
}
