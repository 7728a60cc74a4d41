import { ClaimType } from '@/contract/codes'
import type { CodeUse, OrderLine } from '@/contract/order'
import type { SubOrder } from './details'

/** An after-sales claim in the codes of the request. `product_status`: whether the collection codes were used. */
export interface Claim {
  text: string
  type: number
  product_status?: number
}

/** A first choice before the form opens, and the claims that it allows. */
export interface ClaimChoice {
  text: string
  isDisabled: boolean
  claims: Claim[]
}

const refund: Claim = { text: '仅退款', type: ClaimType.refund }
const returnGoods: Claim = { text: '退货退款', type: ClaimType.returnGoods }
const exchange: Claim = { text: '换货', type: ClaimType.exchange }

const UNUSED = { product_status: 1 }
const USED = { product_status: 2 }

/** Goods that were sent in an exchange cannot be exchanged again. */
export function goodsChoices(order?: SubOrder): ClaimChoice[] {
  const cannot = (claim: Claim) => claim === exchange && !!order?.refer_order_id
  return [refund, returnGoods, exchange].map((claim) => ({
    text: claim.text,
    isDisabled: cannot(claim),
    claims: [claim],
  }))
}

/** Numbers of collection codes of a line without an open or settled after-sales claim. */
export function openCodes(line: OrderLine) {
  const unused = line.wait_verify - line.aftersales_wait_verify
  return { unused, used: line.total_verify - line.aftersales_total_verify - unused }
}

/** Choices for goods that are collected with codes: a claim is for unused or for used ones. */
export function codeChoices(lines: OrderLine[], order?: SubOrder): ClaimChoice[] {
  const isDisabled = (state: 'unused' | 'used') =>
    lines.length > 0 && lines.every((line) => openCodes(line)[state] <= 0)
  return [
    { text: '待核销', isDisabled: isDisabled('unused'), claims: [{ ...refund, ...UNUSED }] },
    {
      text: '已核销',
      isDisabled: isDisabled('used'),
      claims: (order?.is_refund_only ? [refund] : [refund, returnGoods]).map((claim) => ({
        ...claim,
        ...USED,
      })),
    },
  ]
}

/** Pieces of one collection that can still be claimed. */
export const openPieces = ({ nums, aftersales_nums }: CodeUse) => nums - aftersales_nums

/** Pieces of a line from one collection that can still be claimed. Some servers send only their sum for all lines. */
export function openPiecesOf(line: OrderLine, use: CodeUse) {
  return use.open_items
    ? (use.open_items.find(({ id }) => id === line.id)?.nums ?? 0)
    : Math.min(openCodes(line).used, openPieces(use))
}

export interface ClaimedLine extends OrderLine {
  order_id: string
  merchant_id: number
  order_status: number
  /** The collection to which the claim is limited, if there is one. */
  $select_verify_log?: CodeUse | null
}

/** The given line of the orders, or all of their lines. */
export function claimedLines(orders: SubOrder[], line?: OrderLine): ClaimedLine[] {
  const { order_status } = orders[0]!
  return orders.flatMap(({ order_id, merchant_id, products }) =>
    products
      .filter(({ id }) => !line || id === line.id)
      .map((one) => ({
        ...one,
        order_id: one.order_id ?? order_id,
        merchant_id: one.merchant_id ?? merchant_id,
        order_status,
      })),
  )
}
