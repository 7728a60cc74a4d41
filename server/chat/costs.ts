import { stackCoupons } from '../../src/domain/coupon/stacking'
import { couponTag, couponText } from '../../src/domain/coupon/text'
import { toShortYuan, toYuan } from '../../src/domain/money'
import {
  couponDefinition,
  couponsOnOffer,
  isUsableAtThisHour,
  scopedProduct,
  userCoupon,
} from '../buying/coupons'
import { canShipFar, PASTRY, REMOTE_SURCHARGE } from '../buying/freight'
import { REMOTE_NAMES } from '../buying/regions'
import { isTeamOnly } from '../buying/terms'
import { isGroupBuy, mainSku, shownPrice, unitPrice } from '../prices'
import { goodsOnSale } from '../shop/goodsSearch'
import type { Goods } from '../store'
import { aboutGoods, hasGoods, isSent, nameOf, type AnswerContext, type GoodsContext } from './context'

/** Answers about prices, coupons and freight, by the rules of the checkout. */

const FOR_POINTS = '用积分兑换的，价格和运费以确认订单页为准。'

const saleNames = { presale: '预售价', team: '拼团价', flashSale: '抢购价', usual: '现在' }

export function saleOf({ goods, now, priceOf }: GoodsContext): keyof typeof saleNames {
  if (goods.presale) return 'presale'
  // Live rooms of users sell without flash sales, and in teams only what cannot be bought otherwise.
  const hasOffers = priceOf === shownPrice
  if (hasOffers ? isGroupBuy(goods, now) : isTeamOnly(goods, now)) return 'team'
  return hasOffers && unitPrice(goods, mainSku(goods, now), now).kind === 'seckill' ? 'flashSale' : 'usual'
}

/** The coupons that the checkout would choose for one piece if the user had claimed all. */
function bestCoupons({ goods, userId, now, priceOf }: GoodsContext) {
  const offered = couponsOnOffer(userId, now)
    .filter((one) => one.merchant_type === 0)
    .map((one) => userCoupon({ ...one, couponId: one.id, userId }, now))
    .filter(({ coupon }) => isUsableAtThisHour(coupon, now))
  const products = { ...scopedProduct(goods), price: toYuan(priceOf(goods, now)) }
  const { shops, platform } = stackCoupons([{ products, children: [{ products, nums: 1 }] }], offered)
  return [...shops, platform].flatMap(({ coupons }) => coupons.map(({ record }) => record.coupon))
}

export function describeCoupons(context: AnswerContext) {
  const { merchant, userId, now, isForPoints } = context
  if (isForPoints) return FOR_POINTS
  if (!hasGoods(context)) {
    const own = couponsOnOffer(userId, now).filter((one) => one.merchant_id === merchant.id)
    return own.length
      ? `本店的券有${own.map((one) => couponTag(couponDefinition(one))).join('、')}，在店铺页的“活动”里领。`
      : '本店现在没有店铺券，平台的券可以在领券中心领。'
  }
  const sale = saleOf(context)
  if (sale !== 'usual') return `${saleNames[sale]}不能再用优惠券。`
  const coupons = bestCoupons(context)
  return coupons.length
    ? `可以用券：${coupons.map(couponText).join('、')}，在商品页领，下单时会自动选上。`
    : '单买这一件，没有能用的优惠券。'
}

export const describePrice = aboutGoods((context) => {
  const { goods, now, priceOf, isForPoints } = context
  if (isForPoints) return FOR_POINTS
  const { skus, presale, groupBuy } = goods
  const sale = saleOf(context)
  const amount = (cents: number) => `${toShortYuan(cents)} 元`
  const terms = [`${saleNames[sale]} ${amount(priceOf(goods, now))}`]
  if (new Set(skus.map(({ price }) => price)).size > 1) terms.push('不同规格价格不同')
  if (presale?.deposit)
    terms.push(`定金 ${amount(presale.deposit)}抵 ${amount(presale.depositCounts || presale.deposit)}`)
  if (sale === 'team' && groupBuy!.alsoAlone)
    terms.push(`单独购买 ${amount(unitPrice(goods, mainSku(goods, now), now).price)}`)
  return `${nameOf(goods)}${terms.join('，')}。${describeCoupons(context)}`
})

/** Continues a sentence about the delivery of these goods. */
export const farLimit = (goods: Goods) => (canShipFar(goods) ? '' : `，不能寄到${REMOTE_NAMES}`)

export function describeFreight(context: AnswerContext) {
  const { merchant, ordered, isForPoints, now } = context
  const { freight, freeFrom } = merchant
  if (ordered) {
    const paid = ordered.part.freight
    return paid ? `这笔订单的运费是 ${toShortYuan(paid)} 元。` : '这笔订单没有运费。'
  }
  if (isForPoints) return FOR_POINTS
  const rule = `满 ${toShortYuan(freeFrom)} 元包邮，不满的运费 ${toShortYuan(freight)} 元`
  const far = `，寄到${REMOTE_NAMES}是 ${toShortYuan(freight + REMOTE_SURCHARGE)} 元`
  if (!hasGoods(context)) {
    const hasPastry = goodsOnSale().some((one) => one.merchantId === merchant.id && !canShipFar(one))
    return `${rule}${far}${hasPastry ? `（${PASTRY}不能寄）` : ''}。抢购和拼团的商品包邮。`
  }
  const { goods } = context
  if (!isSent(goods)) return `${nameOf(goods)}不用寄，没有运费。`
  const limit = farLimit(goods)
  const sale = saleOf(context)
  if (sale === 'flashSale') return `${nameOf(goods)}抢购价包邮${limit}。`
  const isFree =
    isTeamOnly(goods, now) || goods.skus.every((sku) => unitPrice(goods, sku, now).price >= freeFrom)
  if (isFree) return `${nameOf(goods)}包邮${limit}。`
  return `${sale === 'team' ? '拼团包邮。单独购买，' : ''}${rule}${limit || far}。`
}
