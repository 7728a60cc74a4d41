import { OrderStatus } from '../../../src/contract/codes'
import { timeToDate } from '../../../src/domain/time'
import { refuse } from '../../call'
import { closePart } from '../orders'
import { goodsKind } from './goods'
import { normalTerms } from './normal'

const GIFT_WAITS = 3 * 86400

/** Paid by one and sent to another, who tells the address. Who does not claim it in time lets the money go back. */
export const gift = goodsKind({
  terms(goods, sku, asked) {
    if (!goods.canGift) refuse(`“${goods.name}”不支持送礼`)
    return normalTerms(goods, sku, asked)
  },
  isAddressLater: true,
  readyAt: ({ address }) => (address ? 0 : Infinity),
  advance(order, now) {
    if (order.address || now < order.paidAt + GIFT_WAITS) return
    for (const part of order.parts) if (part.status === OrderStatus.toShip) closePart(order, part, now)
  },
  tell: ({ paidAt }) => ({ listed: { expired_time: paidAt ? timeToDate(paidAt + GIFT_WAITS) : '' } }),
})
