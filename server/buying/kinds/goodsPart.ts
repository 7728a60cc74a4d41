import { ClaimType, OrderStatus } from '../../../src/contract/codes'
import { Delivery } from '../../../src/contract/delivery'
import type { OrderReply, StoreInfo } from '../../../src/contract/order'
import { sum } from '../../../src/domain/money'
import { timeToDate } from '../../../src/domain/time'
import { refuse } from '../../call'
import { randomDigits } from '../../cards/keys'
import { findUser, store } from '../../store'
import { rewardOrder } from '../../points/tasks'
import { DAY, day } from '../../time'
import { piecesToCollect, collectionLog } from '../codes'
import { PACKING_TIME, parcelsOf, waybill } from '../logistics'
import { changeStatus, findOpenClaim } from '../orders'
import type { GoodsRecord, Order, OrderLine, OrderPart } from '../records'
import type { OrderDescription } from './kind'

const RECEIPT_TIMEOUT = 10 * DAY
const EXTENSION = 7 * DAY
/** How long after-sales claims are possible after a part was received, in seconds. */
const CLAIM_PERIOD = 15 * DAY
/** How long another claim is possible after the last step of one, for example to correct a withdrawn claim. */
const NEXT_CLAIM_PERIOD = 3 * DAY
const MAX_CLAIM_PERIOD = 30 * DAY

/** Until when after-sales claims are possible for a part that was received, in Unix seconds. */
export function claimsUntil({ id, receivedAt, changedAt }: OrderPart) {
  const from = receivedAt ?? changedAt
  const lastSteps = store.claims.filter(({ partId }) => partId === id).map(({ steps }) => steps[0]!.at)
  return Math.min(
    Math.max(from + CLAIM_PERIOD, ...lastSteps.map((at) => at + NEXT_CLAIM_PERIOD)),
    from + MAX_CLAIM_PERIOD,
  )
}
/** Goods can be collected until the end of the 90th day after their payment. Then uncollected ones are refunded. */
export const codeExpiry = ({ paidAt }: Order) => day(paidAt, 91) - 1
/** Delay before the user can evaluate goods whose collection is over, in seconds. */
const EVALUATION_DELAY = DAY
const RECEIVED: number[] = [OrderStatus.received, OrderStatus.evaluated]

export type GoodsPart = OrderPart & { goods: GoodsRecord }

export const isOfGoods = (part: OrderPart): part is GoodsPart => !!part.goods

const newCard = () => ({ code: `LH${randomDigits(14)}`, pwd: randomDigits(8) })

/** A parcel has to be packed first; cards and codes do not. */
function handOver(order: Order, part: GoodsPart, readyAt: number, now: number) {
  const { goods, lines, way } = part
  const at = Math.max(order.paidAt + (way === Delivery.parcel ? PACKING_TIME : 0), readyAt)
  if (now < at) return
  if (way === Delivery.parcel) return ship(part, at)
  if (goods.store) {
    goods.store.code = randomDigits(12)
    return changeStatus(part, OrderStatus.toCollect, at)
  }
  goods.cards = Array.from({ length: sum(lines.map(({ nums }) => nums)) }, newCard)
  changeStatus(part, OrderStatus.received, at)
}

export function ship(part: GoodsPart, now: number) {
  part.goods.parcel = { ...waybill(part.id), at: now }
  part.goods.receiveUntil = now + RECEIPT_TIMEOUT
  changeStatus(part, OrderStatus.shipped, now)
}

const refuseChangedStatus = () => refuse('订单状态已变化，请刷新后再试')

export function receive(part: OrderPart, now: number) {
  // Received already, for example by a request whose reply was lost.
  if (part.status === OrderStatus.received) return
  if (part.status !== OrderStatus.shipped) refuseChangedStatus()
  changeStatus(part, OrderStatus.received, now)
}

export function extendReceipt(part: OrderPart) {
  const { status, goods } = part
  if (status !== OrderStatus.shipped || !goods) return refuseChangedStatus()
  if (goods.isExtended) refuse('每笔订单只可延长一次')
  goods.isExtended = true
  goods.receiveUntil += EXTENSION
}

