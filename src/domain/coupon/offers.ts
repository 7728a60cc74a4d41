import type { OfferedCoupon } from '@/contract/v2coupon'
import { isForChannel } from '../channel'
import { timeToDate } from '../time'
import { maxDiscount } from './amount'
import { checkCouponCanUse } from './scope'

export const isListed = ({ is_display, client_channel_type }: OfferedCoupon, channelKey: string) =>
  Boolean(Number(is_display)) && isForChannel(client_channel_type, channelKey)

export function asClaimed(coupon: OfferedCoupon, now: number): OfferedCoupon {
  const seconds = Math.floor(now / 1000)
  const { relative_days, start_time, expired_time } = coupon
  return {
    ...coupon,
    get_status: false,
    use_start_time: relative_days ? timeToDate(seconds) : start_time,
    use_expired_time: relative_days ? timeToDate(seconds + relative_days * 86400) : expired_time,
  }
}

/**
 * Coupons on offer in a restaurant: its own and those of the platform that it accepts, or only those that apply to the
 * dish `goods`. Coupons that can still be claimed come first, then those with the lowest threshold.
 */
export function couponsOfShop(
  coupons: readonly OfferedCoupon[],
  shop: number | string,
  goods?: unknown,
): OfferedCoupon[] {
  const isOfShop = ({ merchant_id, use_merchants = [] }: OfferedCoupon) =>
    !shop || (merchant_id ? [merchant_id] : use_merchants).map(Number).includes(Number(shop))
  return coupons
    .filter(({ is_display }) => Number(is_display))
    .filter((coupon) => (goods ? checkCouponCanUse(coupon, goods) : isOfShop(coupon)))
    .sort(
      (a, b) =>
        Number(b.get_status) - Number(a.get_status) ||
        a.discount_condition - b.discount_condition ||
        maxDiscount(a) - maxDiscount(b) ||
        a.id - b.id,
    )
}
