import { sum, toYuan } from '../../../src/domain/money'
import { OrderStatus, OrderType, REFUSED } from '../../../src/contract/codes'
import { ClaimStatus } from '../../../src/domain/order/claimStatus'
import { freightRates } from '../freight'
import { piecesToCollect } from '../codes'
import { isPublished, evaluationPoints, readEvaluations } from '../comments'
import { readText } from '../input'
import { canEvaluate, isToEvaluate, isUnderWay, kindOf } from '../kinds'
import { extendReceipt, receive } from '../kinds/goodsPart'
import { couriers, trackParcel } from '../logistics'
import {
  cancelOrder,
  findOpenClaim,
  findOrder,
  findPart,
  hasPayment,
  isUnpaid,
  linesOf,
  changeStatus,
} from '../orders'
import { isOnSale } from '../coupons'
import { previewOrder, submitOrder } from '../purchase'
import type { Order, OrderLine, OrderPart } from '../records'
import { listedOrder, orderDetails } from '../wire'
import { removeOrderedLines } from '../../food/orders'
import { Refusal, refuse, Reply, type Call, type Handlers } from '../../call'
import { movePoints } from '../../points/points'
import { store } from '../../store'
import { latestFirst, pageOf } from '../../paging'

function packsOnOffer(now: number) {
  const packs = [...store.packs.values()].filter((pack) => isOnSale(pack, now))
  const [first] = packs
  if (!first) return null
  const subtitle = `${first.couponIds.length}张优惠券，一单回本`
  return { title: first.name, subtitle, count: packs.length, url: '/pages/package/list' }
}

/** Entries of an order in the list: one for each part after the payment, otherwise one for the whole order. */
function entriesOf(order: Order): OrderPart[][] {
  const parts = order.parts.filter((part) => !part.isDeleted)
  const isWhole = parts.every(
    (part) => part.status === OrderStatus.unpaid || part.status === OrderStatus.cancelled,
  )
  return isWhole ? [parts].filter((entry) => entry.length) : parts.map((part) => [part])
}

interface Filter {
  status?: number | null
  ship_method?: number
  order_type?: number
  goods_name?: string
}

/**
 * Whether a part belongs under a status of the list. Parts to evaluate are also listed as received. Evaluated meals are
 * listed as done.
 */
function hasListStatus(status: number, order: Order, part: OrderPart, now: number) {
  if (status === OrderStatus.received) return isToEvaluate(order, part, now)
  const isEvaluatedMeal = order.type === OrderType.food && part.status === OrderStatus.evaluated
  return (isEvaluatedMeal ? OrderStatus.done : part.status) === status
}

function matches(order: Order, parts: OrderPart[], filter: Filter, now: number) {
  const { status, ship_method, order_type, goods_name } = filter
  const [first] = parts as [OrderPart]
  const words = readText(goods_name).toLowerCase().split(/\s+/)
  const hasWords = ({ name }: OrderLine) => words.every((word) => name.toLowerCase().includes(word))
  return (
    (!status || hasListStatus(Number(status), order, first, now)) &&
    (!Number(ship_method) || parts.some(({ way }) => way === Number(ship_method))) &&
    (!Number(order_type) || order.type === Number(order_type)) &&
    parts.some(({ lines }) => lines.some(hasWords))
  )
}

const ownOrders = (call: Call) => {
  const { id } = call.requireUser()
  return store.orders.filter((order) => order.userId === id).sort(latestFirst)
}

