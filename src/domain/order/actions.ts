import { Delivery } from '@/contract/delivery'
import { isA, stands } from '@/contract/codes'
import { isBalanceDue, isDepositDue, isUnpaid, type OrderFacts } from './state'

type When = (order: OrderFacts) => boolean

interface Action {
  text: string | ((order: OrderFacts) => string)
  /** Its text on the card, where that differs. */
  cardText?: string
  isPrimary?: true
  /** When the order's own page offers it, and when its card in the order list does. */
  details?: When
  card?: When
}

const asksForRefund: When = ({ sub }) =>
  !!sub?.aftersales_list.some((one) => one.type === 4 && one.status === 1)
const canCancelPaid: When = (order) => stands(order, 'toShip') && !isA(order, 'bound', 'till')
const hasParcel: When = (order) =>
  stands(order, 'shipped', 'received', 'evaluated', 'partlyShipped') && order.ship_method !== Delivery.store

/** Everything that can be done with an order, in the order in which its own page ranks it. */
const actions = {
  pay: {
    text: (order) => (isDepositDue(order) ? '付定金' : '立即支付'),
    cardText: '去支付',
    isPrimary: true,
    details: isUnpaid,
    card: isUnpaid,
  },
  receive: {
    text: '确认收货',
    isPrimary: true,
    details: (order) =>
      !isA(order, 'till') &&
      ((stands(order, 'shipped') && !isA(order, 'subscription')) ||
        (stands(order, 'inAfterSales') && order.sub?.ship_status === 3 && order.sub.confirm === 1)),
    card: (order) => stands(order, 'shipped'),
  },
  track: {
    text: '查看物流',
    details: (order) => hasParcel(order) && !isA(order, 'gift', 'subscription', 'till'),
    card: (order) => hasParcel(order) && !isA(order, 'gift'),
  },
  evaluate: {
    text: '评价',
    details: (order) =>
      !isA(order, 'till') &&
      (stands(order, 'received') ||
        (stands(order, 'inAfterSales') && order.sub?.confirm === 2 && order.sub.is_comment === 1)),
  },
  cases: { text: '售后记录', details: ({ sub }) => !!sub?.aftersales_count },
  extend: {
    text: '延长收货',
    details: (order) =>
      stands(order, 'shipped') && order.sub?.extend === 0 && !isA(order, 'subscription', 'till'),
  },
  callStore: { text: '联系门店', details: (order) => stands(order, 'toCollect', 'partlyCollected') },
  usage: {
    text: '使用记录',
    details: (order) =>
      order.ship_method === Delivery.store &&
      (stands(order, 'received', 'evaluated', 'done', 'inAfterSales', 'closed') ||
        stands(order, 'toCollect', 'partlyCollected', 'refundedLate', 'expired')),
  },
  afterSales: { text: '批量售后', details: ({ canBatch }) => !!canBatch },
  refund: { text: '取消订单', details: (order) => canCancelPaid(order) && !asksForRefund(order) },
  withdraw: { text: '撤销申请', details: (order) => canCancelPaid(order) && asksForRefund(order) },
  cancel: {
    text: '取消订单',
    details: (order) => isUnpaid(order) && !isA(order, 'bound'),
    card: isUnpaid,
  },
  remove: {
    text: '删除订单',
    details: (order) => stands(order, 'evaluated', 'done', 'cancelled', 'closed', 'refundedLate', 'expired'),
    card: (order) => stands(order, 'received', 'evaluated', 'closed', 'expired'),
  },
  subscription: {
    text: '查看订阅卡',
    card: (order) => isA(order, 'subscription') && order.pay_status === 2,
  },
  mealCode: {
    text: ({ ship_method }) => (ship_method === Delivery.takeaway ? '取餐码' : '出餐码'),
    isPrimary: true,
    card: (order) =>
      isA(order, 'food') &&
      order.ship_method !== Delivery.courier &&
      !!order.listed?.food?.food_no_txt &&
      order.listed.food.status !== 6,
  },
  chat: {
    text: '联系客服',
    card: (order) => isA(order, 'till') || (!isA(order, 'food') && !stands(order, 'unpaid')),
  },
  callShop: { text: '商家电话', card: (order) => isA(order, 'food') && !stands(order, 'unpaid') },
  code: {
    text: '核销码',
    isPrimary: true,
    card: (order) => stands(order, 'toCollect', 'partlyCollected'),
  },
  payBalance: { text: '支付尾款', card: isBalanceDue },
  invite: { text: '邀请拼团', isPrimary: true, card: ({ team }) => team?.status === 1 },
  present: {
    text: '去送礼',
    isPrimary: true,
    card: (order) => isA(order, 'gift') && stands(order, 'toShip') && !order.ship_area_id,
  },
} satisfies Record<string, Action>

export type OrderCommand = keyof typeof actions

export interface OrderButton {
  cmd: OrderCommand
  name: string
  isPrimary: boolean
}

const CARD_ORDER: OrderCommand[] = [
  'subscription',
  'mealCode',
  'cancel',
  'track',
  'chat',
  'callShop',
  'code',
  'remove',
  'pay',
  'payBalance',
  'receive',
  'invite',
  'present',
]

function buttons(order: OrderFacts, commands: OrderCommand[], place: 'card' | 'details'): OrderButton[] {
  return commands.flatMap((cmd) => {
    const action: Action = actions[cmd]
    if (!action[place]?.(order)) return []
    const own = typeof action.text === 'string' ? action.text : action.text(order)
    const name = place === 'card' && action.cardText && !isDepositDue(order) ? action.cardText : own
    return [{ cmd, name, isPrimary: !!action.isPrimary }]
  })
}

/** The buttons of an order's card, from left to right. */
export const cardButtons = (order: OrderFacts) => buttons(order, CARD_ORDER, 'card')

/** The buttons of the order's own page: those of the bar from left to right, and those behind "更多". */
export function detailsButtons(order: OrderFacts): { bar: OrderButton[]; more: OrderButton[] } {
  const all = buttons(order, Object.keys(actions) as OrderCommand[], 'details')
  const room = all.length > 4 ? 3 : 4
  return { bar: all.slice(0, room).reverse(), more: all.slice(room) }
}
