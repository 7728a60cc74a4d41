import { OrderType } from '../../src/contract/codes'
import type { TableOrder } from '../../src/contract/v2foods'
import { toYuan } from '../../src/domain/money'
import { isUnpaid, linesOf } from '../buying/orders'
import type { Order } from '../buying/records'
import { store, type User } from '../store'

/** Seconds until the kitchen accepts dishes for a table that pays at the end. */
const ACCEPT_DELAY = 15

/** Whether the table pays at the end: its order has no deadline. */
export const isPaidAtEnd = ({ dues }: Order) => !dues[0]!.until

/** The user's unpaid order at a table that pays at the end. Other users cannot see it, even if they know the table. */
export function orderAtTable(user: User | null, merchantId: number, table: string): Order | undefined {
  return store.orders.find(
    (order) =>
      order.type === OrderType.food &&
      order.userId === user?.id &&
      isUnpaid(order) &&
      isPaidAtEnd(order) &&
      order.parts[0]!.merchantId === merchantId &&
      Boolean(table) &&
      order.parts[0]!.meal!.table === table,
  )
}

export function openTableOrder(
  user: User | null,
  merchantId: number,
  table: string,
  now: number,
): TableOrder | null {
  const order = orderAtTable(user, merchantId, table)
  if (!order) return null
  const last = order.parts[0]!.meal!.batches.at(-1)?.at ?? order.at
  return {
    order_id: order.id,
    order_info: { food_status: now >= last + ACCEPT_DELAY ? 1 : 6 },
    pici: linesOf(order).map(({ dish, image, name, price, spec, nums }) => ({
      pici: dish!.batch,
      image_url: image,
      name,
      price: toYuan(price),
      addon: spec,
      nums,
    })),
  }
}
