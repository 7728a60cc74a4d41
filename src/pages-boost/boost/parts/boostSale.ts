import { computed, reactive } from 'vue'
import { goodsSale } from '@/components/goods/goods-sale'
import { api } from '@/config/api'
import { navigateTo } from '@/config/common/navigation'
import { db } from '@/config/db'
import type { BoostDetail } from '@/contract/helpingactivities'
import { currentOffer, type Offer } from '@/domain/goods/currentOffer'
import { buyNow } from '@/domain/goods/purchase'
import { toCents } from '@/domain/money'
import { route } from '@/kit/route'
import { loadForTap, toast } from '@/kit/ui'

/** Sells one piece of an item at the price of a boost. */
export function boostSale() {
  const sale = reactive({
    boost: null as BoostDetail | null,
    choice: goodsSale(),
    offer: computed((): Offer | null => {
      const { boost, choice } = sale
      if (!boost || !choice.goods) return null
      const offer = currentOffer(choice.goods, choice.now, 'choose')
      const price = toCents(boost.help_price)
      return {
        ...offer,
        price,
        // The checkout calculates the freight from this price.
        normal: price,
        reference: offer.normal,
        label: '助力价',
        limit: 1,
        sheet: [{ text: '立即购买', action: 'buy' }],
      }
    }),

    async pay(boost: BoostDetail) {
      const { activity_id, goods_id } = boost
      const order = await loadForTap(() => api.helpingactivities_check_order({ activity_id, goods_id }))
      if (!order) return
      const id = order.data?.order_id
      if (id) return navigateTo(route('/pages/order/order_details', { id }))
      const reply = await loadForTap(() => api.goods_appgetdetial({ id: goods_id }))
      if (!reply) return
      sale.boost = boost
      sale.choice.setGoods(reply.data)
      void sale.choice.goods_getallproducts()
      sale.choice.isSheetOpen = true
    },
    buy() {
      const order = buyNow(sale.choice.goods!, sale.offer!, 1)
      if (order.problem !== undefined) return toast(order.problem)
      sale.choice.hideModal()
      db.set('orderList', order.orderList)
      db.set('help_data', sale.boost!)
      navigateTo(route('/pages/order/edit_order', { is_help: true, discount_type: 0 }))
    },
  })
  return sale
}
