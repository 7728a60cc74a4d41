import { ClaimType } from '../../src/contract/codes'
import type { AfterSalesInfo, ClaimState, ListedClaim, ProcessStep } from '../../src/contract/order'
import { toYuan } from '../../src/domain/money'
import { ClaimStatus } from '../../src/domain/order/claimStatus'
import { timeToDate } from '../../src/domain/time'
import { bookedHotel, bookedStay } from '../hotel/wire'
import { shortName } from '../shop/goodsRecords'
import { findUser, store } from '../store'
import { canClaim } from './kinds'
import { returnAddress } from './claimDecisions'
import { partOf, Process, Role } from './claims'
import { paidFor, partAmount } from './orders'
import { goodsOf } from './terms'
import { wireLine } from './wire'
import type { Claim, ClaimStep } from './records'

const typeNames: Record<number, string> = {
  [ClaimType.refund]: '仅退款',
  [ClaimType.returnGoods]: '退货退款',
  [ClaimType.exchange]: '换货',
  [ClaimType.cancel]: '取消订单',
}

/** Says which SKUs an exchange brings; empty if they are those that the user returns. */
const describeWantedSkus = ({ items, wantedSkus = {} }: Claim) =>
  Object.values(wantedSkus)
    .map((id) => {
      const { goods, sku } = goodsOf(id)
      const name = items.length > 1 ? `“${shortName(goods)}”` : ''
      return `${name}换成“${sku.specs.join(' ')}”`
    })
    .join('，')

function statusTexts(claim: Claim, now: number): [name: string, note: string] {
  const { status, process, type, refund = 0, replacement } = claim
  if (status === ClaimStatus.done) {
    if (replacement) return ['换货完成', '新的商品已经寄出，请留意查收']
    const cause = type === ClaimType.exchange ? '要换的商品刚刚售罄，' : ''
    return ['退款完成', `${cause}退款 ¥${toYuan(refund)} 已原路退回`]
  }
  if (status === ClaimStatus.refused) return ['商家未同意', String(claim.steps[0]!.content.remark)]
  if (status === ClaimStatus.over) {
    const { order, part } = partOf(claim)
    return ['售后关闭', `申请已撤销或超时${canClaim(order, part, now) ? '，您可以重新申请' : ''}`]
  }
  if (process === Process.user)
    return [
      '请寄回商品',
      `商家已同意${describeWantedSkus(claim) || typeNames[type]}，请在时限内寄回并填写快递单号`,
    ]
  if (process === Process.returning) return ['等待商家收货', '商家收到商品后会尽快处理']
  return ['等待商家处理', '商家会尽快审核您的申请']
}

function claimState(claim: Claim, now: number): ClaimState {
  const { order, part } = partOf(claim)
  const [user_status_name, user_process_note] = statusTexts(claim, now)
  const chosen =
    claim.type === ClaimType.cancel ? part.lines.map(({ id, nums }) => ({ lineId: id, nums })) : claim.items
  return {
    aftersales_id: claim.id,
    merchant_id: part.merchantId,
    status: claim.status,
    type_name: typeNames[claim.type]!,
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

export function listedClaim(claim: Claim, now: number): ListedClaim {
  const { order, part } = partOf(claim)
  return {
    ...claimState(claim, now),
    merchant_name: store.merchants.get(part.merchantId)!.name,
    order_info: { order_type: order.type, order_amount: toYuan(partAmount(part)) },
    ...(part.stay && { hotel: bookedStay(part, part.stay) }),
  }
}

function roleNames(claim: Claim): Record<number, string> {
  const { order, part } = partOf(claim)
  return {
    [Role.user]: findUser(order.userId)?.nickname ?? '买家',
    [Role.merchant]: store.merchants.get(part.merchantId)!.name,
    [Role.platform]: '澜禾汇',
  }
}

const processStep = (
  { type }: Claim,
  names: Record<number, string>,
  { process, role, name, at, content }: ClaimStep,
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

export function claimInfo(claim: Claim, now: number): AfterSalesInfo {
  const { order, part } = partOf(claim)
  const isOpen = claim.status === ClaimStatus.open
  const isExchange = claim.type === ClaimType.exchange && claim.refund === undefined
  const isToReturn = isOpen && claim.process !== Process.merchant
  const parts = claim.replacement ? store.orders.flatMap((order) => order.parts) : []
  const names = roleNames(claim)
  return {
    info: {
      ...claimState(claim, now),
      order_id: part.id,
      process: isOpen ? claim.process : 0,
      remaining_time: isOpen ? Math.max(0, claim.stepUntil - now) : 0,
      reason: claim.reason,
      refund_way: isExchange ? describeWantedSkus(claim) || '更换商品' : '原路退回',
      ctime: timeToDate(claim.at),
      bill_reship: isToReturn ? { reship_id: claim.id } : null,
      ...(part.stay && {
        order_info: {
          hotel: bookedHotel(part),
          hotel_order: { ...bookedStay(part, part.stay), merchant_id: part.merchantId },
          orders: [{ products: part.lines.map((line) => wireLine(order, part, line)) }],
        },
      }),
    },
    reship_user: { ...parcelFields(claim.parcel), address_info: isToReturn ? returnAddress(part) : null },
    reship_merchant: parcelFields(parts.find(({ id }) => id === claim.replacement)?.goods?.parcel),
    process_history: claim.steps.map((step) => processStep(claim, names, step)),
  }
}
