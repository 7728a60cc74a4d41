import type { Numbered, OrderedProduct, OrderedShop, OrderRequest } from '@/contract/v2order'
import { Delivery } from '@/contract/delivery'
import { isPhoneNumber } from '../text'
import {
  allowedDiscounts,
  checkoutTotals,
  deliveryMethodOf,
  isSentToBuyer,
  requiresAddress,
  shopsOf,
  type Checkout,
} from './checkout'
import type { OrderRow } from './orderList'

export interface Invoice {
  /** 2 personal, 3 company. Missing if the user wants no invoice. */
  type?: number
  name?: string
  /** The company's tax number. */
  code?: string
  tax_email?: string
}

export function invoiceText({ type, name = '' }: Invoice = {}) {
  if (!type) return '不开发票'
  return `${Number(type) === 2 ? '个人' : '企业'}-${name}`
}

export interface OrderNotes {
  /** Id of the chosen address; 0 if there is none. */
  address: number
  /** By merchant id. */
  memos: Record<number, string | undefined>
  invoices: Record<number, Invoice | undefined>
  /** Message to the receiver of a gift. */
  blessing: string
  /**
   * Unix seconds that identify the purchase. A retry after a lost reply sends the same value, so that the server does
   * not create a second order. Price requests have another value, because a pre-order with the same one can cancel the
   * order.
   */
  startedAt: number
}

export const DEFAULT_BLESSING = '感谢有你，送你一份满满心意！'

const numbered = <Entry>(entries: Entry[]): Numbered<Entry> => ({ ...entries }) as unknown as Numbered<Entry>
const joinIds = (records: { record: { id: number } }[] = []) =>
  records.map(({ record }) => record.id).join(',')

export const WRONG_PHONE = '请正确填写手机号'

export function findOrderProblem(checkout: Checkout, { address }: OrderNotes): string {
  const { purchase, rows } = checkout
  const collected = rows.filter((row) => deliveryMethodOf(row, checkout) === Delivery.store)
  if (!purchase.isCart && collected.length && !rows[0]!.select_store) return '选择门店地址'
  if (purchase.isCart && collected.some((row) => !row.store_id)) return '获取门店信息失败'
  if (!collected.every((row) => isPhoneNumber(row.verify_mobile))) return WRONG_PHONE
  return requiresAddress(checkout) && !address ? '请添加地址' : ''
}

function orderedProduct(row: OrderRow, checkout: Checkout): OrderedProduct {
  const { isCart } = checkout.purchase
  const ship_method = isCart ? row.ship_method : deliveryMethodOf(row, checkout)
  const product = { product_id: row.products.id, nums: row.nums, ship_method }
  if (!isCart) return product
  return {
    ...product,
    ...(ship_method === Delivery.store && { store_id: row.store_id, verify_mobile: row.verify_mobile }),
    is_markup_sku: row.is_markup_sku ?? 0,
    ...(row.markup_id && { markup_id: row.markup_id }),
    cart_id: row.id,
  }
}

/** The request `v2order.create`. */
export function orderRequest(checkout: Checkout, notes: OrderNotes): OrderRequest {
  const { purchase, rows, delivery, coupons } = checkout
  const allowed = allowedDiscounts(checkout)
  const shops = shopsOf(rows)
  const [first] = rows
  const store = !purchase.isCart && delivery === Delivery.store ? first?.select_store : null

  const shopEntry = (shop: (typeof shops)[number], index: number): OrderedShop => {
    const { merchant_id } = shop.products
    const invoice = notes.invoices[merchant_id] ?? purchase.noInvoice
    const words = {
      memo: notes.memos[merchant_id] ?? '',
      blessing: notes.blessing || DEFAULT_BLESSING,
      '': '',
    }
    return {
      merchant_id,
      ...(invoice && {
        tax_type: invoice.type ?? '',
        tax_name: invoice.name ?? '',
        tax_code: invoice.code ?? '',
        tax_email: invoice.tax_email ?? '',
      }),
      coupon_ids: allowed.shop ? joinIds(coupons.shops[index]?.coupons) : '',
      memo: words[purchase.textKind],
      products: numbered(shop.children.map((row) => orderedProduct(row, checkout))),
    }
  }

  return {
    is_use_red_pck: checkoutTotals(checkout).deduction > 0,
    receipt_type: 1,
    uship_id: isSentToBuyer(checkout) ? notes.address : 0,
    goodsinfo: numbered(shops.map(shopEntry)),
    init_ts: notes.startedAt,
    order_type: purchase.type,
    platform_coupon_ids: allowed.platform ? joinIds(coupons.platform.coupons) : '',
    ...(purchase.source && { source_type: purchase.source.type, source_type_id: purchase.source.id }),
    ...(purchase.isCart && {
      cart_ids: shops.flatMap((shop) => shop.children.map((row) => row.id)).join(','),
    }),
    ...(store && { store_id: store.id, verify_mobile: rows.at(-1)!.verify_mobile }),
    ...(!purchase.isCart && rows.length <= 1 && { ship_method: delivery }),
    ...purchase.fields(rows),
  }
}

/** The request `v2order.pre`: the same order without discounts and messages. */
export function preOrderRequest(checkout: Checkout, notes: OrderNotes): OrderRequest {
  const request = orderRequest({ ...checkout, limits: null }, notes)
  for (const shop of Object.values(request.goodsinfo)) shop.memo = ''
  return request
}