export const order: Handlers = {
  'v2order.pre': (request, call) => {
    const user = call.requireUser()
    try {
      return new Reply(previewOrder(request, user, call.now), {})
    } catch (error) {
      // With this code, the app leaves it to the checkout to show the message.
      if (error instanceof Refusal) refuse(error.message, REFUSED, error.beside)
      throw error
    }
  },

  'goods.getcostfreight': ({ area_id, merchant_id }) => {
    if (!store.merchants.has(Number(merchant_id))) refuse('店铺不存在')
    const { cost, freeFrom } = freightRates(Number(merchant_id), Number(area_id))
    return { cost_freight: toYuan(cost), firstunit_price: toYuan(cost), goodsmoney: toYuan(freeFrom) }
  },

  'v2order.create': (request, call) => {
    const user = call.requireUser()
    try {
      const order = submitOrder(request, user, call.now)
      if (order.type === OrderType.food && isUnpaid(order)) removeOrderedLines(linesOf(order), call)
      return { order_id: order.id }
    } catch (error) {
      // With a reply instead of an error, the page that sent the request shows the message.
      if (error instanceof Refusal) return { status: 0, msg: error.message, ...error.beside }
      throw error
    }
  },

  'order.getorderlist': (fields, call) => {
    const found = ownOrders(call).flatMap((one) =>
      entriesOf(one)
        .filter((parts) => matches(one, parts, fields, call.now))
        .map((parts) => ({ one, parts })),
    )
    const page = pageOf(found, fields).map(({ one, parts }) => {
      const entry = parts.map((part) => listedOrder(one, part, call.now))
      return entry.length > 1 ? entry : entry[0]!
    })
    // The app shows the list in reverse order.
    return { count: found.length, list: page.reverse() }
  },

  'order.getorderstatusnum': (fields, call) => {
    const found = ownOrders(call).flatMap((one) => entriesOf(one).map(([first]) => ({ one, first: first! })))
    const ids = readText(fields.ids).split(',')
    const counts = ids.map((id) => [
      id,
      found.filter(({ one, first }) => hasListStatus(Number(id), one, first, call.now)).length,
    ])
    const open = store.claims.filter(
      ({ userId, status }) => userId === call.requireUser().id && status === ClaimStatus.open,
    )
    return new Reply(
      { ...Object.fromEntries(counts), isAfterSale: open.length },
      { pay_coupons: packsOnOffer(call.now) },
    )
  },

  'order.details': (fields, call) => {
    const { order: found, part } = findPart(call.requireUser(), fields.order_id, fields.merchant_id)
    return orderDetails(found, part, call.now)
  },

  'order.cancel': (fields, call) => {
    const found = findOrder(call.requireUser(), fields.order_ids)
    // Cancelled already, for example by a request whose reply was lost.
    if (found.parts[0]!.status === OrderStatus.cancelled) return
    if (!isUnpaid(found)) refuse('订单状态已变化，请刷新后再试')
    if (hasPayment(found)) refuse('定金已支付，订单不可取消')
    const problem = kindOf(found).whyNotCancellable?.(found)
    if (problem) refuse(problem)
    cancelOrder(found, readText(fields.reason) || '用户取消', call.now)
  },

  'order.confirm': (fields, call) =>
    receive(findPart(call.requireUser(), fields.order_id, fields.merchant_id).part, call.now),

  'order.extendreceive': (fields, call) => {
    extendReceipt(findPart(call.requireUser(), fields.order_id, fields.merchant_id).part)
  },

  'order.del': (fields, call) => {
    const { order: found, part } = findPart(call.requireUser(), fields.order_ids, fields.merchant_id)
    if (findOpenClaim(part)) refuse('售后正在处理，结束后才能删除订单')
    if (isUnpaid(found) || isUnderWay(found, part, call.now)) refuse('该订单暂不可删除')
    // The card numbers are only shown in the order.
    const subscriptionCards = [...store.subscriptionCards.values()].filter(
      ({ orderId }) => orderId === part.id,
    )
    if ([...(part.goods?.cards ?? []), ...subscriptionCards].some(({ isUsed }) => !isUsed))
      refuse('还有未使用的卡密，暂不可删除')
    const deleted = part.status === OrderStatus.cancelled ? found.parts : [part]
    for (const one of deleted) one.isDeleted = true
  },

  'order.queryverify': (fields, call) => {
    const { part } = findPart(call.requireUser(), fields.order_id, fields.merchant_id)
    return { text_status: part.status, verify: { wait_nums: piecesToCollect(part) } }
  },

  'order.logisticslist': () => couriers,

  'order.logisticbyapi': (fields, call) => {
    return { info: { data: trackParcel(call.requireUser().id, fields.code, fields.no, call.now) } }
  },

  'user.orderevaluate': (fields, call) => {
    const user = call.requireUser()
    const { order: evaluated, part } = findPart(user, fields.order_id, fields.merchant_id)
    const comments = readEvaluations(part, fields, user, call.now)
    // Evaluated already, for example by a request whose reply was lost.
    if (part.status === OrderStatus.evaluated && comments.every((one) => isPublished(one, part.changedAt)))
      return
    if (!canEvaluate(evaluated, part, call.now)) refuse('该订单暂不可评价')
    store.comments.unshift(...comments.map((comment) => ({ ...comment, id: ++store.lastId })))
    movePoints(user, sum(comments.map(evaluationPoints)), 'comment', `评价“${part.lines[0]!.name}”`, call.now)
    part.receivedAt = part.changedAt
    changeStatus(part, OrderStatus.evaluated, call.now)
  },
}
