import { api } from '@/config/api'
import type { OfferedCoupon } from '@/contract/v2coupon'
import { claimed } from '@/domain/coupon/offers'
import { oneAtATime } from '@/domain/oneAtATime'
import { shopTime } from '@/domain/shopTime'
import { toast } from '@/kit/ui'

/**
 * Kept in the data of a page that offers coupons: claims one after the other. Its card shows it, unless the page says what
 * comes after, be it claimed or refused.
 */
export function claiming() {
  return {
    ...oneAtATime(),
    claim(
      coupon: Pick<OfferedCoupon, 'id'>,
      then: (isClaimed: boolean) => unknown = (isClaimed) =>
        isClaimed && Object.assign(coupon, claimed(coupon as OfferedCoupon, shopTime())),
    ) {
      return this.run(async () => {
        const isClaimed = Boolean(await api.v2coupon_getcoupon({ coupon_id: coupon.id }))
        if (isClaimed) toast('领取成功')
        await then(isClaimed)
      }, coupon.id)
    },
  }
}
