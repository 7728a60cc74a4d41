import type { ListedOrder, OrderLine, OrderState, SubOrder } from '@/contract/order'
import { OrderStatus, OrderType } from '@/contract/codes'
import { route } from '@/kit/route'

/** Where orders lead: to the page of the order, its shop, its goods. */

const RESTAURANT = 9

type Order = Pick<OrderState, 'order_id' | 'merchant_id' | 'order_status' | 'order_type'>

/** What is to be paid together is opened whole, everything else by its merchant. */
export function orderPage({ order_id, merchant_id, order_status, order_type }: Order, place: object = {}) {
  const merchant = order_status === OrderStatus.unpaid ? {} : { merchant_id }
  if (order_type === OrderType.hotel) return route('/pages/hotel/order_details', { id: order_id })
  if (order_type === OrderType.food)
    return route('/pages/food/order_details', { id: order_id, ...merchant, ...place })
  return route('/pages/order/order_details', { id: order_id, ...merchant })
}

export function shopPage({ merchant_id, order_type, source_type }: ListedOrder | SubOrder) {
  const store = { s_id: merchant_id }
  if (order_type === OrderType.hotel) return route('/pages/hotel/home', store)
  if (order_type !== OrderType.food) return route('/pages/home/pinpaijie', { id: merchant_id })
  return route(source_type === RESTAURANT ? '/pages/food/dish_home' : '/pages/food/shop_home', store)
}

/** The page that the goods were bought on; a text instead where there is none to go back to. */
export function goodsPage({ order_type, source_type_id: id }: SubOrder, { goods_id }: OrderLine) {
  switch (order_type) {
    case OrderType.live:
      return { notice: '当前订单为直播订单' }
    case OrderType.video:
      return { page: route('/pages-live/zhibo/video_detail', { id, type: 'videos' }) }
    case OrderType.shopWindow:
      return { page: route('/pages-live/record-video/user_goods', { user_id: id }) }
    case OrderType.sample:
      return { notice: '当前订单为样品订单' }
    case OrderType.imagePost:
      return { page: route('/pages-live/found/cover_detail', { id, type: 'order' }) }
    case OrderType.couponPack:
      return {}
    default:
      return { page: route('/pages/shangpin/shangpin_details', { id: goods_id }) }
  }
}

export const subscriptionPage = ({ order_id, merchant_id }: OrderState) =>
  route('/b2b/my_exchange/sub_unused_virtual_card', { id: order_id, merchant_id })

export const teamPage = (id: number) => route('/pages-boost/spell_group/spell_group_detail', { id })
