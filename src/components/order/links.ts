import { OrderSource, OrderStatus, OrderType } from '@/contract/codes'
import type { ListedOrder, OrderLine, OrderState } from '@/contract/order'
import type { SubOrder } from '@/domain/order/details'
import { goodsPage, shopPage } from '@/config/common/pages'
import { route } from '@/kit/route'

type Order = Pick<OrderState, 'order_id' | 'merchant_id' | 'order_status' | 'order_type'>

/** The pages that orders of one type open. By default they are those of ordinary goods. */
interface OrderPages {
  page?: string
  shop?(order: ListedOrder | SubOrder): string
  /** The page where the goods were bought, or a notice why it cannot be opened; nothing if there is no such page. */
  goods?(order: SubOrder, id: number): { page?: string; notice?: string }
}

const orderPages: Record<number, OrderPages | undefined> = {
  [OrderType.live]: { goods: () => ({ notice: '当前订单为直播订单' }) },
  [OrderType.video]: {
    goods: ({ source_type_id: id }) => ({
      page: route('/pages-live/zhibo/video_detail', { id, type: 'videos' }),
    }),
  },
  [OrderType.shopWindow]: {
    goods: ({ source_type_id }) => ({
      page: route('/pages-live/record-video/user_goods', { user_id: source_type_id }),
    }),
  },
  [OrderType.sample]: { goods: () => ({ notice: '当前订单为样品订单' }) },
  [OrderType.imagePost]: {
    goods: ({ source_type_id: id }) => ({
      page: route('/pages-live/found/cover_detail', { id, type: 'order' }),
    }),
  },
  [OrderType.couponPack]: { goods: () => ({}) },
  [OrderType.food]: {
    page: '/pages/food/order_details',
    goods: ({ merchant_id }, id) => ({ page: route('/pages/food/dish_detail', { id, merchant_id }) }),
    shop: ({ merchant_id: s_id, source_type }) =>
      route(source_type === OrderSource.restaurant ? '/pages/food/dish_home' : '/pages/food/shop_home', {
        s_id,
      }),
  },
  [OrderType.hotel]: {
    page: '/pages/hotel/order_details',
    shop: ({ merchant_id: s_id }) => route('/pages/hotel/home', { s_id }),
  },
}

/** An unpaid order is shown as a whole, and a hotel booking has only one shop: they need no `merchant_id`. */
export function orderPage(
  { order_id: id, merchant_id, order_status, order_type }: Order,
  mealParams: object = {},
) {
  const isWhole = order_status === OrderStatus.unpaid || order_type === OrderType.hotel
  return route(orderPages[order_type]?.page ?? '/pages/order/order_details', {
    id,
    ...(!isWhole && { merchant_id }),
    ...(order_type === OrderType.food && mealParams),
  })
}

export const sellerPage = (order: ListedOrder | SubOrder) =>
  orderPages[order.order_type]?.shop?.(order) ?? shopPage(order.merchant_id)

export const originPage = (order: SubOrder, { goods_id: id, product_id }: OrderLine) =>
  orderPages[order.order_type]?.goods?.(order, id) ?? { page: goodsPage(id, { product_id }) }

export const subscriptionPage = ({ order_id, merchant_id }: OrderState) =>
  route('/b2b/my_exchange/sub_unused_virtual_card', { id: order_id, merchant_id })
