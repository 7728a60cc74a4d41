import { offerOf, deliveryMethodOf } from '../../points/offers'
import { refuse } from '../../call'
import { fromStock } from './draft'
import { goodsKind } from './goods'
import type { OrderKind } from './kind'

/** A single piece that costs points, with or without money. */
export const points: OrderKind = goodsKind({
  terms(goods, sku, { request }) {
    const { id, skuId, pay, limit } = offerOf(request.award_id)
    if (skuId !== sku.id) return refuse(`“${goods.name}”不能用积分兑换`)
    return { price: pay, takes: [fromStock(sku), { from: 'pointOffer', id, units: 1 }], limit }
  },
  check(lines, { request, user, replaces }) {
    const offer = offerOf(request.award_id)
    if (lines.length > 1 || lines[0]!.nums !== 1) refuse('积分商品每次兑换一件')
    if (lines[0]!.way !== deliveryMethodOf(offer)) refuse('商品信息有变化，请返回重新兑换')
    if (user.points + (replaces?.points ?? 0) < offer.point) refuse('你的积分不足')
  },
  hasNoCoupons: true,
  hasNoRedPacket: true,
  complete: (plan, _lines, { request }) => ({ ...plan, points: offerOf(request.award_id).point }),
  ownFields: ({ points: cost = 0 }) => ({ part: { use_point: cost } }),
})
