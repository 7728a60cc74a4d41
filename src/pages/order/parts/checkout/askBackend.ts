import { api } from '@/config/api'
import { db } from '@/config/db'
import type { ShipAddress } from '@/contract/user'
import type { UserCoupon } from '@/contract/v2coupon'
import type { PreOrder } from '@/contract/v2order'
import { toCents, type Cents } from '@/domain/money'
import {
  allowedDiscounts,
  freightShops,
  needsAddress,
  type Checkout,
  type FreightQuote,
} from '@/domain/order/checkout'
import { preOrderRequest, type OrderNotes } from '@/domain/order/request'

/** All that the backend has to say about an order before it is placed. */
export interface Answers {
  address: ShipAddress | null
  preOrder: PreOrder
  quotes: Record<number, FreightQuote>
  userCoupons: UserCoupon[]
  balance: Cents
}

/** Why the order cannot be placed as it is. Nothing: there was no answer, as the shopper was told. */
export interface Problem {
  address?: ShipAddress | null
  problem: string
}

export async function askBackend(checkout: Checkout, notes: OrderNotes): Promise<Answers | Problem> {
  const address = needsAddress(checkout) ? await findAddress(notes.address) : null
  if (address === undefined) return { problem: '' }
  if (address && !Number(address.area_id)) return { address, problem: '请重新选择地址信息' }

  const [reply, quotes] = await Promise.all([
    api.v2order_pre(preOrderRequest(checkout, { ...notes, address: address?.id ?? 0 })),
    address ? askFreight(checkout, address.area_id) : {},
  ])
  if (!reply || !quotes) return { address, problem: '' }
  if (!reply.status) return { address, problem: reply.msg }

  const { data: preOrder } = reply
  const allowed = allowedDiscounts({ ...checkout, preOrder })
  // Only now: the pre-order frees the coupons and the red packet of an order whose reply got lost.
  const [coupons, user] = await Promise.all([
    (allowed.shop || allowed.platform) && api.v2coupon_usercoupon({ is_group_by: 1 }),
    allowed.redPacket && api.user_info(),
  ])
  const owner = user ? user.data : db.get('userInfo')
  return {
    address,
    preOrder,
    quotes,
    userCoupons: coupons ? coupons.data : [],
    balance: toCents(owner ? owner.red_packet_amt : 0),
  }
}

/** The wanted address if there still is one, else the default one, else any. */
async function findAddress(wanted: number) {
  const reply = await api.user_getusership()
  if (!reply) return undefined
  const { data: known } = reply
  return known.find(({ id }) => id === wanted) ?? known.find(({ is_def }) => is_def === 1) ?? known[0] ?? null
}

async function askFreight(checkout: Checkout, area_id: number) {
  const shops = freightShops(checkout)
  const replies = await Promise.all(
    shops.map(({ merchant_id, total_money }) =>
      api.goods_getcostfreight({ area_id, merchant_id, total_money }),
    ),
  )
  const quotes: Answers['quotes'] = {}
  for (const [index, reply] of replies.entries()) {
    if (!reply) return null
    quotes[shops[index]!.merchant_id] = reply.data
  }
  return quotes
}
