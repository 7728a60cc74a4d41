import type { GoodsOrder } from '@/contract/userlive'

export type OrderKey = 'g.price' | 'a.commission'

/** A tap on what goods are ordered by: the dearest first, the cheapest first, the shop's own order again. */
export function nextOrder(order: GoodsOrder | undefined, key: OrderKey): GoodsOrder | undefined {
  if (order === `${key} asc`) return undefined
  return order === `${key} desc` ? `${key} asc` : `${key} desc`
}
