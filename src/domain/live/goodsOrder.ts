import type { GoodsOrder } from '@/contract/userlive'

export type OrderKey = 'g.price' | 'a.commission'

/** Returns the order after a tap on a sort key: highest first, lowest first, then the default order. */
export function nextOrder(order: GoodsOrder | undefined, key: OrderKey): GoodsOrder | undefined {
  if (order === `${key} asc`) return undefined
  return order === `${key} desc` ? `${key} asc` : `${key} desc`
}
