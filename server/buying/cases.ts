import type { AfterSalesInfo, CaseState, ListedCase, ProcessStep } from '../../src/contract/order'
import { sum, toYuan } from '../../src/domain/money'
import { OrderStatus } from '../../src/contract/codes'
import { timeToDate } from '../../src/domain/time'
import { refuse } from '../call'
import { store, type User } from '../store'
import { kindOf } from './kinds'
import { closePart, moveRedPacket, paidFor, partAmount, redPacketPartOf } from './orders'
import type { Case, CaseStep, Order, OrderLine, OrderPart } from './records'

/** After-sales. A stand-in plays the merchants: it agrees after a moment. */

export const CANCEL = 4
const MOMENT = 2 * 60
const SEND_BACK_WITHIN = 7 * 86400

/** With whom a case is. */
const Process = { merchant: 1, shopper: 2, returning: 3 } as const
const Outcome = { open: 1, done: 2, refused: 3, over: 4 } as const

const typeNames: Record<number, string> = { 1: '仅退款', 2: '退货退款', 3: '换货', 4: '取消订单' }

const needsReturn = (type: number) => type === 2 || type === 3
const NOT_HANDED_OVER: number[] = [OrderStatus.toShip, OrderStatus.toCollect]

const REFUNDED = '取消后，款项将在1至3个工作日内原路退回。'

/** By what is asked for: a type of after-sales, or how a kind of order is cancelled. */
const reasonsFor: Record<number, { tips?: string; reasons: string[] } | undefined> = {
  1: { reasons: ['多拍、错拍、不想要', '未收到货', '商品与描述不符', '商品有瑕疵', '运输中损坏'] },
  2: { reasons: ['七天无理由退货', '商品与描述不符', '商品有瑕疵', '运输中损坏', '发错商品'] },
  3: { reasons: ['规格不合适', '商品有瑕疵', '运输中损坏', '发错商品'] },
  [CANCEL]: { tips: REFUNDED, reasons: ['不想要了', '商品选错了', '地址或电话填错了', '迟迟没有发货'] },
  // Meals: one of their dishes, the order before and after it is paid.
  5: { reasons: ['餐品漏送、少送', '餐品与描述不符', '餐品变质或有异物', '包装破损', '口味不满意'] },
  6: { reasons: ['不想要了', '菜品选错了', '用餐时间有变', '忘记使用优惠券', '支付遇到问题'] },
  7: { tips: REFUNDED, reasons: ['不想要了', '地址或电话填错了', '等待时间太长', '商家通知无法制作'] },
  // A booked room.
  8: { tips: REFUNDED, reasons: ['行程有变', '日期或房型选错了', '找到更合适的酒店', '入住人信息填错了'] },
  // An order of goods that is not paid yet.
  44: { reasons: ['不想要了', '商品选错了', '地址或电话填错了', '忘记使用优惠券', '支付遇到问题'] },
}

export const reasons = (tp: number) => ({ tips: '', ...(reasonsFor[tp] ?? reasonsFor[1]!) })

const partOf = ({ partId }: Case) => {
  const order = store.orders.find(({ parts }) => parts.some(({ id }) => id === partId))!
  return { order, part: order.parts.find(({ id }) => id === partId)! }
}

function addStep(
  one: Case,
  role: CaseStep['role'],
  name: string,
  at: number,
  content: CaseStep['content'] = {},
) {
  one.steps.unshift({ process: one.process, role, name, at, content })
}

const claimedBy = (items: Case['items'], line: OrderLine) =>
  sum(items.map(({ lineId, nums }) => (lineId === line.id ? nums : 0)))

