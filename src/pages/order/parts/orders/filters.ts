/** What the order list can be narrowed to. */

export interface OrderKind {
  name: string
  ship_method: number
  order_type: number
}

export const FOOD = 15

export const orderKinds: OrderKind[] = [
  { name: '全部订单', ship_method: 0, order_type: 0 },
  { name: '物流订单', ship_method: 1, order_type: 0 },
  { name: '卡密订单', ship_method: 2, order_type: 0 },
  { name: '核销订单', ship_method: 3, order_type: 0 },
  { name: '门店订单', ship_method: 0, order_type: FOOD },
  { name: '酒店订单', ship_method: 0, order_type: 17 },
]

/** The kind of order that a page asks for by its query key `from`. */
export function kindFrom(from?: string): OrderKind {
  const name = from === 'food' ? '门店订单' : from === 'hotel' ? '酒店订单' : '全部订单'
  return orderKinds.find((kind) => kind.name === name)!
}

export interface StatusTab {
  name: string
  status: number
}

export const TO_EVALUATE = 4

const goodsTabs: StatusTab[] = [
  { name: '全部', status: 0 },
  { name: '待付款', status: 1 },
  { name: '待发货', status: 2 },
  { name: '待收货', status: 3 },
  { name: '评价', status: TO_EVALUATE },
]

const foodTabs: StatusTab[] = [
  { name: '全部', status: 0 },
  { name: '制作中', status: 18 },
  { name: '待取餐', status: 19 },
  { name: '已完成', status: 6 },
  { name: '评价', status: TO_EVALUATE },
]

export const tabsOf = ({ order_type }: OrderKind) => (order_type === FOOD ? foodTabs : goodsTabs)
