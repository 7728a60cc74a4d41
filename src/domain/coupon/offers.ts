import type { OfferedCoupon } from '@/contract/v2coupon'
import { isForChannel } from '../channel'
import { timeToDate } from '../time'

/** Whether this package of the app may list the coupon. */
export const isListed = ({ is_display, client_channel_type }: OfferedCoupon, channelKey: string) =>
  Boolean(Number(is_display)) && isForChannel(client_channel_type, channelKey)

/** An offered coupon once the shopper has claimed it. */
export function claimed(coupon: OfferedCoupon, now: number): OfferedCoupon {
  const seconds = Math.floor(now / 1000)
  const { relative_days, start_time, expired_time } = coupon
  return {
    ...coupon,
    get_status: false,
    use_start_time: relative_days ? timeToDate(seconds) : start_time,
    use_expired_time: relative_days ? timeToDate(seconds + relative_days * 86400) : expired_time,
  }
}
