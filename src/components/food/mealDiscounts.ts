import { api } from '@/config/api'
import { savedUser } from '@/config/session'
import type { MealBreakdown } from '@/domain/coupon/meal'
import { toCents } from '@/domain/money'

export type MealCoupon = ReturnType<ReturnType<typeof mealDiscounts>['couponOf']>

/** The coupons and the red packet balance for a meal. Kept in the data of a checkout. */
export function mealDiscounts() {
  return {
    offers: null as MealBreakdown | null,
    /** Whether coupons are missing, see `kx-coupon-list`. */
    lacksCoupons: false,
    balance: toCents(savedUser()?.red_packet_amt),

    /** The coupon that is used of a restaurant, or of the platform (0). */
    couponOf(merchant: number) {
      const shop = this.offers?.cartList.find(({ merchant_id }) => merchant_id === merchant)
      const offer = merchant ? shop?.shopCoupon : this.offers?.platformCoupon
      return {
        id: offer?.selectCoupon?.id,
        discount: toCents(offer?.applyPrice),
        /** Also true while coupons are missing: a tap loads them again. */
        hasCoupons: this.lacksCoupons || Boolean(offer?.coupon.length),
      }
    },
    /** `isReleased`: whether no lost order holds a part of the balance any more. */
    async loadBalance(isReleased: Promise<boolean>) {
      const user = (await isReleased) && (await api.user_info())
      this.balance = toCents((user ? user.data : savedUser())?.red_packet_amt)
    },
  }
}
