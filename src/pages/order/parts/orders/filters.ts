import { OrderStatus, OrderType } from '@/contract/codes'
import { Delivery } from '@/contract/delivery'

export interface OrderFilter {
  name: string
  ship_method: number
  order_type: number
}

export const orderFilters: OrderFilter[] = [
  { name: '全部订单', ship_method: 0, order_type: 0 },
  { name: '物流订单', ship_method: Delivery.parcel, order_type: 0 },
  { name: '卡密订单', ship_method: Delivery.card, order_type: 0 },
  { name: '核销订单', ship_method: Delivery.store, order_type: 0 },
  { name: '门店订单', ship_method: 0, order_type: OrderType.food },
  { name: '酒店订单', ship_method: 0, order_type: OrderType.hotel },
]

/** Filter for the query key `from` of the order list. */
export function findFilter(from?: string): OrderFilter {
  const name = from === 'food' ? '门店订单' : from === 'hotel' ? '酒店订单' : '全部订单'
  return orderFilters.find((kind) => kind.name === name)!
}

export interface StatusTab {
  name: string
  status: number
}

const goodsTabs: StatusTab[] = [
  { name: '全部', status: 0 },
  { name: '待付款', status: OrderStatus.unpaid },
  { name: '待发货', status: OrderStatus.toShip },
  { name: '待收货', status: OrderStatus.shipped },
  { name: '评价', status: OrderStatus.received },
]

const foodTabs: StatusTab[] = [
  { name: '全部', status: 0 },
  { name: '制作中', status: OrderStatus.preparing },
  { name: '待取餐', status: OrderStatus.ready },
  { name: '已完成', status: OrderStatus.done },
  { name: '评价', status: OrderStatus.received },
]

export const tabsOf = ({ order_type }: OrderFilter) => (order_type === OrderType.food ? foodTabs : goodsTabs)
