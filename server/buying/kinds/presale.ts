import { toYuan } from '../../../src/domain/money'
import { refuse } from '../../call'
import { paymentDeadline } from '../orders'
import { goodsKind } from './goods'

/** Goods that are sold before they are made. They are paid at once, or with a deposit and a later balance. */
export const presale = goodsKind({
  terms({ presale: offer, id, name }, sku, { now }) {
    if (!offer) return refuse('预售商品请单独购买')
    if (now < offer.from || now >= offer.until) refuse(`“${name}”不在预售时间内`)
    return { price: sku.price, takes: [{ from: 'presale', id, units: 1 }], limit: offer.quota }
  },
  check(lines) {
    if (lines.length > 1) refuse('预售商品请单独购买')
  },
  hasNoCoupons: true,
  hasNoRedPacket: true,
  complete(plan, lines, { now }) {
    const { goods, nums } = lines[0]!
    const { from, until, balanceFrom, balanceUntil, shipsBy, ...offer } = goods.presale!
    const deposit = offer.deposit * nums
    const counts = (offer.depositCounts || offer.deposit) * nums
    const due = { ...plan.dues[0]!, until: paymentDeadline(now, until) }
    const balance = { amount: due.amount - counts, from: balanceFrom, until: balanceUntil, paidAt: 0 }
    return {
      ...plan,
      dues: deposit ? [{ ...due, amount: deposit }, balance] : [due],
      presale: { deposit, counts, from, until, balanceFrom, balanceUntil, shipsBy },
    }
  },
  readyAt: (order) => order.presale!.shipsBy,
  ownFields({ id, presale: terms, dues }) {
    const { deposit, counts, from, until, balanceFrom, balanceUntil, shipsBy } = terms!
    const listed = {
      model: deposit ? 1 : 0,
      status: dues[0]!.paidAt ? 1 : 0,
      type: counts !== deposit ? 1 : 0,
      pre_money: toYuan(deposit),
      expend: toYuan(counts),
      pay_start_at: deposit ? balanceFrom : from,
      pay_end_at: deposit ? balanceUntil : until,
    }
    const presale = {
      ...listed,
      order_id: id,
      pre_start_at: from,
      pre_end_at: dues[0]!.until,
      last_delivery_at: shipsBy,
    }
    return { listed: { presale: listed }, details: { presale } }
  },
})
