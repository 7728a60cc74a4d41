import { OrderStatus, OrderType } from '../../../src/contract/codes'
import type { GiftRow } from '../../../src/contract/gift'
import { timeToDate } from '../../../src/domain/time'
import { refuse, type Handlers } from '../../call'
import { seal } from '../../pictures/addresses'
import { latestFirst } from '../../paging'
import { findUser, store } from '../../store'
import { findAddress } from '../addresses'
import { giftExpiry, canReceiveGift, receiveGift } from '../kinds/gift'
import { parcelsOf } from '../logistics'
import { isCancelledBeforeShipping } from '../orders'
import type { Order } from '../records'
import { areaName } from '../regions'

const PAID = 2
const REFUNDED = 4

function findGift(number: unknown) {
  const id = String(number)
  const found = store.orders.find((order) => order.id === id && order.type === OrderType.gift)
  return found?.paidAt ? found : refuse('礼物不存在')
}

const senderOf = ({ userId }: Order) =>
  findUser(userId) ?? { nickname: '已注销用户', avatar: seal('禾', 'mist') }

const destination = ({ areaId, ...place }: NonNullable<Order['address']>) => ({
  ...place,
  area_name: areaName(areaId),
})

const ARRIVED: number[] = [OrderStatus.received, OrderStatus.evaluated, OrderStatus.done]

function giftRow(order: Order): GiftRow {
  const { id: order_id, at, address } = order
  const part = order.parts[0]!
  const [line] = part.lines
  const { nickname: user, avatar } = senderOf(order)
  const isRefunded = part.status === OrderStatus.closed || part.status === OrderStatus.refundedLate
  const status = isRefunded && !address ? 3 : 1
  return {
    order_id,
    ctime: timeToDate(at),
    user,
    avatar,
    name: line!.name,
    image_url: line!.image,
    nums: line!.nums,
    pay_status: isRefunded ? REFUNDED : PAID,
    status: ARRIVED.includes(part.status) ? 2 : status,
    ship_name: address?.name ?? '',
    deli: parcelsOf(part).map(({ company, number }) => ({ logi_code: company, logi_no: number })),
    merchant_id: part.merchantId,
    merchant_name: store.merchants.get(part.merchantId)!.name,
  }
}

export const gift: Handlers = {
  'gift.index'({ type }, call) {
    const { id } = call.requireUser()
    const isOwn =
      Number(type) === 2
        ? (order: Order) => order.gift?.receiverId === id
        : (order: Order) => order.userId === id && !order.parts[0]!.isDeleted
    return store.orders
      .filter((order) => order.type === OrderType.gift && order.paidAt && isOwn(order))
      .sort(latestFirst)
      .map(giftRow)
  },

  'gift.detail'({ order_id }, { user }) {
    const order = findGift(order_id)
    const isReceived = order.address && !isCancelledBeforeShipping(order)
    const isReceiver = isReceived && user && order.gift?.receiverId === user.id
    const { merchantId, memo, lines } = order.parts[0]!
    const { name, image, spec, nums } = lines[0]!
    const { nickname, avatar } = senderOf(order)
    const unreceivedStatus = canReceiveGift(order) ? 0 : 2
    return {
      avatar,
      nickname,
      expired: giftExpiry(order),
      image,
      name,
      memo,
      status: isReceived ? 1 : unreceivedStatus,
      sender_id: order.userId,
      merchant: { name: store.merchants.get(merchantId)!.name },
      addon: spec,
      nums,
      ...(isReceiver && { goes_to: destination(order.address!) }),
    }
  },

  'gift.receive'({ order_id, sender_id, uship_id }, call) {
    const user = call.requireUser()
    const order = findGift(order_id)
    if (order.userId !== Number(sender_id)) refuse('礼物不存在')
    const address = findAddress(user, uship_id) ?? refuse('请添加地址')
    receiveGift(order, user, address, call.now)
  },
}
