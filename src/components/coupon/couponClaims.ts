import { api } from '@/config/api'
import type { OfferedCoupon } from '@/contract/v2coupon'
import { asClaimed } from '@/domain/coupon/offers'
import { oneAtATime } from '@/domain/oneAtATime'
import { shopTime } from '@/domain/shopTime'
import { toast } from '@/kit/ui'

/** Claims coupons, one at a time. Kept in the data of a component. */
export function couponClaims() {
  return {
    ...oneAtATime(),
    /** `onDone` runs after the request. */
    claim(coupon: Pick<OfferedCoupon, 'id'>, onDone: (isClaimed: boolean) => unknown) {
      return this.run(async () => {
        const isClaimed = Boolean(await api.v2coupon_getcoupon({ coupon_id: coupon.id }))
        if (isClaimed) toast('领取成功')
        await onDone(isClaimed)
      }, coupon.id)
    },
    /** Marks the coupon after it was claimed. `offers` returns the present list, which may have been loaded again. */
    claimFrom(offers: () => readonly OfferedCoupon[], { id }: OfferedCoupon) {
      return this.claim({ id }, (isClaimed) => {
        const offer = offers().find((one) => one.id === id)
        if (isClaimed && offer) Object.assign(offer, asClaimed(offer, shopTime()))
      })
    },
  }
}