/** Makes the changes that are due in a paid part. Nothing is handed over before `readyAt`. */
export function advancePart(order: Order, part: GoodsPart, readyAt: number, now: number) {
  if (part.status === OrderStatus.toShip && !findOpenClaim(part)) handOver(order, part, readyAt, now)
  if (part.status === OrderStatus.shipped && now >= part.goods.receiveUntil && !findOpenClaim(part))
    receive(part, part.goods.receiveUntil)
  const isSentBack = part.lines.every(({ nums, claimed }) => claimed === nums) && !findOpenClaim(part)
  if (isSentBack && [OrderStatus.shipped, ...RECEIVED].includes(part.status))
    changeStatus(part, OrderStatus.done, now)
  // All pieces were collected or refunded.
  if (part.status === OrderStatus.partlyCollected && !piecesToCollect(part) && !findOpenClaim(part))
    changeStatus(part, OrderStatus.collected, now)
  // Even after the code has expired, the user can evaluate pieces that were collected and not refunded.
  const isUsed =
    part.status === OrderStatus.collected ||
    (part.status === OrderStatus.refundedLate && part.lines.some(({ nums, claimed }) => claimed < nums))
  if (isUsed && now >= part.changedAt + EVALUATION_DELAY)
    changeStatus(part, OrderStatus.received, part.changedAt + EVALUATION_DELAY)
  if (RECEIVED.includes(part.status) && now >= claimsUntil(part) && !findOpenClaim(part)) {
    changeStatus(part, OrderStatus.done, claimsUntil(part))
    rewardOrder(order, part, part.changedAt)
  }
}

/** Statuses that allow after-sales claims, by delivery method. */
const CLAIMABLE: Record<number, number[]> = {
  [Delivery.parcel]: [OrderStatus.toShip, OrderStatus.shipped, OrderStatus.received, OrderStatus.evaluated],
  [Delivery.store]: [
    OrderStatus.toCollect,
    OrderStatus.partlyCollected,
    OrderStatus.collected,
    OrderStatus.refundedLate,
    OrderStatus.received,
    OrderStatus.evaluated,
  ],
}

export const countClaimable = ({ way, status }: OrderPart, { nums, claimed }: OrderLine) =>
  CLAIMABLE[way]?.includes(status) ? nums - claimed : 0

/** False for tickets, courses and meals, for example, which cannot be sent back. */
export const canBeReturned = (part: OrderPart) =>
  isOfGoods(part) &&
  (!part.goods.store || part.lines.every(({ goodsId }) => store.goods.get(goodsId)?.form === 1))

export function describePart(order: Order, part: GoodsPart, now: number): OrderDescription {
  const { parcel, receiveUntil, isExtended, cards } = part.goods
  return {
    parcels: parcelsOf(part),
    // Changes only the label: until the shop agrees, the user can withdraw the cancellation.
    ...(findOpenClaim(part)?.type === ClaimType.cancel && { state: { order_status_label: '取消中' } }),
    part: {
      ship_status: parcel ? 2 : 1,
      ...(part.status === OrderStatus.shipped && { remaining_time: Math.max(0, receiveUntil - now) }),
      extend: isExtended ? 1 : 0,
      is_virtual: part.way === Delivery.card ? 1 : 0,
      ...(!canBeReturned(part) && { is_refund_only: 1 }),
      electronic_voucher: cards.map(({ code, pwd }) => ({ code, pwd })),
    },
    details: {
      verify: verification(order, part),
      verify_log: collectionLog(part),
      store_info: storeInfo(part),
    },
  }
}

export function storeInfo({ goods }: GoodsPart): StoreInfo | null {
  const place = store.stores.get(goods.store?.id ?? 0)
  if (!place) return null
  const { name, address, coordinate, hours, mobile } = place
  const [mobile_zone = '', number = ''] = mobile.split('-')
  return {
    store_name: name,
    address,
    coordinate,
    work_info: JSON.stringify(hours),
    mobile_zone,
    mobile: number,
  }
}

/** Text that covers the code; empty while pieces can be collected. */
function codeNote(part: GoodsPart) {
  if (part.status === OrderStatus.closed || part.status === OrderStatus.refundedLate) return '已失效'
  if (piecesToCollect(part)) return ''
  if (findOpenClaim(part)) return '售后中'
  return part.goods.store!.uses.length ? '已核销' : ''
}

export function verification(order: Order, part: GoodsPart): OrderReply['verify'] {
  if (!part.goods.store) return null
  const { code, mobile } = part.goods.store
  return {
    id: code,
    wait_nums: piecesToCollect(part),
    status_txt: codeNote(part),
    name: findUser(order.userId)?.nickname ?? '',
    mobile,
    start_time: timeToDate(order.paidAt),
    end_time: timeToDate(codeExpiry(order)),
    can_refund: 1,
    timeout_auto_refund: 1,
  }
}
