import { OrderStatus } from '../../../src/contract/codes'
import { Delivery } from '../../../src/contract/delivery'
import { timeToDate } from '../../../src/domain/time'
import { refuse } from '../../call'
import { store, type User } from '../../store'
import { day } from '../../time'
import { postalAddress } from '../addresses'
import { canShipTo } from '../freight'
import { PACKING_TIME } from '../logistics'
import { findOpenClaim, isCancelledBeforeShipping } from '../orders'
import type { Address, Order } from '../records'
import { goodsKind } from './goods'
import { normalTerms } from './normal'

/** A gift can be received until the end of the third day after its payment. */
export const giftExpiry = ({ paidAt }: Order) => day(paidAt, 4) - 1

/** A gift cannot be received while its giver is cancelling it. */
export const canReceiveGift = ({ address, parts }: Order) =>
  !address && parts.every((part) => part.status === OrderStatus.toShip && !findOpenClaim(part))

/** Only the first user who enters an address gets the gift. */
export function receiveGift(order: Order, { id: receiverId }: User, address: Address, now: number) {
  if (isCancelledBeforeShipping(order)) refuse('商品已失效')
  // Received already, for example by a request whose reply was lost. Another address is ignored, because the gift may
  // be on its way.
  if (order.gift?.receiverId === receiverId) return
  if (order.address) refuse('礼物已被领取')
  if (!canReceiveGift(order)) refuse('商品已失效')
  const goods = order.parts.flatMap(({ lines }) => lines.map(({ goodsId }) => store.goods.get(goodsId)!))
  if (!goods.every((one) => canShipTo(one, address.areaId))) refuse('该地址无法配送，请更换后再试')
  order.address = postalAddress(address)
  order.gift = { receiverId, at: now }
}

/** Shipped to the address that its receiver enters. Refunded if nobody receives it in time. */
export const gift = goodsKind({
  terms(goods, sku, input) {
    if (!goods.canGift) refuse(`“${goods.name}”不支持送礼`)
    return normalTerms(goods, sku, input)
  },
  // Codes and cards would be shown to the giver.
  check(lines) {
    if (lines.some(({ way }) => way !== Delivery.parcel)) refuse('礼物仅支持物流配送')
  },
  isAddressLater: true,
  readyAt: ({ gift: received }) => (received ? received.at + PACKING_TIME : Infinity),
  ownFields: (order) => ({
    listed: { expired_time: order.paidAt ? timeToDate(giftExpiry(order)) : '' },
    // The giver must not see the mobile number and the street address of the receiver.
    part: { ship_mobile: '', ship_address: '' },
  }),
})
