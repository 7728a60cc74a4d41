import { ClaimType } from '../../src/contract/codes'
import type { AfterSalesInfo, CaseState, ListedCase, ProcessStep } from '../../src/contract/order'
import { toYuan } from '../../src/domain/money'
import { timeToDate } from '../../src/domain/time'
import { bookedHotel, bookedStay } from '../hotel/wire'
import { store } from '../store'
import { canClaim } from './kinds'
import { Outcome, partOf, Process, returnAddress, Role } from './cases'
import { paidFor, partAmount } from './orders'
import { wireLine } from './wire'
import type { Case, CaseStep } from './records'

const typeNames: Record<number, string> = {
  [ClaimType.refund]: '仅退款',
  [ClaimType.returnGoods]: '退货退款',
  [ClaimType.exchange]: '换货',
  [ClaimType.cancel]: '取消订单',
}

function statusTexts(one: Case, now: number): [name: string, note: string] {
  const { status, process, type, refund = 0, replacement } = one
  if (status === Outcome.done)
    return replacement
      ? ['换货完成', '新的商品已经寄出，请留意查收']
      : ['退款完成', `退款 ¥${toYuan(refund)} 已原路退回`]
  if (status === Outcome.refused) return ['商家未同意', String(one.steps[0]!.content.remark)]
  if (status === Outcome.over) {
    const { order, part } = partOf(one)
    return ['售后关闭', `申请已撤销或超时${canClaim(order, part, now) ? '，您可以重新申请' : ''}`]
  }
  if (process === Process.user)
    return ['请寄回商品', `商家已同意${typeNames[type]}，请在时限内寄回并填写快递单号`]
  if (process === Process.returning) return ['等待商家收货', '商家收到商品后会尽快处理']
  return ['等待商家处理', '商家会尽快审核您的申请']
}

function caseState(one: Case, now: number): CaseState {
  const { order, part } = partOf(one)
  const [user_status_name, user_process_note] = statusTexts(one, now)
  const chosen =
    one.type === ClaimType.cancel ? part.lines.map(({ id, nums }) => ({ lineId: id, nums })) : one.items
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

export function listedCase(one: Case, now: number): ListedCase {
  const { order, part } = partOf(one)
  return {
    ...caseState(one, now),
    merchant_name: store.merchants.get(part.merchantId)!.name,
    order_info: { order_type: order.type, order_amount: toYuan(partAmount(part)) },
    ...(part.stay && { hotel: bookedStay(part, part.stay) }),
  }
}

function roleNames(one: Case): Record<number, string> {
  const { order, part } = partOf(one)
  return {
    [Role.user]: store.users.find(({ id }) => id === order.userId)?.nickname ?? '买家',
    [Role.merchant]: store.merchants.get(part.merchantId)!.name,
    [Role.platform]: '澜禾汇',
  }
}

const processStep = (
  { type }: Case,
  names: Record<number, string>,
  { process, role, name, at, content }: CaseStep,
): ProcessStep => ({
  process,
  tp: type,
  role,
  process_name: name,
  role_name: names[role]!,
  utime: timeToDate(at),
  content: JSON.stringify(content),
})

const parcelFields = (parcel?: { company: string; number: string; at: number }) => ({
  logi_code: parcel?.company ?? '',
  logi_no: parcel?.number ?? '',
  ctime: parcel ? timeToDate(parcel.at) : '',
})

export function caseInfo(one: Case, now: number): AfterSalesInfo {
  const { order, part } = partOf(one)
  const isOpen = one.status === Outcome.open
  const isToReturn = isOpen && one.process !== Process.merchant
  const parts = one.replacement ? store.orders.flatMap((order) => order.parts) : []
  const names = roleNames(one)
  return {
    info: {
      ...caseState(one, now),
      order_id: part.id,
      process: isOpen ? one.process : 0,
      remaining_time: isOpen ? Math.max(0, one.stepUntil - now) : 0,
      reason: one.reason,
      refund_way: one.type === ClaimType.exchange && one.refund === undefined ? '更换商品' : '原路退回',
      ctime: timeToDate(one.at),
      bill_reship: isToReturn ? { reship_id: one.id } : null,
      ...(part.stay && {
        order_info: {
          hotel: bookedHotel(part),
          hotel_order: { ...bookedStay(part, part.stay), merchant_id: part.merchantId },
          orders: [{ products: part.lines.map((line) => wireLine(order, part, line)) }],
        },
      }),
    },
    reship_user: { ...parcelFields(one.parcel), address_info: isToReturn ? returnAddress(part) : null },
    reship_merchant: parcelFields(parts.find(({ id }) => id === one.replacement)?.goods?.parcel),
    process_history: one.steps.map((step) => processStep(one, names, step)),
  }
}
