import { listToTree, type ShopNode } from '../cart/shopTree'
import { lineAmount, type CouponChoice } from '../coupon/stacking'
import { Delivery } from '@/contract/delivery'
import { sum, toCents, toYuan, type Cents, type Yuan } from '../money'
import { redPacketDeduction } from '../redPacket'
import { unitPrice, type OrderRow } from './orderList'
import { NO_LIMITS, type OrderLimits } from './limits'
import { NO_DISCOUNTS, type Discounts, type Purchase } from './purchaseKinds'

/** Reply of `goods.getcostfreight` for one shop. */
export interface FreightQuote {
  cost_freight: Yuan
  /** Amount from which the freight is free; 0 for none. */
  goodsmoney: Yuan
}

/** An order before it is placed, with everything that its amounts depend on. */
export interface Checkout {
  purchase: Purchase
  rows: OrderRow[]
  /** Delivery method of the order. Cart lines have their own. */
  delivery: number
  /** By merchant id. */
  quotes: Record<number, FreightQuote | undefined>
  /** Limits in the last reply. Without a reply no discount is deducted. */
  limits: OrderLimits | null
  coupons: { shops: CouponChoice[]; platform: CouponChoice }
  redPacket: { balance: Cents; isOn: boolean }
}

export const shopsOf = (rows: OrderRow[]): ShopNode<OrderRow>[] => listToTree(rows)

export function initialDelivery([first]: OrderRow[]): number {
  const method = first?.g_ship_method || first?.ship_method || Delivery.parcel
  return method === Delivery.either ? Delivery.parcel : method
}

/**
 * Delivery method of a row. Cart lines that can be sent or collected are sent: the cart is the place to choose
 * collection.
 */
export function deliveryMethodOf(
  row: OrderRow,
  { purchase, delivery }: Pick<Checkout, 'purchase' | 'delivery'>,
) {
  if (row.ship_method !== Delivery.either) return row.ship_method
  return purchase.isCart ? Delivery.parcel : delivery
}

/** Delivery methods that need no address. Cards can have one, because some shops send them on paper. */
const UNSENT: readonly number[] = [Delivery.store, Delivery.none]

type Sent = Pick<Checkout, 'purchase' | 'delivery' | 'rows'>

export function isSentToBuyer(checkout: Sent) {
  const { purchase, rows } = checkout
  return purchase.asksAddress && rows.some((row) => !UNSENT.includes(deliveryMethodOf(row, checkout)))
}

/** Cards can do without an address, because they also arrive in the app. */
export const requiresAddress = (checkout: Sent) =>
  isSentToBuyer({ ...checkout, rows: checkout.rows.filter((row) => row.ship_method !== Delivery.card) })

/** False if the rows have neither an invoice nor a message. */
export function canHaveNotes(checkout: Sent) {
  return checkout.rows.some((row) => deliveryMethodOf(row, checkout) !== Delivery.none)
}

export function splitDeliverable(rows: OrderRow[], { unreachable }: OrderLimits = NO_LIMITS) {
  const cannot = ({ products }: OrderRow) => !!unreachable[products.merchant_id]?.includes(products.id)
  return { rows: rows.filter((row) => !cannot(row)), undeliverable: rows.filter(cannot) }
}

export function allowedDiscounts({ purchase, rows, limits }: Checkout): Discounts {
  const { discounts } = purchase
  const { discounts: open } = limits ?? { discounts: NO_DISCOUNTS }
  return {
    shop: discounts.shop && open.shop,
    platform: discounts.platform && open.platform,
    redPacket: discounts.redPacket && open.redPacket && rows.every((row) => row.can_use_red_packet !== 2),
  }
}

/** Shops that may charge freight, with the amount on which it depends. */
export function freightShops(checkout: Checkout): { merchant_id: number; total_money: Yuan }[] {
  if (checkout.purchase.freight === 'free') return []
  return shopsOf(checkout.rows)
    .filter((shop) => isSentToBuyer({ ...checkout, rows: shop.children }))
    .map((shop) => ({
      merchant_id: shop.products.merchant_id,
      total_money: toYuan(sum(shop.children.map(lineAmount))),
    }))
}

/** Until the limits are known, a purchase with `isLimited` shows none. */
export function offeredDiscounts(checkout: Checkout): Discounts {
  const { limits, purchase } = checkout
  return allowedDiscounts({ ...checkout, limits: limits ?? (purchase.isLimited ? null : NO_LIMITS) })
}

function freightOf(shop: ShopNode<OrderRow>, goods: Cents, checkout: Checkout): Cents {
  if (checkout.purchase.freight === 'free' || !isSentToBuyer({ ...checkout, rows: shop.children })) return 0
  const quote = checkout.quotes[shop.products.merchant_id]
  const freeFrom = toCents(quote?.goodsmoney)
  const freeAbove = toCents(shop.free_goods_money)
  const isFree = (freeFrom > 0 && goods >= freeFrom) || (freeAbove > 0 && goods > freeAbove)
  return isFree ? 0 : toCents(quote?.cost_freight)
}

export interface ShopTotals {
  merchant_id: number
  goods: Cents
  freight: Cents
  discount: Cents
  subtotal: Cents
}

export type CheckoutTotals = ReturnType<typeof checkoutTotals>

export function checkoutTotals(checkout: Checkout) {
  const { purchase, rows, coupons, redPacket } = checkout
  const allowed = allowedDiscounts(checkout)
  const shops = shopsOf(rows).map((shop, index): ShopTotals => {
    const goods = sum(shop.children.map(lineAmount))
    const freight = freightOf(shop, goods, checkout)
    const discount = allowed.shop ? (coupons.shops[index]?.amount ?? 0) : 0
    return {
      merchant_id: shop.products.merchant_id,
      goods,
      freight,
      discount,
      subtotal: goods + freight - discount,
    }
  })
  const goods = sum(rows.map((row) => unitPrice(row) * row.nums))
  const freight = sum(shops.map((shop) => shop.freight))
  const shopDiscount = sum(shops.map((shop) => shop.discount))
  const platformDiscount = allowed.platform ? coupons.platform.amount : 0
  const price = purchase.price ?? goods - shopDiscount - platformDiscount

  /** Possible discount of the red packet; `deduction` is the one that is used. */
  const deductible = allowed.redPacket ? redPacketDeduction(redPacket.balance, price, shops.length) : 0
  const deduction = redPacket.isOn ? deductible : 0
  const total = price - deduction + (purchase.freight === 'now' ? freight : 0)
  return {
    shops,
    goods,
    freight,
    shopDiscount,
    platformDiscount,
    deductible,
    deduction,
    payable: rows.length ? Math.max(total, 1) : 0,
  }
}
