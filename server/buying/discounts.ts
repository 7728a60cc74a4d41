import { chooseForPlatform, chooseForShop } from '../../src/domain/coupon/choice'
import {
  noCoupons,
  settlePlatform,
  usableCoupons,
  type CouponChoice,
  type StackLine,
  type UsableCoupon,
} from '../../src/domain/coupon/stacking'
import { split, sum, toYuan } from '../../src/domain/money'
import { redPacketDeduction } from '../../src/domain/redPacket'
import { refuse } from '../call'
import { couponsOf, redPacketOf, type Buyer } from './buyer'
import { isInWindow, scopedProduct, userCoupon } from './coupons'
import { linesOf, type Draft, type DraftLine } from './kinds/draft'
import { lineAmount } from './orders'
import type { OrderLine } from './records'

const UNUSABLE = '优惠券不可用，请重新选择'

const stackLine = ({ goods, price, nums, isAddOn }: DraftLine): StackLine => ({
  products: { ...scopedProduct(goods), price: toYuan(price) },
  nums,
  is_markup_sku: isAddOn ? 1 : 0,
})

/** Applies the chosen coupons and returns their ids. Refuses coupons that cannot be used together. */
export function takeCouponsOff(draft: Draft, platformCoupons: number[], buyer: Buyer): number[] {
  const lines = linesOf(draft)
  const stackLines = lines.map(stackLine)
  const records = couponsOf(buyer).map((one) => userCoupon(one, buyer.now))

  /** Combines the coupons with these ids. Refuses them if one cannot be used. */
  function choose(
    ids: number[],
    add: (choice: CouponChoice, coupon: UsableCoupon) => CouponChoice,
    merchantId: number,
  ) {
    const chosen = records.filter(({ id }) => ids.includes(id))
    const usable = usableCoupons(stackLines, chosen).filter(
      ({ record }) =>
        record.merchant_id === merchantId &&
        record.coupon.merchant_type === 0 &&
        isInWindow(record.coupon, buyer.now),
    )
    const choice = usable.reduce(add, noCoupons())
    return choice.coupons.length === new Set(ids).size ? choice : refuse(UNUSABLE)
  }

  const shops = draft.shops.map(({ coupons, merchantId }) => choose(coupons, chooseForShop, merchantId))
  const platform = choose(platformCoupons, chooseForPlatform, 0)
  if (settlePlatform(stackLines, shops, platform, platform.coupons).dropped)
    refuse('优惠金额异常，无法使用平台券')
  const ofShops = shops.flatMap((shop) => shop.coupons)
  for (const coupon of ofShops) takeOff(lines, stackLines, coupon, 'shopOff')
  for (const coupon of platform.coupons) takeOff(lines, stackLines, coupon, 'platformOff')
  return [...ofShops, ...platform.coupons].map(({ record }) => record.id)
}

function takeOff(
  lines: DraftLine[],
  stackLines: StackLine[],
  { covers, discount }: UsableCoupon,
  kind: 'shopOff' | 'platformOff',
) {
  const covered = lines.map((line, at) => (covers(stackLines[at]!.products) ? lineAmount(line) : 0))
  if (sum(covered) <= discount) refuse(UNUSABLE)
  const shares = split(discount, covered)
  lines.forEach((line, at) => (line[kind] += shares[at]!))
}

/**
 * Applies as much of the red packet as possible and returns the amount. At least one cent is left to pay in each shop.
 */
export function takeRedPacketOff(
  { shops }: { shops: { lines: Omit<OrderLine, 'id'>[] }[] },
  buyer: Buyer,
): number {
  const rests = shops.map((shop) => sum(shop.lines.map(lineAmount)))
  const amount = redPacketDeduction(redPacketOf(buyer), sum(rests), rests.length)
  const byShop = split(
    amount,
    rests.map((rest) => Math.max(0, rest - 1)),
  )
  shops.forEach(({ lines }, at) => {
    const shares = split(byShop[at]!, lines.map(lineAmount))
    lines.forEach((line, index) => (line.redPacketOff += shares[index]!))
  })
  return amount
}
