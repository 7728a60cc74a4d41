import { ClaimType, OrderStatus, OrderType, Reasons } from '@/contract/codes'
import { Delivery } from '@/contract/delivery'
import type { AfterSalesRequest } from '@/contract/order'
import { sum, toCents } from '../money'
import type { PhotoSet } from '../photos'
import { openCodes, openPiecesOf, type ClaimedLine } from './afterSales'
import { priceOfPieces } from './pieces'

/** Form for an after-sales claim. Its fields depend on what was bought. */

const RECEIVED = 2
const HANDED_OVER: number[] = [OrderStatus.done, OrderStatus.evaluated]

export interface ClaimQuery {
  title?: string
  type?: string
  order_type?: string
  product_status?: string
  ship_method?: string
}

interface Variant {
  /** Code of the list of reasons, if it is not the one for the type of the claim. */
  reasons?: number
  /** The only possible reason. The form then needs no description and no pictures. */
  reason?: string
  /** Whether the user has to say if the goods have arrived. */
  needsState?(line: ClaimedLine): boolean
  /** State of the goods that is selected at first. */
  stateOf?(line: ClaimedLine): number
  /** Set if goods are never sent back. */
  isKept?: true
}

const goods: Variant = { needsState: ({ order_status }) => order_status === OrderStatus.shipped }
const codes: Variant = {}
const variants: Record<number, Variant | undefined> = {
  [OrderType.couponPack]: { reason: '多拍、错拍、不想要', isKept: true },
  [OrderType.food]: {
    reasons: Reasons.dish,
    needsState: () => true,
    stateOf: ({ order_status }) => (HANDED_OVER.includes(order_status) ? RECEIVED : 1),
    isKept: true,
  },
}

export interface ClaimForm {
  title: string
  type: number
  variant: Variant
  /** 1 for unused codes, 2 for used ones, 0 if there are no codes. */
  codeState: number
  isReturn: boolean
  reasons: number
}

export function claimForm({ title, type, order_type, product_status, ship_method }: ClaimQuery): ClaimForm {
  const isOfCodes = Number(ship_method) === Delivery.store
  const variant = variants[Number(order_type)] ?? (isOfCodes ? codes : goods)
  const kind = Number(type)
  return {
    title: `申请${title || '售后'}`,
    type: kind,
    variant,
    codeState: isOfCodes ? Number(product_status) : 0,
    isReturn: kind !== ClaimType.refund && !variant.isKept,
    reasons: variant.reasons ?? kind,
  }
}

export const GOODS_STATES = [
  { text: '已收到货', product_status: RECEIVED },
  { text: '未收到货', product_status: 1 },
]

export const goodsStateText = (status?: number) =>
  GOODS_STATES.find(({ product_status }) => product_status === status)?.text ?? ''

/** Input of the user for one line. */
export interface ClaimEntry {
  line: ClaimedLine
  /** Maximum number of pieces; `s_num` is the chosen one. */
  maxPieces: number
  s_num: number
  s_reason: string
  /** 0 if no state is selected. */
  product_status: number
  s_text: string
  s_images: PhotoSet
}

function maxPiecesOf({ codeState }: ClaimForm, line: ClaimedLine) {
  if (!codeState) return line.can_aftersales_count
  const { used, unused } = openCodes(line)
  if (codeState !== RECEIVED) return unused
  return line.$select_verify_log ? openPiecesOf(line, line.$select_verify_log) : used
}

export function claimEntry(form: ClaimForm, line: ClaimedLine, s_images: PhotoSet): ClaimEntry {
  const most = Math.max(0, Number(maxPiecesOf(form, line)) || 0)
  return {
    line,
    maxPieces: most,
    s_num: Math.min(1, most),
    s_reason: form.variant.reason ?? '',
    product_status: form.variant.stateOf?.(line) ?? 0,
    s_text: '',
    s_images,
  }
}

export const asksForState = ({ variant }: ClaimForm, { line }: ClaimEntry) => !!variant.needsState?.(line)

export function findMissingInput(form: ClaimForm, entry: ClaimEntry): string | undefined {
  if (!entry.s_num) return '无可申请数量'
  if (asksForState(form, entry) && !entry.product_status) return '请选择货品状态'
  if (!entry.s_reason) return '请选择申请理由'
  if (form.variant.reason) return
  if (!entry.s_text.trim()) return '请填写问题描述'
  if (!entry.s_images.all.length) return '请至少选择一张图片'
}

export function claimRequest(form: ClaimForm, entries: ClaimEntry[]): AfterSalesRequest {
  const { order_id, merchant_id } = entries[0]!.line
  return {
    type: form.type,
    order_id,
    merchant_id,
    items: entries.map(({ line, s_num, s_reason, s_text, s_images, product_status }) => ({
      id: line.id,
      product_id: line.product_id,
      ...(form.codeState === RECEIVED &&
        line.$select_verify_log && { verify_log_id: line.$select_verify_log.id }),
      product_status: form.codeState || product_status || RECEIVED,
      nums: s_num,
      reason: s_reason,
      remark: s_text,
      refund: 0,
      images: s_images.all.map(({ n_path }) => n_path).join(','),
    })),
  }
}

/** All lines, with the pieces that can still be claimed after this claim. */
export function subtractClaim(lines: ClaimedLine[], entries: ClaimEntry[]): ClaimedLine[] {
  return lines.map((line) => {
    const claimed = entries.find((entry) => entry.line.id === line.id)?.s_num ?? 0
    const can_aftersales_count = line.can_aftersales_count - claimed
    return {
      ...line,
      can_aftersales_count,
      can_add_aftersales: can_aftersales_count > 0 ? line.can_add_aftersales : 0,
    }
  })
}

export const refundOf = ({ line, s_num }: ClaimEntry) => priceOfPieces(line.aftersales_item_price, s_num)

export const redPacketOf = ({ line, s_num }: ClaimEntry) =>
  s_num === line.nums ? toCents(line.red_packet_pmt) : priceOfPieces(line.item_red_packet_pmt, s_num)

export const totalsOf = (entries: ClaimEntry[]) => ({
  all_price: sum(entries.map(refundOf)),
  all_red_pack: sum(entries.map(redPacketOf)),
  all_num: sum(entries.map(({ s_num }) => s_num)),
})
