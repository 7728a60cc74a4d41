import { sum, toCents } from '../../src/domain/money'
import { timeToDate } from '../../src/domain/time'
import type { Coupon } from '../buying/records'
import { pointExpiry, type PointEntry, type PointOffer, type PointReason } from '../points/records'
import { sized, stillLife } from '../pictures/addresses'
import type { Goods, User } from '../records'
import { day, daysAgo } from '../time'

export const pointRules = [
  '一、获得积分',
  '每天签到得积分，连续签到七天依次得5、5、10、10、15、20、50积分，从第八天起每天50积分；中断后重新计算。',
  '购买商品每实付1元得1积分，售后期满后到账；运费、餐饮、酒店、券包和订阅卡不计积分。',
  '评价、分享和逛好物也有积分，以任务说明为准。',
  '',
  '二、使用积分',
  '积分可在积分中心兑换优惠券和商品，部分商品需另付少量现金。',
  '兑换商品的订单取消或退款后，积分退回账户；优惠券兑换成功后积分不予退回。',
  '',
  '三、有效期',
  '积分自到账之日起两年内有效，先到期的先使用，到期未用的自动清零。',
].join('\n')

/** `limit`: maximum number per user. `label`: text on the picture. */
type GoodsPlan = [sku: number, point: number, yuan: number, stock: number, limit?: number, label?: string]

const goodsPlans: GoodsPlan[] = [
  [100201, 680, 9.9, 60, 2, '新品'],
  [150601, 1200, 19, 40],
  [160501, 960, 5, 0],
  [110201, 2400, 29.9, 30, 1, '明前茶'],
  [150201, 5800, 39, 12, 1],
  [160101, 280, 3.9, 200],
  [252701, 580, 5, 80, 2, '到店使用'],
  [232101, 460, 5, 120],
  [140601, 880, 9.9, 66],
  [110701, 720, 12, 48, 0, '下午茶'],
  [250301, 420, 0, 90, 1],
  [130201, 990, 12, 35],
  [180301, 900, 9.9, 50, 2, '到店使用'],
  [151201, 750, 8, 26],
  [242301, 1080, 9.9, 44],
  [210101, 2200, 19, 18, 1, '人气'],
  [251601, 860, 6.9, 70],
  [212401, 3200, 29, 9, 1],
  [140201, 2600, 19.9, 15],
  [211401, 3600, 19, 8, 1, '限量'],
  [100101, 8800, 59, 5, 1, '限量'],
  [240501, 9900, 69, 3, 1],
]

type CouponPlan = [coupon: number, point: number, stock: number, subtitle: string, scene: string]

const couponPlans: CouponPlan[] = [
  [81, 300, 500, '满100元减10元 兑换后30天有效', 'coupon.rouge.sand'],
  [82, 150, 800, '满59元减5元 兑换后15天有效', 'coupon.ochre.linen'],
  [83, 700, 200, '茶壶、茶杯、盖碗满199元减25元 兑换后30天有效', 'coupon.jade.mist'],
]

/** Offers for goods and for coupons, mixed. */
export function seedPointOffers(goods: Map<number, Goods>, coupons: Map<number, Coupon>): PointOffer[] {
  const ofGoods = goodsPlans.map(([skuId, point, yuan, stock, limit = 0, label = ''], index) => {
    const found = [...goods.values()].find(({ skus }) => skus.some(({ id }) => id === skuId))!
    const sku = found.skus.find(({ id }) => id === skuId)!
    const { name, brief: subtitle } = found
    const image = sized(sku.image, 600, 600)
    return { id: 101 + index, skuId, name, subtitle, image, label, point, pay: toCents(yuan), stock, limit }
  })
  const ofCoupons = couponPlans.map(([couponId, point, stock, subtitle, scene], index) => ({
    id: 11 + index,
    couponId,
    name: coupons.get(couponId)!.coupon_name,
    subtitle,
    image: stillLife(`${scene}.600x600`),
    label: '优惠券',
    point,
    pay: 0,
    stock,
    limit: 3,
  }))
  return [
    ...ofGoods.slice(0, 2),
    ...ofCoupons.slice(0, 1),
    ...ofGoods.slice(2, 8),
    ...ofCoupons.slice(1),
    ...ofGoods.slice(8),
  ]
}

/** Sign-ins of the first user. */
const SIGN_IN_ENTRIES: [days: number, points: number][] = [
  ...[5, 5, 10, 10].map((points, at): [number, number] => [4 - at, points]),
  ...[5, 5, 10, 10, 15, 20, 50].map((points, at): [number, number] => [12 - at, points]),
  ...[5, 5, 10].map((points, at): [number, number] => [20 - at, points]),
]

const OTHER_ENTRIES: [days: number, points: number, reason: PointReason, remark: string][] = [
  [3, 20, 'comment', '评价商品 晒图奖励'],
  [5, 10, 'share', '分享给好友'],
  [7, 5, 'browse', '逛逛好物'],
  [23, 10, 'comment', '评价商品'],
  [34, 368, 'order', '购物奖励'],
  [61, 256, 'order', '购物奖励'],
]

/** Points of the first user that are almost two years old, and will expire soon. */
const OLDEST = { days: 718, points: 120 }

export const seedSignIns = (now: number) => new Map([[1, { day: timeToDate(day(now, -1), true), days: 4 }]])

/** Entries that add up to the points of each user. */
export function seedPointEntries(now: number, users: User[]): PointEntry[] {
  const entry = (userId: number, at: number, amount: number, reason: PointReason, remark: string) => ({
    userId,
    at,
    amount,
    reason,
    remark,
    ...(amount > 0 && { lasting: { until: pointExpiry(at), left: amount } }),
  })
  const first = [
    entry(1, day(now, -OLDEST.days), OLDEST.points, 'welcome', '新人礼'),
    ...SIGN_IN_ENTRIES.map(([days, points]) => entry(1, day(now, -days, 9), points, 'sign', '每日签到')),
    ...OTHER_ENTRIES.map(([days, points, reason, remark]) =>
      entry(1, day(now, -days, 15), points, reason, remark),
    ),
  ]
  return users
    .filter(({ points }) => points)
    .flatMap(({ id, points }) => {
      const known = id === 1 ? first : []
      const rest = points - sum(known.map(({ amount }) => amount))
      return [...known, entry(id, daysAgo(now, 120), rest, 'order', '购物奖励')]
    })
}
