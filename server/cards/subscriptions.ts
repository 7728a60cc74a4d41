import { OrderStatus, OrderType } from '../../src/contract/codes'
import { Delivery } from '../../src/contract/delivery'
import type { CardGoods, CardRound, OpenedCard, UserCard } from '../../src/contract/card'
import { toYuan } from '../../src/domain/money'
import { dateStrToTimestamp, timeToDate } from '../../src/domain/time'
import { findAddress, postalAddress } from '../buying/addresses'
import { canShipTo } from '../buying/freight'
import { readText, readPositiveInteger } from '../buying/input'
import { placeOrder } from '../buying/orders'
import { markPaid } from '../buying/payments'
import { NEW_LINE, type OrderLine } from '../buying/records'
import { areaName } from '../buying/regions'
import { goodsOf } from '../buying/terms'
import { refuse, type Call, type Handlers } from '../call'
import { pageOf } from '../paging'
import { refuseChange } from '../refuseChange'
import { findUser, store } from '../store'
import { checkPassword } from './keys'
import type { Subscription } from './records'

const DELIVERY_HOUR = 9
const LAST_DAY = 28

const cardGoods = (goodsId: number) => {
  const goods = store.goods.get(goodsId)!
  return { ...goods, ...goods.subscription! }
}

/** The goods of each delivery. */
const contentsOf = (goodsId: number) =>
  cardGoods(goodsId).contents.map(([skuId, nums]) => ({ ...goodsOf(skuId), nums }))

const infoOf = (goodsId: number) => {
  const { name, rounds } = cardGoods(goodsId)
  return { card_name: name, round: rounds }
}

const goodsInfo = (goodsId: number): CardGoods[] =>
  contentsOf(goodsId).map(({ sku, goods, nums }) => ({
    goods_image_url: sku.image,
    goods_name: goods.name,
    product_spes_desc: sku.specs.join(' '),
    product_price: toYuan(sku.price),
    nums,
  }))

const MIN_INTERVAL = 14 * 86400_000

/**
 * When the nth delivery is due, from 0: the first on the chosen day, the others once a month on `roundDay`. The second
 * one skips a month if it would come less than MIN_INTERVAL after the first.
 */
export function dueAt({ firstDay, roundDay }: Pick<Subscription, 'firstDay' | 'roundDay'>, n: number) {
  const first = new Date(dateStrToTimestamp(firstDay))
  const inMonth = (months: number) =>
    new Date(first.getFullYear(), first.getMonth() + months, roundDay, DELIVERY_HOUR).getTime()
  if (!n) return first.setHours(DELIVERY_HOUR) / 1000
  const isSoon = inMonth(1) - first.getTime() < MIN_INTERVAL
  return inMonth(isSoon ? n + 1 : n) / 1000
}

function lineOf({ sku, goods, nums }: ReturnType<typeof contentsOf>[number]): Omit<OrderLine, 'id'> {
  return {
    skuId: sku.id,
    goodsId: goods.id,
    name: goods.name,
    image: sku.image,
    spec: sku.specs.join(' '),
    price: sku.price,
    nums,
    // Only the stock of the card is counted, when it is sold.
    takes: [],
    ...NEW_LINE,
    shopOff: sku.price * nums,
  }
}

function deliver(subscription: Subscription, at: number) {
  const { userId, goodsId, address } = subscription
  const user = findUser(userId)!
  const part = {
    merchantId: cardGoods(goodsId).merchantId,
    way: Delivery.parcel,
    lines: contentsOf(goodsId).map(lineOf),
    freight: 0,
    memo: '',
    goods: { cards: [], receiveUntil: 0, isExtended: false },
  }
  const order = placeOrder(
    { type: OrderType.bound, parts: [part], address, couponIds: [], redPacket: 0, dues: [] },
    { startedAt: 0, content: '' },
    { user, now: at },
  )
  markPaid(order, at)
  subscription.orderIds.push(order.id)
}

const isOver = ({ orderIds, goodsId }: Subscription) => orderIds.length >= cardGoods(goodsId).rounds

/** Whether further deliveries will come. */
export const isActive = (subscription: Subscription) => !subscription.isPaused && !isOver(subscription)

/** Places the orders of all deliveries that are due, except for paused subscriptions. */
export function advanceSubscriptions(now: number) {
  for (const one of store.subscriptions)
    while (isActive(one)) {
      const due = dueAt(one, one.orderIds.length)
      if (due > now) break
      deliver(one, Math.max(due, one.at))
    }
}

