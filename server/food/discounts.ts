import type { FoodOrderRequest } from '../../src/contract/foodsorder'
import type { UserCoupon } from '../../src/contract/v2coupon'
import { mealCoupons, type DishShop, type MealChoice } from '../../src/domain/coupon/meal'
import { scopeOf } from '../../src/domain/coupon/scope'
import type { DiningOption } from '../../src/domain/food/diningOptions'
import { splitAmount, toYuan } from '../../src/domain/money'
import { timeToDate } from '../../src/domain/time'
import { usableCouponsOf, type Buyer } from '../buying/buyer'
import { userCoupon } from '../buying/coupons'
import { readIds } from '../buying/input'
import { lineAmount } from '../buying/orders'
import { refuse } from '../call'
import type { ChosenDish } from './choices'
import type { MealDraft } from './lines'

const UNUSABLE = '优惠券不可用，请重新选择'

/** Finds the chosen coupon. An order can use one of each restaurant and one of the platform. */
const findCoupon = (ids: unknown, own: UserCoupon[]) => {
  const wanted = readIds(ids)
  const found = own.filter(({ id }) => wanted.includes(id))
  return found.length === wanted.length && found.length <= 1 ? (found[0] ?? null) : refuse(UNUSABLE)
}

/**
 * Subtracts the chosen coupons from the lines, by the same rules as the page where they were chosen. Returns their ids.
 */
export function applyCoupons(
  drafts: MealDraft[],
  request: FoodOrderRequest,
  way: DiningOption,
  buyer: Buyer,
): number[] {
  const own = usableCouponsOf(buyer)
    .map((held) => userCoupon(held, buyer.now))
    .filter(({ coupon }) => coupon.merchant_type === 1)
  const choice: MealChoice = { 0: findCoupon(request.platform_coupon_ids, own) }
  for (const { restaurant, orderedMeal } of drafts)
    choice[restaurant.id] = findCoupon(orderedMeal.coupon_ids, own)
  const records = Object.values(choice).flatMap((one) => one ?? [])
  if (!records.length) return []

  const couponScope = ({ dish }: ChosenDish) => ({
    goods_id: dish.id,
    goods_cat_id: dish.category.id,
    admin_goods_cat_id: 0,
    merchant_id: dish.merchantId,
  })
  const shops = drafts.map(({ restaurant, chosen, lines }): DishShop => ({
    merchant_id: restaurant.id,
    selectShipMethod: way,
    children: chosen.map((one, index) => ({
      nums: one.nums,
      products: { ...couponScope(one), price: toYuan(lines[index]!.price) },
    })),
  }))
  const offers = mealCoupons(shops, records, { time: timeToDate(buyer.now).slice(-8) })
  for (const [owner, wanted] of Object.entries(choice)) {
    const option = offers.options(Number(owner), {}).options.find(({ coupon }) => coupon.id === wanted?.id)
    if (wanted && !option?.canSelect) refuse(UNUSABLE)
  }
  if (offers.validChoice(choice) !== choice) refuse(UNUSABLE)

  const all = drafts.flatMap(({ lines, chosen }) =>
    lines.map((line, index) => ({ line, chosen: chosen[index]! })),
  )
  for (const record of records) {
    const covers = scopeOf(record.coupon)
    const weights = all.map(({ line, chosen }) =>
      covers(couponScope(chosen)) ? lineAmount(line) - line.packing! : 0,
    )
    const shares = splitAmount(offers.discountOf(record), weights)
    all.forEach(({ line }, index) => (line[record.merchant_id ? 'shopOff' : 'platformOff'] += shares[index]!))
  }
  return records.map(({ id }) => id)
}
