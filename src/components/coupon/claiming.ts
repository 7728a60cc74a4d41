import { api } from '@/config/api'
import type { OfferedCoupon } from '@/contract/v2coupon'
import { claimed } from '@/domain/coupon/offers'
import { oneAtATime } from '@/domain/oneAtATime'
import { shopTime } from '@/domain/shopTime'
import { toast } from '@/kit/ui'

/**
 * Kept in the data of a page that offers coupons: claims one of them at a time. Its card shows it, unless the page says
 * what comes after.
 */
export function claiming() {
  return {
    ...oneAtATime(),
    claim(
      coupon: Pick<OfferedCoupon, 'id'>,
      then: () => unknown = () => Object.assign(coupon, claimed(coupon as OfferedCoupon, shopTime())),
    ) {
      return this.run(async () => {
        if (!(await api.v2coupon_getcoupon({ coupon_id: coupon.id }))) return
        toast('领取成功')
        await then()
      })
    },
  }
}