function statusOf(subscription: Subscription): Pick<UserCard, 'round_status' | 'round_status_txt'> {
  if (isOver(subscription)) return { round_status: 2, round_status_txt: '已结束' }
  return subscription.isPaused
    ? { round_status: 3, round_status_txt: '暂停' }
    : { round_status: 4, round_status_txt: '使用中' }
}

const DELIVERY_TEXTS: Record<number, string> = {
  [OrderStatus.toShip]: '待发货',
  [OrderStatus.shipped]: '配送中',
}

function roundsOf(subscription: Subscription): CardRound[] {
  const { goodsId, orderIds, isPaused } = subscription
  const { rounds, merchantId: merchant_id } = cardGoods(goodsId)
  return Array.from({ length: rounds }, (_, n) => {
    const order_id = orderIds[n] ?? ''
    const order = store.orders.find(({ id }) => id === order_id)
    const pendingText = isPaused ? '已暂停' : '待配送'
    return {
      round: n + 1,
      round_time: timeToDate(dueAt(subscription, n), true),
      status_txt: order ? (DELIVERY_TEXTS[order.parts[0]!.status] ?? '已签收') : pendingText,
      order_id,
      merchant_id,
    }
  })
}

const ownSubscriptions = (call: Call) => {
  const { id } = call.requireUser()
  return store.subscriptions.filter(({ userId }) => userId === id)
}

function checkFirstDay(day: string, now: number) {
  const date = dateStrToTimestamp(day) / 1000
  // A date that does not exist, such as February 30, is parsed as another one.
  if (!date || timeToDate(date, true) !== day) refuse('请选择首次配送日期')
  if (day < timeToDate(now, true)) refuse('首次配送日期不能早于今天')
}

export const subscriptions: Handlers = {
  'card.index'(fields, call): OpenedCard {
    const user = call.requireUser()
    const found = store.subscriptionCards.get(readText(fields.code))
    const { keys: card } = checkPassword(found && { keys: found }, fields, user, call.now)
    if (card.isUsed) refuse('该订阅卡已被激活')
    return { sign: card.sign, card_info: infoOf(card.goodsId), goods_info: goodsInfo(card.goodsId) }
  },

  'card.confirm'(fields, call) {
    const user = call.requireUser()
    const { now } = call
    const card = store.subscriptionCards.get(readText(fields.code))
    if (!card || card.sign !== fields.sign) return refuse('卡片信息已失效，请重新输入卡号和密码')
    const known = ownSubscriptions(call).find(({ code }) => code === card.code)
    if (card.isUsed && !known) refuse('该订阅卡已被激活')
    const roundDay = readPositiveInteger(fields.round_day, '请选择每月固定配送日期')
    if (roundDay > LAST_DAY) refuse('请选择每月固定配送日期')
    const address = findAddress(user, fields.uship_id) ?? refuse('请添加地址')
    const entered = { firstDay: readText(fields.first_day), roundDay, address: postalAddress(address) }
    if (known) return refuseChange(known, entered)
    checkFirstDay(entered.firstDay, now)
    if (!contentsOf(card.goodsId).every(({ goods }) => canShipTo(goods, address.areaId)))
      refuse('该地址无法配送，请更换后再试')

    card.isUsed = true
    store.subscriptions.push({
      id: ++store.lastId,
      userId: user.id,
      code: card.code,
      goodsId: card.goodsId,
      at: now,
      ...entered,
      orderIds: [],
    })
  },

  'card.my_exchange'(fields, call) {
    const rows = ownSubscriptions(call)
      .toReversed()
      .map((one): UserCard => {
        const { card_name, round } = infoOf(one.goodsId)
        return {
          id: one.id,
          card: one.code,
          card_name,
          round,
          round_done: one.orderIds.length,
          ...statusOf(one),
        }
      })
    const wanted = Number(fields.round_status)
    return {
      list: pageOf(wanted ? rows.filter(({ round_status }) => round_status === wanted) : rows, fields),
    }
  },

  'card.detail'({ id }, call) {
    const found = ownSubscriptions(call).find((one) => one.id === Number(id)) ?? refuse('订阅卡不存在')
    const { goodsId, address } = found
    return {
      card_info: infoOf(goodsId),
      user_card_info: {
        card: found.code,
        round_day: found.roundDay,
        round_status_txt: statusOf(found).round_status_txt,
        full_address: `${areaName(address.areaId).replaceAll('-', ' ')} ${address.address}`,
        ship_name: address.name,
        ship_mobile: address.mobile,
        exchange_time: timeToDate(found.at),
      },
      user_card_round: roundsOf(found),
      goods: goodsInfo(goodsId),
    }
  },
}
