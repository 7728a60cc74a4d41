import { OrderStatus } from '../../../src/contract/codes'
import { Delivery } from '../../../src/contract/delivery'
import { timeToDate } from '../../../src/domain/time'
import { refuse } from '../../call'
import { store, type User } from '../../store'
import { canReach } from '../freight'
import { PACKED_WITHIN } from '../logistics'
import { openCase } from '../orders'
import type { Address, Order } from '../records'
import { postalAddress } from './draft'
import { goodsKind } from './goods'
import { normalTerms } from './normal'

const GIFT_WAITS = 3 * 86400

export const giftUntil = ({ paidAt }: Order) => paidAt + GIFT_WAITS

/** Whether it waits for somebody to take it. While its sender asks for the money back, it does not. */
export const isWaiting = ({ address, parts }: Order) =>
  !address && parts.every((part) => part.status === OrderStatus.toShip && !openCase(part))

/** Its sender has thought better of it before it had left the shop. */
export const isCalledOff = ({ parts }: Order) =>
  parts.every(({ status, goods }) => status === OrderStatus.closed && !goods?.parcel)

/** The first who tells an address has it. */
export function takeGift(order: Order, { id: receiverId }: User, address: Address, now: number) {
  if (isCalledOff(order)) refuse('商品已失效')
  // Somebody whose reply got lost says so again, perhaps with another address: it is on its way to the first.
  if (order.gift?.receiverId === receiverId) return
  if (order.address) refuse('礼物已被领取')
  if (!isWaiting(order)) refuse('商品已失效')
  const goods = order.parts.flatMap(({ lines }) => lines.map(({ goodsId }) => store.goods.get(goodsId)!))
  if (!goods.every((one) => canReach(one, address.areaId))) refuse('该地址无法配送，请更换后再试')
  order.address = postalAddress(address)
  order.gift = { receiverId, at: now }
}

/** Paid by one and sent to another, who tells the address. Who does not claim it in time lets the money go back. */
export const gift = goodsKind({
  terms(goods, sku, asked) {
    if (!goods.canGift) refuse(`“${goods.name}”不支持送礼`)
    return normalTerms(goods, sku, asked)
  },
  // A code or a card would be with the sender.
  check(lines) {
    if (lines.some(({ way }) => way !== Delivery.parcel)) refuse('礼物仅支持物流配送')
  },
  isAddressLater: true,
  readyAt: ({ gift: taken }) => (taken ? taken.at + PACKED_WITHIN : Infinity),
  describeOrder: (order) => ({
    listed: { expired_time: order.paidAt ? timeToDate(giftUntil(order)) : '' },
    // Where somebody lives is not the sender's to know.
    part: { ship_mobile: '', ship_address: '' },
  }),
})
