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

/** Whether the gift can still be received. It cannot while its giver is cancelling it. */
export const isWaiting = ({ address, parts }: Order) =>
  !address && parts.every((part) => part.status === OrderStatus.toShip && !openCase(part))

/** Whether the giver has cancelled the gift before it was shipped. */
export const isCalledOff = ({ parts }: Order) =>
  parts.every(({ status, goods }) => status === OrderStatus.closed && !goods?.parcel)

/** Saves who receives the gift, and where. Only the first user who enters an address gets it. */
export function takeGift(order: Order, { id: receiverId }: User, address: Address, now: number) {
  if (isCalledOff(order)) refuse('商品已失效')
  // Repeated request: the first reply was lost. Another address is ignored, because the gift is already on its way.
  if (order.gift?.receiverId === receiverId) return
  if (order.address) refuse('礼物已被领取')
  if (!isWaiting(order)) refuse('商品已失效')
  const goods = order.parts.flatMap(({ lines }) => lines.map(({ goodsId }) => store.goods.get(goodsId)!))
  if (!goods.every((one) => canReach(one, address.areaId))) refuse('该地址无法配送，请更换后再试')
  order.address = postalAddress(address)
  order.gift = { receiverId, at: now }
}

/** Paid by one user and shipped to another, who enters the address. Refunded if nobody receives it in time. */
export const gift = goodsKind({
  terms(goods, sku, asked) {
    if (!goods.canGift) refuse(`“${goods.name}”不支持送礼`)
    return normalTerms(goods, sku, asked)
  },
  // Codes and cards would be shown to the giver.
  check(lines) {
    if (lines.some(({ way }) => way !== Delivery.parcel)) refuse('礼物仅支持物流配送')
  },
  isAddressLater: true,
  readyAt: ({ gift: taken }) => (taken ? taken.at + PACKED_WITHIN : Infinity),
  describeOrder: (order) => ({
    listed: { expired_time: order.paidAt ? timeToDate(giftUntil(order)) : '' },
    // The giver must not see where the receiver lives.
    part: { ship_mobile: '', ship_address: '' },
  }),
})