export function openCaseOf(
  { order, part }: { order: Order; part: OrderPart },
  { type, reason, items }: Pick<Case, 'type' | 'reason' | 'items'>,
  now: number,
): Case {
  if (store.cases.some((one) => one.partId === part.id && one.status === Outcome.open))
    refuse('已有售后申请正在处理')
  if (needsReturn(type) && NOT_HANDED_OVER.includes(part.status)) refuse('商品还未到您手中，请选择仅退款')
  const kind = kindOf(order)
  const isOpen = type === CANCEL ? kind.isCancellable?.(order, part, now) : items.length
  if (!isOpen) refuse('该订单暂不可申请售后')
  if (items.some((item) => !part.lines.some(({ id }) => id === item.lineId)))
    refuse('商品信息有变化，请返回后再试')
  if (part.lines.some((line) => claimedBy(items, line) > (kind.claimable?.(part, line) ?? 0)))
    refuse('申请数量超过可售后数量')

  for (const line of part.lines) line.claimed += claimedBy(items, line)
  const one: Case = {
    id: `S${part.id}${++store.lastId}`,
    userId: order.userId,
    partId: part.id,
    type,
    reason,
    items,
    status: Outcome.open,
    process: Process.merchant,
    at: now,
    stepUntil: now + MOMENT,
    steps: [],
  }
  addStep(one, 0, '提交申请', now, { reason })
  store.cases.push(one)
  return one
}

export function findCase(user: User, id: unknown): Case {
  return store.cases.find((one) => one.userId === user.id && one.id === String(id)) ?? refuse('售后单不存在')
}

/** Ends a case without a result; its pieces may be claimed again. */
function giveUp(one: Case, role: CaseStep['role'], name: string, now: number) {
  one.status = Outcome.over
  addStep(one, role, name, now)
  const { part } = partOf(one)
  for (const { lineId, nums } of one.items) {
    const line = part.lines.find(({ id }) => id === lineId)
    if (line) line.claimed -= nums
  }
}

export function withdraw(one: Case, now: number) {
  if (one.status !== Outcome.open) refuse('售后单状态已变化，请刷新后再试')
  giveUp(one, 0, '撤销申请', now)
}

export function sendBack(one: Case, company: string, number: string, now: number) {
  if (one.status !== Outcome.open || one.process !== Process.shopper) refuse('售后单状态已变化，请刷新后再试')
  one.process = Process.returning
  one.parcel = { company, number, at: now }
  one.stepUntil = now + MOMENT
  addStep(one, 0, '寄回商品', now, { logi_code: company, logi_no: number })
}

/**
 * The case's share of what `amountOf` gives for so many pieces of a line. It is counted from the pieces claimed before:
 * one by one they come to as much as all at once.
 */
const shareOf = ({ items }: Case, { lines }: OrderPart, amountOf: typeof redPacketPartOf) =>
  sum(
    lines.map((line) => amountOf(line, line.claimed) - amountOf(line, line.claimed - claimedBy(items, line))),
  )

const isAllClaimed = ({ lines }: OrderPart) => lines.every((line) => line.claimed === line.nums)

function refundOf(one: Case, order: Order, part: OrderPart) {
  if (one.type !== CANCEL) {
    // Nobody pays for a parcel that will not be sent.
    const freight = part.status === OrderStatus.toShip && isAllClaimed(part) ? part.freight : 0
    return freight + shareOf(one, part, (line, pieces) => paidFor(order, line, pieces))
  }
  const left = part.lines.map((line) => paidFor(order, line, line.nums) - paidFor(order, line, line.claimed))
  return part.freight + sum(left)
}

function settle(one: Case, now: number) {
  const { order, part } = partOf(one)
  const refund = refundOf(one, order, part)
  one.status = Outcome.done
  addStep(
    one,
    1,
    one.type === 3 ? '换货完成' : '退款完成',
    now,
    one.type === 3 ? {} : { s_refund: toYuan(refund) },
  )
  if (one.type === CANCEL) return closePart(order, part, now)
  if (one.type === 3) return
  const user = store.users.find(({ id }) => id === order.userId)
  if (user) moveRedPacket(user, shareOf(one, part, redPacketPartOf), '退款退回', now)
  if (isAllClaimed(part)) closePart(order, part, now)
}

