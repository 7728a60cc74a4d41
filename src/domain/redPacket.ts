import type { Cents } from './money'

/** Orders up to this amount cannot use the red packet. */
export const RED_PACKET_MINIMUM: Cents = 500

/**
 * Discount of the red packet on an order; 0 if it cannot be used. `payable`: amount after coupons, without freight. At
 * least one cent per shop is left to pay.
 */
export function redPacketDeduction(balance: Cents, payable: Cents, shops: number): Cents {
  return payable > RED_PACKET_MINIMUM ? Math.min(balance, payable - shops) : 0
}
