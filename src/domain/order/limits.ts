import type { PreOrder } from '@/contract/v2order'
import { toRows } from '../lists/rows'
import type { Discounts } from './purchaseKinds'

/** Limits that the server sets for an order before it is placed. */
export interface OrderLimits {
  /** SKUs that cannot be sent to the address, by merchant id. */
  unreachable: Record<number, number[] | undefined>
  discounts: Discounts
}

export const NO_LIMITS: OrderLimits = {
  unreachable: {},
  discounts: { shop: true, platform: true, redPacket: true },
}

export function readPreOrder(reply: PreOrder): OrderLimits {
  const { jd_api_check, is_seckill, store_coupon, platform_coupon, redpacket } = reply
  const shops = Object.entries(jd_api_check ?? {})
  return {
    unreachable: Object.fromEntries(shops.map(([shop, skus]) => [shop, toRows(skus).map(Number)])),
    discounts:
      is_seckill === 1
        ? { shop: store_coupon === 1, platform: platform_coupon === 1, redPacket: redpacket === 1 }
        : NO_LIMITS.discounts,
  }
}
