import { OrderStatus } from '../../../src/contract/codes'
import { Delivery } from '../../../src/contract/delivery'
import { refuse } from '../../call'
import { store } from '../../store'
import { boughtPieces, checkUserLimit } from '../buyer'
import { givePack, isOnSale } from '../coupons'
import { changeStatus, paymentDeadline } from '../orders'
import { NEW_LINE, type Order, type OrderLine } from '../records'
import type { OrderKind } from './kind'

const packOf = ({ parts }: Order) => store.packs.get(parts[0]!.lines[0]!.goodsId)

const hasUsedCoupon = ({ id }: { id: string }) =>
  store.heldCoupons.some(({ packOrderId, orderId }) => packOrderId === id && orderId)

/**
 * Coupons that are sold together. The user has them as soon as they are paid, and can get a refund while none is used.
 */
export const couponPack: OrderKind = {
  plan({ request, type, now, ...buyer }) {
    const pack = store.packs.get(Number(request.pay_coupons_id)) ?? refuse('券包不存在')
    const { id, productId, price } = pack
    if (!isOnSale(pack, now)) refuse('该券包已停止销售')
    const isPack = ({ skuId }: OrderLine) => skuId === productId
    const bought = boughtPieces({ ...buyer, now }, type, isPack)
    checkUserLimit(1, 1, '您已下单过该券包（每人限购1份），可在我的订单中查看', bought)
    const line = {
      skuId: productId,
      goodsId: id,
      name: pack.name,
      image: pack.image,
      spec: `${pack.couponIds.length}张优惠券`,
      price,
      nums: 1,
      takes: [],
      ...NEW_LINE,
    }
    return {
      type,
      parts: [{ merchantId: pack.merchantId, way: Delivery.account, lines: [line], freight: 0, memo: '' }],
      address: null,
      couponIds: [],
      redPacket: 0,
      dues: [{ amount: price, from: 0, until: paymentDeadline(now), paidAt: 0 }],
    }
  },
  afterPayment(order, now) {
    const pack = packOf(order)
    if (pack) givePack(pack, order, now)
    for (const part of order.parts) changeStatus(part, OrderStatus.done, now)
  },
  describeOrder: ({ parts }) => ({
    details: { pay_coupons: { pay_coupons_id: parts[0]!.lines[0]!.goodsId } },
  }),
  claimablePieces: (part, line) =>
    part.status === OrderStatus.done && !hasUsedCoupon(part) ? line.nums - line.claimed : 0,
}
