import { api } from '@/config/api'
import { knownUser } from '@/config/session'
import type { UserCoupon } from '@/contract/v2coupon'
import { toCents, type Cents } from '@/domain/money'
import { freightShops, offeredDiscounts, type Checkout, type FreightQuote } from '@/domain/order/checkout'
import { readPreOrder, type OrderLimits } from '@/domain/order/limits'
import { preOrderRequest, type OrderNotes } from '@/domain/order/request'
import type { Destination } from '../addressChoice'

type Quotes = Record<number, FreightQuote>

/** All that the backend has to say about an order before it is placed. */
interface Answers {
  limits: OrderLimits
  quotes: Quotes
  /** Null: they could not be had. */
  userCoupons: UserCoupon[] | null
  balance: Cents
}

/** Why the order cannot be placed as it is, and what helps. */
export interface Problem {
  text: string
  /** The order that holds these goods already. */
  placed?: string
  /** Asking again does not. */
  isFinal?: boolean
}

/** The coupons and the red packet of the shopper, where an order of these goods may use them. */
export function fetchDiscounts(checkout: Checkout) {
  const { shop, platform, redPacket } = offeredDiscounts(checkout)
  return Promise.all([
    shop || platform ? api.v2coupon_usercoupon({ is_group_by: 1 }) : { data: [] },
    redPacket && api.user_info(),
  ])
}

/**
 * Null: there was no answer, as the shopper was told. `address` is null where nothing is sent. `means` have been asked
 * for already, unless only the pre-order tells which there are.
 */
export async function fetchCheckoutData(
  checkout: Checkout,
  notes: OrderNotes,
  address: Destination | null,
  means?: ReturnType<typeof fetchDiscounts>,
): Promise<Answers | { problem: Problem } | null> {
  if (address && !Number(address.area_id)) return { problem: { text: '请重新选择地址信息' } }

  const [reply, quotes] = await Promise.all([
    api.v2order_pre(preOrderRequest(checkout, { ...notes, address: address?.id ?? 0 })),
    address ? askFreight(checkout, address.area_id) : {},
  ])
  if (!reply || !quotes) return null
  if (!reply.status) {
    const { msg: text, placed_order_id: placed, is_final } = reply
    return { problem: { text, placed, isFinal: !!is_final } }
  }

  const limits = readPreOrder(reply.data)
  const [coupons, user] = await (means ?? fetchDiscounts({ ...checkout, limits }))
  const owner = user ? user.data : knownUser()
  return {
    limits,
    quotes,
    userCoupons: coupons ? coupons.data : null,
    balance: toCents(owner?.red_packet_amt ?? 0),
  }
}

async function askFreight(checkout: Checkout, area_id: number): Promise<Quotes | null> {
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
