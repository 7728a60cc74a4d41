import { api } from '@/config/api'
import { knownUser } from '@/config/session'
import type { ShipAddress } from '@/contract/user'
import type { UserCoupon } from '@/contract/v2coupon'
import { toCents, type Cents } from '@/domain/money'
import { allowedDiscounts, freightShops, type Checkout, type FreightQuote } from '@/domain/order/checkout'
import { readPreOrder, type OrderLimits } from '@/domain/order/limits'
import { preOrderRequest, type OrderNotes } from '@/domain/order/request'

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

/** Null: there was no answer, as the shopper was told. `address` is null where nothing is sent. */
export async function askBackend(
  checkout: Checkout,
  notes: OrderNotes,
  address: ShipAddress | null,
): Promise<Answers | { problem: Problem } | null> {
  if (address && !Number(address.area_id)) return { problem: { text: '请重新选择地址信息' } }

  const [reply, quotes] = await Promise.all([
    api.v2order_pre(preOrderRequest(checkout, notes)),
    address ? askFreight(checkout, address.area_id) : {},
  ])
  if (!reply || !quotes) return null
  if (!reply.status) {
    const { msg: text, placed_order_id: placed, is_final } = reply
    return { problem: { text, placed, isFinal: !!is_final } }
  }

  const limits = readPreOrder(reply.data)
  const allowed = allowedDiscounts({ ...checkout, limits })
  // Only now: the pre-order frees the coupons and the red packet of an order whose reply got lost.
  const [coupons, user] = await Promise.all([
    allowed.shop || allowed.platform ? api.v2coupon_usercoupon({ is_group_by: 1 }) : { data: [] },
    allowed.redPacket && api.user_info(),
  ])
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
