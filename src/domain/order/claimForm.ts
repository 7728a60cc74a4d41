import { ClaimType, OrderStatus, OrderType, Reasons } from '@/contract/codes'
import { Delivery } from '@/contract/delivery'
import type { AfterSalesRequest } from '@/contract/order'
import { sum, toCents } from '../money'
import type { PhotoSet } from '../photos'
import { openCodes, openPieces, type ClaimedLine } from './afterSales'
import { priceOfPieces } from './pieces'

/** The request for after-sales: what it asks for depends on what was bought. */

const RECEIVED = 2
const HANDED_OVER: number[] = [OrderStatus.done, OrderStatus.evaluated]

/** What the page is opened with. All of it travels as text. */
export interface ClaimQuery {
  title?: string
  type?: string
  order_type?: string
  product_status?: string
  ship_method?: string
}

interface Variant {
  /** The list of reasons, where it is not that of the claim's own kind. */
  reasons?: number
  /** The only reason there is. Nothing more has to be told then. */
  reason?: string
  /** Whether it matters if the goods have arrived. */
  asksForState?(line: ClaimedLine): boolean
  /** What is taken for granted until the shopper says otherwise. */
  stateOf?(line: ClaimedLine): number
  /** Nothing is sent back. */
  isKept?: true
}

const goods: Variant = { asksForState: ({ order_status }) => order_status === OrderStatus.shipped }
const codes: Variant = {}
const variants: Record<number, Variant | undefined> = {
  [OrderType.couponPack]: { reason: '多拍、错拍、不想要', isKept: true },
  [OrderType.food]: {
    reasons: Reasons.dish,
    asksForState: () => true,
    stateOf: ({ order_status }) => (HANDED_OVER.includes(order_status) ? RECEIVED : 1),
    isKept: true,
  },
}

export interface ClaimForm {
  title: string
  type: number
  variant: Variant
  /** 1 for codes that were not used, 2 for those that were; 0 where there are no codes. */
  codeState: number
  /** The goods go back to the shop. */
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

export const STATES = [
  { text: '已收到货', product_status: RECEIVED },
  { text: '未收到货', product_status: 1 },
]

/** What the shopper says about one goods. */
export interface ClaimEntry {
  line: ClaimedLine
  /** Pieces that can be claimed, and that are. */
  most: number
  s_num: number
  s_reason: string
  /** 0 until it is chosen. */
  product_status: number
  s_text: string
  s_images: PhotoSet
}

function mostOf({ codeState }: ClaimForm, line: ClaimedLine) {
  if (!codeState) return line.can_aftersales_count
  const { used, unused } = openCodes(line)
  if (codeState !== RECEIVED) return unused
  // Other goods may have been collected along with it.
  return line.$select_verify_log ? Math.min(used, openPieces(line.$select_verify_log)) : used
}

export function claimEntry(form: ClaimForm, line: ClaimedLine, s_images: PhotoSet): ClaimEntry {
  const most = Math.max(0, Number(mostOf(form, line)) || 0)
  return {
    line,
    most,
    s_num: Math.min(1, most),
    s_reason: form.variant.reason ?? '',
    product_status: form.variant.stateOf?.(line) ?? 0,
    s_text: '',
    s_images,
  }
}

export const asksForState = ({ variant }: ClaimForm, { line }: ClaimEntry) => !!variant.asksForState?.(line)

/** What is still missing, in the order in which the form asks for it. */
export function missing(form: ClaimForm, entry: ClaimEntry): string | undefined {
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

export const refundOf = ({ line, s_num }: ClaimEntry) => priceOfPieces(line.aftersales_item_price, s_num)

export const redPacketOf = ({ line, s_num }: ClaimEntry) =>
  s_num === line.nums ? toCents(line.red_packet_pmt) : priceOfPieces(line.item_red_packet_pmt, s_num)

export const totalsOf = (entries: ClaimEntry[]) => ({
  all_price: sum(entries.map(refundOf)),
  all_red_pack: sum(entries.map(redPacketOf)),
  all_num: sum(entries.map(({ s_num }) => s_num)),
})
