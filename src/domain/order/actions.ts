import { Delivery } from '@/contract/delivery'
import { isOrderType, hasStatus } from '@/contract/codes'
import { hasOpenClaim } from './claimStatus'
import { kindOf } from './kinds'
import {
  hasCancelRequest,
  isBalanceDue,
  isBalanceOpen,
  isDepositDue,
  isUnclaimedGift,
  isUnpaid,
  type OrderFacts,
} from './state'

type Condition = (order: OrderFacts) => boolean

interface Action {
  text: string | ((order: OrderFacts) => string)
  /** Text on the card, if it differs. Not used while a deposit is due. */
  cardText?: string
  isPrimary?: true
  /** Whether the button is dimmed. */
  isWaiting?: Condition
  /** Conditions for the button on the order's page, and on its card in the order list. */
  details?: Condition
  card?: Condition
}

const canCancelPaid: Condition = (order) => hasStatus(order, 'toShip') && kindOf(order).canBeCancelled
const hasParcel: Condition = (order) =>
  hasStatus(order, 'shipped', 'received', 'evaluated', 'partlyShipped') &&
  order.ship_method !== Delivery.store &&
  order.ship_method !== Delivery.card

/** Statuses of a meal. */
const HANDED_OVER = [3, 6]

/** Actions for an order, by their priority on its page. */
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
      !kindOf(order).isSettled &&
      ((hasStatus(order, 'shipped') && kindOf(order).canBeReceived) ||
        (hasStatus(order, 'inAfterSales') && order.sub?.ship_status === 3 && order.sub.confirm === 1)),
    card: (order) => hasStatus(order, 'shipped'),
  },
  track: {
    text: '查看物流',
    details: (order) =>
      hasParcel(order) && kindOf(order).canBeReceived && kindOf(order).goesTo !== 'receiver',
    card: (order) => hasParcel(order) && kindOf(order).goesTo !== 'receiver',
  },
  evaluate: {
    text: '评价',
    details: (order) =>
      !kindOf(order).isSettled &&
      (hasStatus(order, 'received') ||
        (hasStatus(order, 'inAfterSales') && order.sub?.confirm === 2 && order.sub.is_comment === 1)),
  },
  claims: { text: '售后记录', details: ({ sub }) => !!sub?.aftersales_count },
  extend: {
    text: '延长收货',
    details: (order) => hasStatus(order, 'shipped') && order.sub?.extend === 0 && kindOf(order).canBeReceived,
  },
  callStore: { text: '联系门店', details: (order) => hasStatus(order, 'toCollect', 'partlyCollected') },
  usage: {
    text: '使用记录',
    details: (order) =>
      order.ship_method === Delivery.store &&
      (hasStatus(order, 'received', 'evaluated', 'done', 'inAfterSales', 'closed') ||
        hasStatus(order, 'toCollect', 'partlyCollected', 'refundedLate', 'expired')),
  },
  afterSales: { text: '批量售后', details: ({ canClaimSeveral }) => !!canClaimSeveral },
  refund: { text: '取消订单', details: (order) => canCancelPaid(order) && !hasCancelRequest(order) },
  withdraw: { text: '撤销申请', details: (order) => canCancelPaid(order) && hasCancelRequest(order) },
  cancel: {
    text: '取消订单',
    details: (order) => isUnpaid(order) && kindOf(order).canBeCancelled,
    card: isUnpaid,
  },
  remove: {
    text: '删除订单',
    details: (order) =>
      hasStatus(order, 'evaluated', 'done', 'cancelled', 'closed', 'refundedLate', 'expired') &&
      !hasOpenClaim(order.aftersales_list),
    card: (order) =>
      hasStatus(order, 'received', 'evaluated', 'closed', 'expired') && !hasOpenClaim(order.aftersales_list),
  },
  subscription: {
    text: '查看订阅卡',
    card: (order) => isOrderType(order, 'subscription') && order.pay_status === 2,
  },
  mealCode: {
    text: ({ ship_method }) => (ship_method === Delivery.takeaway ? '取餐码' : '出餐码'),
    isPrimary: true,
    card: (order) =>
      isOrderType(order, 'food') &&
      order.ship_method !== Delivery.courier &&
      !!order.listed?.food?.food_no_txt &&
      !HANDED_OVER.includes(order.listed.food.status),
  },
  chat: {
    text: '联系客服',
    card: (order) => kindOf(order).isSettled || (!isOrderType(order, 'food') && !hasStatus(order, 'unpaid')),
  },
  callShop: { text: '商家电话', card: (order) => isOrderType(order, 'food') && !hasStatus(order, 'unpaid') },
  code: {
    text: '核销码',
    isPrimary: true,
    card: (order) => hasStatus(order, 'toCollect', 'partlyCollected'),
  },
  payBalance: {
    text: '付尾款',
    cardText: '支付尾款',
    isWaiting: (order) => !isBalanceOpen(order, order.now / 1000),
    card: isBalanceDue,
  },
  invite: { text: '邀请拼团', isPrimary: true, card: ({ team }) => team?.status === 1 },
  present: {
    text: '去送礼',
    isPrimary: true,
    card: isUnclaimedGift,
  },
} satisfies Record<string, Action>

export type OrderCommand = keyof typeof actions

export interface OrderButton {
  cmd: OrderCommand
  name: string
  isPrimary: boolean
  isOff: boolean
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

function button(order: OrderFacts, cmd: OrderCommand, place: 'card' | 'details'): OrderButton {
  const { text, cardText, isPrimary, isWaiting }: Action = actions[cmd]
  const own = typeof text === 'string' ? text : text(order)
  const name = place === 'card' && cardText && !isDepositDue(order) ? cardText : own
  return { cmd, name, isPrimary: !!isPrimary, isOff: !!isWaiting?.(order) }
}

function buttons(order: OrderFacts, commands: OrderCommand[], place: 'card' | 'details') {
  const isOffered = (cmd: OrderCommand) => (actions[cmd] as Action)[place]?.(order)
  return commands.filter(isOffered).map((cmd) => button(order, cmd, place))
}

export const cardButtons = (order: OrderFacts) => buttons(order, CARD_ORDER, 'card')

/** Bottom of a page: buttons from left to right, those behind "更多", and a note beside them. */
export interface ButtonBar<Command extends string = string> {
  bar: { cmd: Command; name: string; isPrimary: boolean; isOff?: boolean }[]
  more?: { cmd: Command; name: string }[]
  note?: string
}

/** While a balance is due, the only button is the one to pay it. */
export function detailsButtons(order: OrderFacts): ButtonBar<OrderCommand> {
  if (isBalanceDue(order)) {
    const pay = { ...button(order, 'payBalance', 'details'), isPrimary: true }
    return { bar: [pay], note: pay.isOff ? '未到尾款支付时间' : '' }
  }
  const all = buttons(order, Object.keys(actions) as OrderCommand[], 'details')
  const room = all.length > 4 ? 3 : 4
  return { bar: all.slice(0, room).reverse(), more: all.slice(room) }
}