/** The merchants' side of every open case. */
export function advanceCases(now: number) {
  for (const one of store.cases) {
    if (one.status !== Outcome.open || now < one.stepUntil) continue
    const at = one.stepUntil
    if (one.process === Process.merchant && needsReturn(one.type)) {
      one.process = Process.shopper
      one.stepUntil = at + SEND_BACK_WITHIN
      addStep(one, 1, '同意申请，等待寄回商品', at)
    } else if (one.process === Process.shopper) giveUp(one, 2, '超时未寄回，售后关闭', at)
    else settle(one, at)
  }
}

function words({ status, process }: Case): [name: string, note: string] {
  if (status === Outcome.done) return ['售后完成', '感谢您的耐心，欢迎再来']
  if (status === Outcome.refused) return ['商家已拒绝', '如有疑问，请联系商家']
  if (status === Outcome.over) return ['售后关闭', '申请已撤销或超时，您可以重新申请']
  if (process === Process.shopper) return ['请寄回商品', '请在时限内寄回，并填写快递单号']
  if (process === Process.returning) return ['等待商家收货', '商家收到商品后会尽快处理']
  return ['等待商家处理', '商家会尽快审核您的申请']
}

function state(one: Case): CaseState {
  const { order, part } = partOf(one)
  const [user_status_name, user_process_note] = words(one)
  const chosen = one.type === CANCEL ? part.lines.map(({ id, nums }) => ({ lineId: id, nums })) : one.items
  return {
    aftersales_id: one.id,
    merchant_id: part.merchantId,
    status: one.status,
    type_name: typeNames[one.type]!,
    user_status_name,
    user_process_note,
    ship_method: part.way,
    items: chosen.map(({ lineId, nums }) => {
      const line = part.lines.find(({ id }) => id === lineId)!
      return {
        image_url: line.image,
        name: line.name,
        nums,
        pay_price: toYuan(paidFor(order, line, 1)),
        is_markup_sku: line.isAddOn ? 1 : 0,
      }
    }),
  }
}

export function listedCase(one: Case): ListedCase {
  const { order, part } = partOf(one)
  return {
    ...state(one),
    merchant_name: store.merchants.get(part.merchantId)!.name,
    order_info: { order_type: order.type, order_amount: toYuan(partAmount(part)) },
  }
}

const roles = ['买家', '商家', '平台']

function processStep({ type }: Case, { process, role, name, at, content }: CaseStep): ProcessStep {
  return {
    process,
    tp: type,
    role,
    process_name: name,
    role_name: roles[role]!,
    utime: timeToDate(at),
    content: JSON.stringify(content),
  }
}

export function caseInfo(one: Case, now: number): AfterSalesInfo {
  const { part } = partOf(one)
  const merchant = store.merchants.get(part.merchantId)!
  const isOpen = one.status === Outcome.open
  const isToReturn = isOpen && one.process !== Process.merchant
  return {
    info: {
      ...state(one),
      order_id: part.id,
      process: isOpen ? one.process : 0,
      remaining_time: isOpen ? Math.max(0, one.stepUntil - now) : 0,
      reason: one.reason,
      refund_way: one.type === 3 ? '更换商品' : '原路退回',
      ctime: timeToDate(one.at),
      bill_reship: isToReturn ? { reship_id: one.id } : null,
    },
    reship_user: {
      logi_code: one.parcel?.company ?? '',
      logi_no: one.parcel?.number ?? '',
      ctime: one.parcel ? timeToDate(one.parcel.at) : '',
      address_info: isToReturn
        ? {
            id: merchant.id,
            address: `${merchant.shipFrom}${merchant.name}退货仓`,
            name: '售后组',
            mobile: merchant.mobile,
          }
        : null,
    },
    reship_merchant: { logi_code: '', logi_no: '', ctime: '' },
    process_history: one.steps.map((step) => processStep(one, step)),
  }
}
