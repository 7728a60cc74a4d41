import type { CodedParam, FirstCoupon, HeldFirstCoupon } from '@/contract/coupon'
import { sum, toCents, toShortYuan, type Cents, type Yuan } from '../money'
import { piecesOf } from '../order/pieces'
import { splitList } from './scope'

/** Coupons of the first generation describe their conditions and discounts by codes. */

type Id = number | string

interface Line {
  products: { price: Yuan; goods_id: Id; goods_cat_id?: Id }
  nums: number
  goods_cat_id?: Id
  brand_id?: Id
}

export interface ShopLines {
  children: readonly Line[]
  /** Amount in yuan that does not count towards the threshold of a coupon. */
  break?: Yuan
}

interface CouponValue {
  /** Whether `exp_price` is an amount in yuan or tenths of the price. */
  type_price: 'money' | 'discount'
  exp_price: Yuan
  /** Whether the coupon is valid now and one of the checked conditions is met. */
  isOpen: boolean
}

export type CouponWithValue<Coupon = FirstCoupon> = Coupon & CouponValue

const RESULTS: Record<string, CouponWithValue['type_price'] | undefined> = {
  ORDER_REDUCE: 'money',
  ORDER_DISCOUNT: 'discount',
  GOODS_REDUCE: 'money',
  GOODS_DISCOUNT: 'discount',
  GOODS_HALF_PRICE: 'money',
  GOODS_ONE_PRICE: 'money',
  GOODS_NUMBER_DISCOUNT: 'discount',
}

interface Basket {
  lines: readonly Line[]
  amount: Cents
  /** If null, the condition `GOODS_NUMBER` is not met. */
  pieces: number | null
}

type Param = CodedParam['param']
type Condition = (basket: Basket, param: Param) => boolean

/** Condition that one line has a listed id and enough pieces. */
const lineCondition =
  (list: 'goods_id' | 'cat_id' | 'brand_id', idOf: (line: Line) => Id | undefined): Condition =>
  ({ lines }, param) => {
    const ids = splitList(String(param[list] ?? ''))
    return lines.some((line) => ids.includes(String(idOf(line))) && line.nums >= Number(param.nums ?? 0))
  }

const CONDITIONS: Record<string, Condition | undefined> = {
  ORDER_FULL: ({ amount }, { money }) => amount >= toCents(money),
  GOODS_ALL: () => true,
  GOODS_IDS: lineCondition('goods_id', ({ products }) => products.goods_id),
  GOODS_CATS: lineCondition('cat_id', ({ goods_cat_id, products }) => goods_cat_id ?? products.goods_cat_id),
  GOODS_BRANDS: lineCondition('brand_id', ({ brand_id }) => brand_id),
  GOODS_NUMBER: ({ pieces }, { nums }) => pieces !== null && pieces >= Number(nums ?? 0),
}

export function discountOf({ result_params: [result] = [] }: Partial<Pick<FirstCoupon, 'result_params'>>) {
  if (!result) return { type_price: 'money' as const, exp_price: 0 }
  const type_price = RESULTS[result.code]
  if (!type_price) return { type_price: 'discount' as const, exp_price: 0 }
  return { type_price, exp_price: result.param[type_price] || 0 }
}

function withValue<Coupon extends HeldFirstCoupon>(
  coupon: Coupon,
  conditions: readonly CodedParam[],
  basket: Basket,
  now: number,
): CouponWithValue<Coupon> {
  const isInTime = coupon.start_time * 1000 <= now && now <= coupon.end_time * 1000
  return {
    ...coupon,
    ...discountOf(coupon),
    isOpen: isInTime && conditions.some(({ code, param }) => CONDITIONS[code]?.(basket, param)),
  }
}

/**
 * Coupons of a shop for an order. Without a `merchant_id`, all coupons are kept and treated as those of the platform.
 * `now` in ms.
 */
export function couponsForOrder<Coupon extends HeldFirstCoupon>(
  coupons: readonly Coupon[],
  shops: readonly ShopLines[],
  merchant_id: Id,
  now: number,
): CouponWithValue<Coupon>[] {
  const lines = shops.flatMap(({ children }) => children)
  const spent = sum(lines.map(({ products, nums }) => toCents(products.price) * nums))
  const basket = {
    lines,
    amount: spent - sum(shops.map((shop) => toCents(shop.break))),
    pieces: merchant_id ? piecesOf(lines) : null,
  }
  return coupons
    .filter((coupon) => !merchant_id || String(coupon.merchant_id) === String(merchant_id))
    .map((coupon) => withValue(coupon, coupon.condition_params, basket, now))
}

/** Coupons that can be used for an item if enough pieces are bought. Only their first condition is checked. */
export function couponsForGoods(
  coupons: readonly FirstCoupon[],
  { id, price, goods_cat_id }: { id: Id; price: Yuan; goods_cat_id: Id },
  now: number,
): CouponWithValue[] {
  const line = { products: { price, goods_id: id }, nums: Infinity, goods_cat_id }
  const basket = { lines: [line], amount: Infinity, pieces: Infinity }
  return coupons
    .map((coupon) => withValue(coupon, coupon.condition_params.slice(0, 1), basket, now))
    .filter(({ isOpen }) => isOpen)
}

/** Discount without its sign: "10.5" (yuan) or "8.5" (tenths of the price). */
export const discountText = ({ type_price, exp_price }: Pick<CouponWithValue, 'type_price' | 'exp_price'>) =>
  type_price === 'money' ? toShortYuan(toCents(exp_price)) : String(Number(exp_price))
