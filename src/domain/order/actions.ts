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

const isOneOf = (status: number, ...others: number[]) => others.includes(status)

const asksForRefund: When = ({ sub }) =>
  !!sub?.aftersales_list.some((one) => one.type === 4 && one.status === 1)
const canCancelPaid: When = ({ order_status, order_type }) =>
  order_status === 2 && !isOneOf(order_type, 18, 20)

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
    details: ({ order_status, order_type, sub }) =>
      order_type !== 20 &&
      ((order_status === 3 && order_type !== 19) ||
        (order_status === 9 && sub?.ship_status === 3 && sub.confirm === 1)),
    card: ({ order_status }) => order_status === 3,
  },
  track: {
    text: '查看物流',
    details: ({ order_status, order_type, ship_method }) =>
      isOneOf(order_status, 3, 4, 5, 8) && !isOneOf(order_type, 7, 19, 20) && ship_method !== 3,
    card: ({ order_status, order_type, ship_method }) =>
      isOneOf(order_status, 3, 4, 5, 8) && order_type !== 7 && ship_method !== 3,
  },
  evaluate: {
    text: '评价',
    details: ({ order_status, order_type, sub }) =>
      order_type !== 20 &&
      (order_status === 4 || (order_status === 9 && sub?.confirm === 2 && sub.is_comment === 1)),
  },
  cases: { text: '售后记录', details: ({ sub }) => !!sub?.aftersales_count },
  extend: {
    text: '延长收货',
    details: ({ order_status, order_type, sub }) =>
      order_status === 3 && sub?.extend === 0 && !isOneOf(order_type, 19, 20),
  },
  callStore: { text: '联系门店', details: ({ order_status }) => isOneOf(order_status, 13, 14) },
  usage: {
    text: '使用记录',
    details: ({ order_status, ship_method }) =>
      ship_method === 3 && isOneOf(order_status, 4, 5, 6, 9, 10, 13, 14, 16, 17),
  },
  afterSales: { text: '批量售后', details: ({ canBatch }) => !!canBatch },
  refund: { text: '取消订单', details: (order) => canCancelPaid(order) && !asksForRefund(order) },
  withdraw: { text: '撤销申请', details: (order) => canCancelPaid(order) && asksForRefund(order) },
  cancel: {
    text: '取消订单',
    details: (order) => isUnpaid(order) && order.order_type !== 18,
    card: isUnpaid,
  },
  remove: {
    text: '删除订单',
    details: ({ order_status }) => isOneOf(order_status, 5, 6, 7, 10, 16, 17),
    card: ({ order_status }) => isOneOf(order_status, 4, 5, 10, 17),
  },
  subscription: {
    text: '查看订阅卡',
    card: ({ order_type, pay_status }) => order_type === 19 && pay_status === 2,
  },
  mealCode: {
    text: ({ ship_method }) => (ship_method === 5 ? '取餐码' : '出餐码'),
    isPrimary: true,
    card: ({ order_type, ship_method, listed }) =>
      order_type === 15 && ship_method !== 9 && !!listed?.food?.food_no_txt && listed.food.status !== 6,
  },
  chat: {
    text: '联系客服',
    card: ({ order_type, order_status }) => order_type === 20 || (order_type !== 15 && order_status !== 1),
  },
  callShop: {
    text: '商家电话',
    card: ({ order_type, order_status }) => order_type === 15 && order_status !== 1,
  },
  code: { text: '核销码', isPrimary: true, card: ({ order_status }) => isOneOf(order_status, 13, 14) },
  payBalance: { text: '支付尾款', card: isBalanceDue },
  invite: { text: '邀请拼团', isPrimary: true, card: ({ team }) => team?.status === 1 },
  present: {
    text: '去送礼',
    isPrimary: true,
    card: ({ order_type, order_status, ship_area_id }) =>
      order_type === 7 && order_status === 2 && !ship_area_id,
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
