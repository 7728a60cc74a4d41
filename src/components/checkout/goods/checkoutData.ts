import { api } from '@/config/api'
import { savedUser } from '@/config/session'
import type { UserCoupon } from '@/contract/v2coupon'
import { toCents, type Cents } from '@/domain/money'
import { freightShops, offeredDiscounts, type Checkout, type FreightQuote } from '@/domain/order/checkout'
import { readPreOrder, type OrderLimits } from '@/domain/order/limits'
import { preOrderRequest, type OrderNotes } from '@/domain/order/request'
import type { Destination } from '../addressChoice'

type Quotes = Record<number, FreightQuote>

interface CheckoutData {
  limits: OrderLimits
  quotes: Quotes
  /** Null if they could not be loaded. */
  userCoupons: UserCoupon[] | null
  balance: Cents
}

/** Why the order cannot be placed, and what the user can do about it. */
export interface Problem {
  text: string
  /** Id of an order that already contains some of the goods. */
  orderId?: string
  /** The checkout offers no retry. */
  isFinal?: boolean
}

/** Fetches the coupons and the red packet balance of the user, if an order of these goods may use them. */
export function fetchDiscounts(checkout: Checkout) {
  const { shop, platform, redPacket } = offeredDiscounts(checkout)
  return Promise.all([
    shop || platform ? api.v2coupon_usercoupon({ is_group_by: 1 }) : { data: [] },
    redPacket && api.user_info(),
  ])
}

/**
 * Resolves to null if the pre-order or the freight could not be loaded. `address` is null if the user has none, or
 * if nothing is shipped. `discounts` is the running request for the coupons and the red packet. Without it, they are
 * requested after the pre-order, whose limits decide which of them apply.
 */
export async function fetchCheckoutData(
  checkout: Checkout,
  notes: OrderNotes,
  address: Destination | null,
  discounts?: ReturnType<typeof fetchDiscounts>,
): Promise<CheckoutData | { problem: Problem } | null> {
  if (address && !Number(address.area_id)) return { problem: { text: '请重新选择地址信息' } }

  const [reply, quotes] = await Promise.all([
    api.v2order_pre(preOrderRequest(checkout, { ...notes, address: address?.id ?? 0 })),
    address ? fetchFreight(checkout, address.area_id) : {},
  ])
  if (!reply || !quotes) return null
  if (!reply.status) {
    const { msg: text, placed_order_id: placed, is_final } = reply
    return { problem: { text, orderId: placed, isFinal: !!is_final } }
  }

  const limits = readPreOrder(reply.data)
  const [coupons, user] = await (discounts ?? fetchDiscounts({ ...checkout, limits }))
  const owner = user ? user.data : savedUser()
  return {
    limits,
    quotes,
    userCoupons: coupons ? coupons.data : null,
    balance: toCents(owner?.red_packet_amt ?? 0),
  }
}

async function fetchFreight(checkout: Checkout, area_id: number): Promise<Quotes | null> {
  const shops = freightShops(checkout)
  const replies = await Promise.all(
    shops.map(({ merchant_id, total_money }) =>
      api.goods_getcostfreight({ area_id, merchant_id, total_money }),
    ),
  )
  const quotes: Quotes = {}
  for (const [index, reply] of replies.entries()) {
    if (!reply) return null
    quotes[shops[index]!.merchant_id] = reply.data
  }
  return quotes
}
