import { api } from '@/config/api'
import type { OfferedCoupon } from '@/contract/v2coupon'
import { asClaimed } from '@/domain/coupon/offers'
import { oneAtATime } from '@/domain/oneAtATime'
import { shopTime } from '@/domain/shopTime'
import { toast } from '@/kit/ui'

/**
 * Claims coupons, one at a time. Kept in the data of a component. `onDone` runs after the request; by default it marks
 * a claimed coupon.
 */
export function couponClaims() {
  return {
    ...oneAtATime(),
    claim(
      coupon: Pick<OfferedCoupon, 'id'>,
      onDone: (isClaimed: boolean) => unknown = (isClaimed) =>
        isClaimed && Object.assign(coupon, asClaimed(coupon as OfferedCoupon, shopTime())),
    ) {
      return this.run(async () => {
        const isClaimed = Boolean(await api.v2coupon_getcoupon({ coupon_id: coupon.id }))
        if (isClaimed) toast('领取成功')
        await onDone(isClaimed)
      }, coupon.id)
    },
  }
}
