import type { Notice, NoticeStatus } from '../../src/contract/notices'
import { AuthorType, NoticeGroup, OrderStatus, OrderType } from '../../src/contract/codes'
import { sum, toShortPrice, toYuan } from '../../src/domain/money'
import { ClaimStatus } from '../../src/domain/order/claimStatus'
import { timeToDate } from '../../src/domain/time'
import { partOf, Process, Role } from '../buying/claims'
import { canClaim, kindOf } from '../buying/kinds'
import { courierName } from '../buying/logistics'
import {
  findOpenClaim,
  hasPayment,
  isCancelledBeforeShipping,
  linesOf,
  nextDue,
  partAmount,
} from '../buying/orders'
import type { Claim, Order, OrderPart } from '../buying/records'
import { refuse, type Handlers } from '../call'
import { interactiveNotices } from '../contents/follows'
import { latestFirst, pageOf } from '../paging'
import { shortName } from '../shop/goodsRecords'
import { store, type NoticeRecord, type User } from '../store'
import { DAY, HOUR, minuteOf } from '../time'

/** Seconds before a notice reminds the user of a gift that nobody has accepted. */
const GIFT_REMINDER_AFTER = 2 * HOUR
/** Seconds before a notice tells the user that an order has not been sent yet. */
const LATE_AFTER = 2 * DAY

const RECEIVED_GIFTS_PAGE = '/pages-boost/present/gift_box?type=2'

type OrderNotice = Omit<NoticeRecord, 'userId' | 'group'>

/** Notices that follow from orders and after-sales claims, and need no records. */
function orderNotices({ id: userId }: User, now: number): NoticeRecord[] {
  const orders = store.orders.filter((order) => order.userId === userId)
  const gifts = store.orders.filter((order) => order.gift?.receiverId === userId && order.userId !== userId)
  const claims = store.claims.filter((claim) => claim.userId === userId)
  const notices = [
    ...orders.flatMap(({ parts }) => parts.flatMap(shippingNotice)),
    ...gifts.flatMap(receivedGiftNotices),
    ...orders.flatMap((order) => order.parts.flatMap((part) => delayNotice(order, part, now))),
    ...claims.flatMap((claim) => claimNotice(claim, now)),
    ...orders.flatMap(lostOrderNotice),
    ...orders.flatMap((order) => paymentNotice(order, now)),
  ]
  return notices.map((notice) => ({ ...notice, userId, group: NoticeGroup.system }))
}

function parcelNotice({ goods, merchantId, lines }: OrderPart, what: string, jump: string): OrderNotice | [] {
  const { parcel } = goods ?? {}
  if (!parcel) return []
  const { name } = store.merchants.get(merchantId)!
  return {
    id: lines[0]!.id,
    code: 'delivery_notice',
    title: '订单发货提醒',
    content: `${what}已由${name}发出，${courierName(parcel.company)} ${parcel.number}`,
    at: parcel.at,
    jump,
  }
}

const shippingNotice = (part: OrderPart) =>
  part.isDeleted
    ? []
    : parcelNotice(
        part,
        '您的订单',
        `/pages/order/order_details?id=${part.id}&merchant_id=${part.merchantId}`,
      )

function receivedGiftNotices(order: Order): OrderNotice[] {
  const shipped = order.parts.flatMap((part) => parcelNotice(part, '您领取的礼物', RECEIVED_GIFTS_PAGE))
  if (!isCancelledBeforeShipping(order)) return shipped
  const { lines, changedAt } = order.parts[0]!
  const { id, name } = lines[0]!
  return [
    {
      id,
      code: 'gift_called_off',
      title: '礼物取消提醒',
      content: `您领取的礼物“${name}”已被送礼人取消，不会再寄出`,
      at: changedAt,
      jump: RECEIVED_GIFTS_PAGE,
    },
  ]
}

/** For a gift that nobody has accepted, and for an order that has not been sent yet. */
function delayNotice(order: Order, part: OrderPart, now: number): OrderNotice | [] {
  const { id: partId, merchantId, status, lines } = part
  const isWaitingGift = order.type === OrderType.gift && !order.address
  const at =
    (order.presale?.shipsBy ?? order.gift?.at ?? order.paidAt) +
    (isWaitingGift ? GIFT_REMINDER_AFTER : LATE_AFTER)
  if (status !== OrderStatus.toShip || now < at || findOpenClaim(part)) return []
  const { id, name } = lines[0]!
  if (!kindOf(order).claimablePieces?.(part, lines[0]!, order)) return []
  if (isWaitingGift)
    return {
      id,
      code: 'gift_waits',
      title: '礼物领取提醒',
      content: `“${name}”还没有人领取，可以再发给朋友`,
      at,
      jump: '/pages-boost/present/gift_box',
    }
  const price = toYuan(partAmount(part))
  return {
    id,
    code: 'delivery_late',
    title: '订单还未发出',
    content: `“${name}”还没有寄出。如需取消，可以申请退款`,
    at,
    jump: `/pages/order/refund?order_id=${partId}&merchant_id=${merchantId}&price=${price}&order_status=${status}`,
  }
}

