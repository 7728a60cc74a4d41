import { hasScope } from './scope'
import {
  bestForPlatform,
  choiceOf,
  couponsOfShop,
  replacePlatformCoupons,
  shareCategory,
  type Choices,
  type CouponChoice,
  type StackLine,
  type StackShop,
  type UsableCoupon,
} from './stacking'

/** The user's own choice of coupons. */

const isChosen = ({ coupons }: CouponChoice, { record }: UsableCoupon) =>
  coupons.some((one) => one.record.id === record.id)

export function chooseForShop(choice: CouponChoice, tapped: UsableCoupon): CouponChoice {
  if (isChosen(choice, tapped)) return removeCoupon(choice, tapped)
  const goodsOf = ({ record }: UsableCoupon) =>
    hasScope(record.coupon, 'oneGoods') ? String(record.coupon.scope_limit_goods_id) : ''
  const goods = goodsOf(tapped)
  // Only coupons with the scope `oneGoods` can be combined, one for each item.
  if (!goods || !choice.coupons.every(goodsOf)) return choiceOf([tapped])
  const at = choice.coupons.findIndex((coupon) => goodsOf(coupon) === goods)
  return choiceOf(at < 0 ? [...choice.coupons, tapped] : choice.coupons.with(at, tapped))
}

export function chooseForPlatform(choice: CouponChoice, tapped: UsableCoupon): CouponChoice {
  if (isChosen(choice, tapped)) return removeCoupon(choice, tapped)
  const isForAll = ({ record }: UsableCoupon) => hasScope(record.coupon, 'all')
  if (isForAll(tapped)) return choiceOf([tapped])
  const staying = choice.coupons.filter((coupon) => !isForAll(coupon) && !shareCategory(coupon, tapped))
  return choiceOf([...staying, tapped])
}

function removeCoupon(choice: CouponChoice, tapped: UsableCoupon) {
  return choiceOf(choice.coupons.filter(({ record }) => record.id !== tapped.record.id))
}

export function isSameChoice(one: CouponChoice, other: CouponChoice) {
  return one.coupons.length === other.coupons.length && one.coupons.every((coupon) => isChosen(other, coupon))
}

/**
 * The platform coupons after the user has changed the coupons of a shop. Recommended ones are chosen again, because the
 * new shop coupons may allow better ones.
 */
export function platformBeside(
  shops: CouponChoice[],
  before: Choices,
  lines: StackLine[],
  platformCoupons: UsableCoupon[],
): CouponChoice {
  const settle = (ofShops: CouponChoice[], platform: CouponChoice) =>
    replacePlatformCoupons(lines, ofShops, platform, platformCoupons).platform
  const best = bestForPlatform(platformCoupons)
  const isRecommended = isSameChoice(before.platform, settle(before.shops, best))
  return settle(shops, isRecommended ? best : before.platform)
}

/** Sorts coupons for a sheet: the chosen ones, then the others with the largest discount first. */
export function sortForSheet(coupons: UsableCoupon[], choice: CouponChoice): UsableCoupon[] {
  const others = coupons.filter((coupon) => !isChosen(choice, coupon))
  return [...choice.coupons, ...others.sort((a, b) => b.discount - a.discount)]
}

export function sortShopCoupons(coupons: UsableCoupon[], shop: StackShop, choice: CouponChoice) {
  return sortForSheet(couponsOfShop(coupons, shop), choice)
}
