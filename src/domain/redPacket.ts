import type { Cents } from './money'

/** Orders up to this amount cannot use the red packet. */
export const RED_PACKET_MINIMUM: Cents = 500

/**
 * What the red packet takes off an order; 0 when it cannot be used. `payable` is the order after its coupons and
 * without freight. Every shop's part keeps at least one cent to pay.
 */
export function redPacketDeduction(balance: Cents, payable: Cents, shops: number): Cents {
  return payable > RED_PACKET_MINIMUM ? Math.min(balance, payable - shops) : 0
}