function claimNotice(claim: Claim, now: number): OrderNotice | [] {
  const { status, process, refund, items, steps, stepUntil } = claim
  const { order, part } = partOf(claim)
  const { lines, stay } = part
  const about = {
    id: Number(claim.id.slice(-9)),
    at: steps[0]!.at,
    jump: `/pages/${stay ? 'hotel/after_sales_details' : 'order/refund_status'}?id=${claim.id}`,
  }
  if (refund) {
    // A cancellation contains no items.
    const line = lines.find(({ id }) => id === items[0]?.lineId) ?? lines[0]!
    const goods = store.goods.get(line.goodsId)
    const content = `“${goods ? shortName(goods) : line.name}”的退款 ${toShortPrice(refund)} 元已原路退回`
    return { ...about, code: 'refund_success', title: '订单退款提醒', content }
  }
  const title = '订单售后提醒'
  if (status === ClaimStatus.refused)
    return {
      ...about,
      code: 'aftersales_refused',
      title,
      content: `商家未同意您的申请：${steps[0]!.content.remark}`,
    }
  if (status === ClaimStatus.over && steps[0]!.role === Role.platform) {
    const again = canClaim(order, part, now) ? '，仍需售后可以重新申请' : ''
    return { ...about, code: 'aftersales_over', title, content: `超时未填写快递单号，售后已关闭${again}` }
  }
  if (status !== ClaimStatus.open || process !== Process.user) return []
  const content = `商家已同意您的申请，请在${minuteOf(stepUntil)}前寄回商品并填写快递单号`
  return { ...about, code: 'aftersales_pass', title, content }
}

function lostOrderNotice({ isLost, parts }: Order): OrderNotice | [] {
  const { cancelReason, changedAt, lines } = parts[0]!
  const { id, goodsId, skuId, name } = lines[0]!
  if (!isLost) return []
  return {
    id,
    code: 'order_lost',
    title: '订单关闭提醒',
    content: `“${name}”的待付款订单已关闭：${cancelReason}`,
    at: changedAt,
    jump: `/pages/shangpin/shangpin_details?id=${goodsId}&product_id=${skuId}`,
  }
}

function paymentNotice(order: Order, now: number): OrderNotice | [] {
  const { from = 0, until = 0 } = nextDue(order) ?? {}
  const { id, name } = linesOf(order)[0]!
  if (!until || now < from) return []
  return {
    id,
    code: 'remind_order_pay',
    title: '订单支付提醒',
    content: `“${name}”等待付款，请在${minuteOf(until)}前支付，逾期订单将自动关闭${hasPayment(order) ? '，定金不退' : ''}`,
    at: Math.max(order.at, from),
    jump: `${kindOf(order).page ?? '/pages/order/order_details'}?id=${order.id}`,
  }
}

function noticesOf(user: User, now: number, group: number, code?: string): NoticeRecord[] {
  const own = store.notices.filter(
    // An invite code can be entered only once.
    (notice) => notice.userId === user.id && !(notice.code === 'invitation' && user.invitation),
  )
  return [
    ...own,
    ...(group === NoticeGroup.system ? orderNotices(user, now) : []),
    ...(group === NoticeGroup.interactive ? interactiveNotices(user) : []),
  ]
    .filter((one) => one.group === group && (!code || one.code === code))
    .sort(latestFirst)
}

const toNotice = ({ id, group, code, title, content, at, jump, params = {} }: NoticeRecord): Notice => ({
  id,
  ...(group === NoticeGroup.interactive && { user_type: AuthorType.person }),
  code,
  title,
  content,
  ctime: timeToDate(at),
  jump_url: jump,
  params: JSON.stringify(params),
})

/** The message that the points page shows when it opens, until the user has read it. */
export function findAlert(user: User, now: number) {
  const notice = alertsOf(user, now).find(({ id }) => !store.noticesRead.has(alertKey(user, id)))
  return notice && { id: notice.id, title: notice.title, content: notice.content }
}

const ALERT = 'point_alert'
const alertsOf = (user: User, now: number) => noticesOf(user, now, NoticeGroup.points, ALERT)
const alertKey = ({ id }: User, notice: number) => `${id} notice ${notice}`
const readKey = ({ id }: User, group: number) => `${id} ${group}`
const readAt = (user: User, group: number) => store.noticesRead.get(readKey(user, group))?.at ?? 0

const countUnread = (user: User, now: number, group: number) =>
  noticesOf(user, now, group).filter(({ at }) => at > readAt(user, group)).length

export const notices: Handlers = {
  'user.red_point'(_fields, { requireUser, now }) {
    const user = requireUser()
    const chatLines = store.chatLines.filter(
      (line) => line.userId === user.id && line.from === 'service' && !line.isRead,
    )
    const groups = Object.values<number>(NoticeGroup)
    return { count: chatLines.length + sum(groups.map((group) => countUnread(user, now, group))) }
  },
  'user.message'({ from, code, ...page }, { requireUser, now }) {
    const group = code ? NoticeGroup.interactive : from ? NoticeGroup.points : NoticeGroup.system
    return pageOf(noticesOf(requireUser(), now, group, code), page, 15).map(toNotice)
  },
  'user.getmessagereadstatus'(_fields, { requireUser, now }): NoticeStatus {
    const user = requireUser()
    const latest = (group: number) => noticesOf(user, now, group).slice(0, 1).map(toNotice)[0]
    return {
      last_message_time: readAt(user, NoticeGroup.system),
      last_sns_message_time: readAt(user, NoticeGroup.interactive),
      last_point_message_time: readAt(user, NoticeGroup.points),
      last_system_message: latest(NoticeGroup.system),
      last_interactive_message: latest(NoticeGroup.interactive),
      last_point_message: latest(NoticeGroup.points),
    }
  },
  'user.readmessage'({ cate, id }, { requireUser, now }) {
    const user = requireUser()
    if (id) {
      const alert = alertsOf(user, now).find((one) => one.id === Number(id))
      if (alert) store.noticesRead.set(alertKey(user, alert.id), { userId: user.id, at: now })
      return
    }
    if (!Object.values<number>(NoticeGroup).includes(Number(cate))) refuse('请求错误,请稍后重试')
    store.noticesRead.set(readKey(user, Number(cate)), { userId: user.id, at: now })
  },
}
