import type { Cents } from './money'

/** The red packet cannot be used if no more than this is left to pay for the goods. */
export const RED_PACKET_MINIMUM: Cents = 500

/**
 * Discount of the red packet on an order; 0 if it cannot be used. `payable`: amount after coupons, without freight. At
 * least one cent per shop is left to pay.
 */
export function redPacketDeduction(balance: Cents, payable: Cents, shops: number): Cents {
  return payable > RED_PACKET_MINIMUM ? Math.min(balance, payable - shops) : 0
}
