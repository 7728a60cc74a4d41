import { api } from '@/config/api'
import type { OfferedCoupon } from '@/contract/v2coupon'
import { claimed } from '@/domain/coupon/offers'
import { oneAtATime } from '@/domain/oneAtATime'
import { toast } from '@/kit/ui'

/** Kept in the data of a page that lists coupons: claims one of them at a time, and its card shows it. */
export function claiming() {
  return {
    ...oneAtATime(),
    claim(coupon: OfferedCoupon) {
      return this.run(async () => {
        if (!(await api.v2coupon_getcoupon({ coupon_id: coupon.id }))) return
        toast('领取成功')
        Object.assign(coupon, claimed(coupon, Date.now()))
      })
    },
  }
}
