import type { Numbered, OrderRequest } from '../../src/contract/v2order'
import { OrderStatus, OrderType } from '../../src/contract/codes'
import { advanceOrders } from '../buying/clock'
import { cancelOrder, closePart, move } from '../buying/orders'
import { completePayment, startPayment } from '../buying/payments'
import { submitOrder } from '../buying/purchase'
import type { Order } from '../buying/records'
import { goodsOf } from '../buying/terms'
import { store } from '../store'

const MINUTE = 60
const DAY = 86400

interface Plan {
  /** Seconds ago. */
  ago: number
  goods: [skuId: number, nums: number][]
  isPaid?: boolean
  type?: number
  /** The store it is collected from. */
  collectedAt?: number
  memo?: string
  then?: (order: Order, now: number) => void
  isEvaluated?: true
}

/** Time does the rest: what was paid long enough ago is shipped by now, or received. */
const plans: Plan[] = [
  { ago: 31 * DAY, goods: [[110101, 2]], isPaid: true, isEvaluated: true },
  {
    ago: 24 * DAY,
    goods: [
      [160101, 1],
      [130801, 1],
    ],
    isPaid: true,
    isEvaluated: true,
  },
  {
    ago: 19 * DAY,
    goods: [[150101, 1]],
    then: (order, now) => cancelOrder(order, '颜色选错了，重新下单', now - 19 * DAY + 200),
  },
  { ago: 16 * DAY, goods: [[150501, 1]], isPaid: true, memo: '送朋友的，请帮忙放一张空白贺卡' },
  {
    ago: 13 * DAY,
    goods: [
      [100901, 2],
      [100902, 1],
    ],
    isPaid: true,
  },
  {
    ago: 8 * DAY,
    goods: [[120401, 1]],
    isPaid: true,
    then: (order, now) => closePart(order, order.parts[0]!, now - 8 * DAY + 120),
  },
  { ago: 6 * DAY, goods: [[180401, 1]], isPaid: true },
  { ago: 2 * DAY, goods: [[180101, 1]], isPaid: true, collectedAt: 3 },
  {
    ago: 1.6 * DAY,
    goods: [
      [100301, 1],
      [130301, 2],
    ],
    isPaid: true,
  },
  { ago: 1.2 * DAY, goods: [[101201, 1]], isPaid: true },
  { ago: 3 * 3600, goods: [[170401, 1]], isPaid: true, type: OrderType.gift, memo: '新婚快乐，百年好合' },
  { ago: 2 * MINUTE, goods: [[160901, 1]], isPaid: true },
  {
    ago: 4 * MINUTE,
    goods: [
      [140101, 1],
      [140401, 1],
    ],
  },
]

const numbered = <Entry>(entries: Entry[]) => ({ ...entries }) as unknown as Numbered<Entry>

function requestOf({ goods, type = 1, collectedAt, memo = '' }: Plan): OrderRequest {
  const lines = goods.map(([product_id, nums]) => ({
    product_id,
    nums,
    ...(collectedAt
      ? { ship_method: 3, store_id: collectedAt, verify_mobile: '13800000001' }
      : { ship_method: 1 }),
  }))
  const merchantOf = (skuId: number) => goodsOf(skuId).goods.merchantId
  const merchants = [...new Set(goods.map(([skuId]) => merchantOf(skuId)))]
  const shops = merchants.map((merchant_id) => ({
    merchant_id,
    coupon_ids: '',
    memo,
    products: numbered(lines.filter((line) => merchantOf(line.product_id) === merchant_id)),
  }))
  return {
    is_use_red_pck: 0,
    receipt_type: 1,
    uship_id: 1,
    goodsinfo: numbered(shops),
    init_ts: 0,
    order_type: type,
    platform_coupon_ids: '',
  }
}

/** Gives the seeded user a past: an order in each state. */
export function seedOrders(now: number) {
  const [user] = store.users
  for (const plan of plans) {
    const at = Math.floor(now - plan.ago)
    const order = submitOrder(requestOf(plan), user!, at)
    if (plan.isPaid) completePayment(startPayment(order, 'wechatpay', at + 40).id, at + 40)
    advanceOrders(at + 60)
    plan.then?.(order, now)
    advanceOrders(now)
    if (plan.isEvaluated) move(order.parts[0]!, OrderStatus.evaluated, now - 3 * DAY)
  }
}
