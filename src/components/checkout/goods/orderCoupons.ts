import { markRaw } from 'vue'
import type { UserCoupon } from '@/contract/v2coupon'
import type { ShopNode } from '@/domain/cart/shopTree'
import { chooseByIds, noCoupons, stackCoupons, type Choices, type Stack } from '@/domain/coupon/stacking'
import type { OrderRow } from '@/domain/order/orderList'
import { toast } from '@/kit/ui'

const NO_STACK: Stack = markRaw({ shopCoupons: [], platformCoupons: [], shops: [], platform: noCoupons() })

/** The coupons of an order, kept in the data of its checkout. */
export function orderCoupons() {
  return {
    /** The usable coupons with the recommended choice. */
    stack: NO_STACK,
    /** Ids of the goods and coupons from which `stack` was made. */
    madeFrom: '',
    /** The current choice. */
    choices: NO_STACK as Choices,
    /** The choice of the user, which `keepAcrossReload` saves. */
    kept: null as { madeFrom: string; ids: number[] } | null,
    isFailed: false,

    /**
     * Chooses the best coupons. Keeps the choice of the user as long as goods and coupons are the same. `userCoupons` is
     * null if they could not be loaded.
     */
    update(shops: ShopNode<OrderRow>[], userCoupons: UserCoupon[] | null) {
      this.isFailed = !userCoupons
      const coupons = userCoupons ?? []
      const rows = shops.flatMap(({ children }) => children)
      const madeFrom = JSON.stringify([rows, coupons].map((records) => records.map(({ id }) => id)))
      if (madeFrom === this.madeFrom) return
      this.madeFrom = madeFrom
      this.stack = markRaw(stackCoupons(shops, coupons))
      const { kept } = this
      const isSame = kept?.madeFrom === madeFrom
      this.choices = isSame ? markRaw(chooseByIds(this.stack, shops, kept.ids)) : this.stack
      // Without the coupons, nobody knows whether the choice is still possible.
      if (isSame || !userCoupons) return
      this.kept = null
      if (kept?.ids.some((own) => !coupons.some(({ id }) => id === own)))
        toast('所选优惠券不可用，请核对优惠')
    },

    choose(choices: Choices, isPlatformReplaced: boolean) {
      this.choices = markRaw(choices)
      const chosen = [...choices.shops, choices.platform].flatMap(({ coupons }) => coupons)
      this.kept = { madeFrom: this.madeFrom, ids: chosen.map(({ record }) => record.id) }
      if (isPlatformReplaced) toast('优惠金额异常，无法使用平台券')
    },
  }
}
