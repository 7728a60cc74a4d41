import type { PointGoods, PointRow } from '../../src/contract/v2point'
import { NoticeGroup, OrderType } from '../../src/contract/codes'
import { Delivery } from '../../src/contract/delivery'
import { sum, toYuan } from '../../src/domain/money'
import { boughtPieces } from '../buying/buyer'
import { addHeldCoupon } from '../buying/coupons'
import { refuse } from '../call'
import { notify } from '../people/notify'
import { goodsRecord } from '../shop/goodsRecords'
import { store, type User } from '../store'
import { movePoints } from './points'
import type { PointOffer } from './records'

const PARCEL = 0
const COUPON = 1
const COLLECTED = 2

const goodsOf = ({ skuId }: PointOffer) => store.goods.get(store.skus.get(skuId ?? 0)?.goodsId ?? 0)

/** Goods that can be sent or collected are sent. */
export const deliveryMethodOf = (offer: PointOffer) =>
  goodsOf(offer)?.shipMethod === Delivery.store ? Delivery.store : Delivery.parcel

function typeOf(offer: PointOffer) {
  if (offer.couponId) return COUPON
  return deliveryMethodOf(offer) === Delivery.store ? COLLECTED : PARCEL
}

/** At most the shop's own stock, from which the goods are also sold for money. */
const stockOf = ({ skuId, stock }: PointOffer) =>
  skuId ? Math.max(0, Math.min(stock, store.skus.get(skuId)!.stock)) : stock

export const offerOf = (id: unknown) => store.pointOffers.get(Number(id)) ?? refuse('该商品已下架')

const RANGES: [name: string, from: number, below: number][] = [
  ['500以下', 0, 500],
  ['500-2000', 500, 2000],
  ['2000-5000', 2000, 5000],
  ['5000以上', 5000, Infinity],
]

export const ranges = RANGES.map(([name], index) => ({ range: index + 1, name }))

export function offersIn(range: unknown) {
  const [, from, below] = RANGES[Number(range) - 1] ?? ['', 0, Infinity]
  return [...store.pointOffers.values()].filter(({ point }) => point >= from && point < below)
}

export const pointRow = (offer: PointOffer): PointRow => ({
  id: offer.id,
  goods_name: offer.name,
  goods_image_url: offer.image,
  tags: offer.label,
  point: offer.point,
  pay: toYuan(offer.pay),
  type: typeOf(offer),
  stock: stockOf(offer),
})

function countExchanges(offer: PointOffer, user: User, now: number) {
  if (offer.skuId) {
    const ordered = boughtPieces({ user, now }, OrderType.points, ({ skuId }) => skuId === offer.skuId)
    // Users who still have to pay must not read that the exchange is done.
    return sum(ordered.map(({ order, nums }) => (order.paidAt ? nums : 0)))
  }
  return store.pointExchanges.filter(({ userId, offerId }) => userId === user.id && offerId === offer.id)
    .length
}

const GOODS_NOTES = [
  '1. 兑换使用积分加现金支付，订单取消或退款后，积分与现金一并退回。',
  '2. 兑换商品不与优惠券、红包同享，运费以确认订单页为准。',
  '3. 商品享有与日常购买相同的售后服务。',
].join('\n')
const COUPON_NOTES = [
  '1. 兑换后优惠券立即到账，可在“我的-优惠券”中查看。',
  '2. 优惠券自兑换之日起计算有效期，过期作废。',
  '3. 优惠券兑换成功后，积分不予退回。',
].join('\n')

export function pointGoods(offer: PointOffer, user: User | null, now: number): PointGoods {
  const goods = goodsOf(offer)
  const sku = store.skus.get(offer.skuId ?? 0)
  const pictures = goods?.album.length ? [offer.image, ...goods.album.slice(1)] : [offer.image]
  const stock = stockOf(offer)
  const { tags: _, ...row } = pointRow(offer)
  return {
    ...row,
    sub_title: offer.subtitle,
    imgs_url: pictures,
    imgs: pictures,
    stock_desc: stock ? `仅剩${stock}件` : '已兑完',
    id_limit: offer.limit,
    exchange_count: user ? countExchanges(offer, user, now) : 0,
    remark: offer.couponId ? COUPON_NOTES : GOODS_NOTES,
    user_info: { point: user?.points ?? 0 },
    goods_info: { data: goods && sku ? goodsRecord(goods, sku, false, now) : null },
  }
}

export function exchangeCoupon(offer: PointOffer, user: User, now: number) {
  const { id, couponId, point, stock, limit, name } = offer
  if (!couponId) return refuse('请在确认订单页兑换该商品')
  if (limit && countExchanges(offer, user, now) >= limit) refuse('兑换次数已达上限')
  if (stock < 1) refuse('库存不足')
  if (user.points < point) refuse('你的积分不足')
  const held = addHeldCoupon(user.id, store.coupons.get(couponId)!, now)
  offer.stock--
  movePoints(user, -point, 'exchange', `兑换“${name}”`, now)
  notify(user.id, {
    group: NoticeGroup.points,
    code: 'point',
    title: '积分兑换',
    content: `用 ${point} 积分兑换了“${name}”`,
    at: now,
    jump: '/pages-live/integral/exchange_log',
  })
  store.pointExchanges.push({
    id: ++store.lastId,
    userId: user.id,
    offerId: id,
    at: now,
    point,
    heldCouponId: held.id,
  })
}
