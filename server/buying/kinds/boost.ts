import { BoostStatus } from '../../../src/contract/helpingactivities'
import { refuse } from '../../call'
import { findOpenBoost, statusOf, unpaidOrderOf } from '../boosts'
import { store, type Goods } from '../../store'
import { fromStock } from './draft'
import { goodsKind } from './goods'
import type { OrderInput, OrderKind } from './kind'

/** Refuses if there is no complete boost, or if it has been used for another order. */
function findCompleteBoost(goods: Goods, { user, now, replaces }: OrderInput) {
  const boost =
    findOpenBoost(user, goods.id, now) ??
    store.boosts.findLast((one) => one.userId === user.id && one.goodsId === goods.id)
  const status = boost && statusOf(boost, now)
  if (boost && status === BoostStatus.bought)
    refuse('您已用助力价购买过该商品，请在我的订单中查看', null, { placed_order_id: boost.orderId })
  if (!boost || status !== BoostStatus.complete) return refuse('好友助力还未完成，暂不能以助力价购买')
  const order = unpaidOrderOf(boost)
  if (order && order !== replaces)
    refuse('您已提交过助力订单，请前往支付', null, { placed_order_id: order.id })
  return boost
}

const kind = goodsKind({
  terms: (goods, sku, input) => ({
    price: findCompleteBoost(goods, input).price,
    takes: [fromStock(sku)],
    limit: 0,
  }),
  check(lines) {
    if (lines.length > 1 || lines[0]!.nums !== 1) refuse('助力商品限购一件')
  },
  hasNoCoupons: true,
  complete: (plan, lines, input) => ({ ...plan, boostId: findCompleteBoost(lines[0]!.goods, input).id }),
})

/** A single piece at a reduced price, after enough friends have helped. */
export const boost: OrderKind = {
  ...kind,
  afterPayment(order, now) {
    const own = store.boosts.find(({ id }) => id === order.boostId)
    if (own) own.orderId = order.id
    kind.afterPayment(order, now)
  },
}
