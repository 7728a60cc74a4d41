import { chooseForPlatform, chooseForShop } from '../../src/domain/coupon/choice'
import {
  noCoupons,
  replacePlatformCoupons,
  usableCoupons,
  type CouponChoice,
  type StackLine,
  type UsableCoupon,
} from '../../src/domain/coupon/stacking'
import { splitAmount, sum, toYuan } from '../../src/domain/money'
import { redPacketDeduction } from '../../src/domain/redPacket'
import { refuse } from '../call'
import { usableCouponsOf, availableRedPacket, type Buyer } from './buyer'
import { isUsableAtThisHour, scopedProduct, userCoupon } from './coupons'
import { linesOf, type Draft, type DraftLine } from './kinds/draft'
import { lineAmount } from './orders'
import type { OrderLine } from './records'

const UNUSABLE_COUPON = '优惠券不可用，请重新选择'

const stackLine = ({ goods, price, nums, isAddOn }: DraftLine): StackLine => ({
  products: { ...scopedProduct(goods), price: toYuan(price) },
  nums,
  is_markup_sku: isAddOn ? 1 : 0,
})

/** Applies the chosen coupons and returns their ids. Refuses coupons that cannot be used together. */
export function applyCoupons(draft: Draft, platformCoupons: number[], buyer: Buyer): number[] {
  const lines = linesOf(draft)
  const stackLines = lines.map(stackLine)
  const records = usableCouponsOf(buyer).map((one) => userCoupon(one, buyer.now))

  /** Refuses the coupons if one of them cannot be used. */
  function combineCoupons(
    ids: number[],
    add: (choice: CouponChoice, coupon: UsableCoupon) => CouponChoice,
    merchantId: number,
  ) {
    const chosen = records.filter(({ id }) => ids.includes(id))
    const usable = usableCoupons(stackLines, chosen).filter(
      ({ record }) =>
        record.merchant_id === merchantId &&
        record.coupon.merchant_type === 0 &&
        isUsableAtThisHour(record.coupon, buyer.now),
    )
    const choice = usable.reduce(add, noCoupons())
    return choice.coupons.length === new Set(ids).size ? choice : refuse(UNUSABLE_COUPON)
  }

  const shops = draft.shops.map(({ coupons, merchantId }) =>
    combineCoupons(coupons, chooseForShop, merchantId),
  )
  const platform = combineCoupons(platformCoupons, chooseForPlatform, 0)
  if (replacePlatformCoupons(stackLines, shops, platform, platform.coupons).isReplaced)
    refuse('优惠金额异常，无法使用平台券')
  const shopCoupons = shops.flatMap((shop) => shop.coupons)
  for (const coupon of shopCoupons) applyCoupon(lines, stackLines, coupon, 'shopOff')
  for (const coupon of platform.coupons) applyCoupon(lines, stackLines, coupon, 'platformOff')
  return [...shopCoupons, ...platform.coupons].map(({ record }) => record.id)
}

function applyCoupon(
  lines: DraftLine[],
  stackLines: StackLine[],
  { covers, discount }: UsableCoupon,
  kind: 'shopOff' | 'platformOff',
) {
  const covered = lines.map((line, index) => (covers(stackLines[index]!.products) ? lineAmount(line) : 0))
  if (sum(covered) <= discount) refuse(UNUSABLE_COUPON)
  const shares = splitAmount(discount, covered)
  lines.forEach((line, index) => (line[kind] += shares[index]!))
}

/**
 * Applies as much of the red packet as `redPacketDeduction` allows, and returns the amount. At least one cent is left
 * to pay in each shop.
 */
export function applyRedPacket(
  { shops }: { shops: { lines: Omit<OrderLine, 'id'>[] }[] },
  buyer: Buyer,
): number {
  const shopAmounts = shops.map((shop) => sum(shop.lines.map(lineAmount)))
  const amount = redPacketDeduction(availableRedPacket(buyer), sum(shopAmounts), shopAmounts.length)
  const byShop = splitAmount(
    amount,
    shopAmounts.map((rest) => Math.max(0, rest - 1)),
  )
  shops.forEach(({ lines }, at) => {
    const shares = splitAmount(byShop[at]!, lines.map(lineAmount))
    lines.forEach((line, index) => (line.redPacketOff += shares[index]!))
  })
  return amount
}
