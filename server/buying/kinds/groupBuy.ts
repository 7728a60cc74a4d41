import { OrderStatus } from '../../../src/contract/codes'
import { parseRecord } from '../../../src/domain/json'
import { toShortPrice } from '../../../src/domain/money'
import { timeToDate } from '../../../src/domain/time'
import { refuse } from '../../call'
import { notify } from '../../people/notify'
import { shortName } from '../../shop/goodsRecords'
import { findTeam, teamStatus } from '../../shop/teams'
import { findUser, store, type Goods, type Team, type User } from '../../store'
import { isNewcomer } from '../buyer'
import { closePart, isUnpaid, partAmount, paymentDeadline } from '../orders'
import type { Order } from '../records'
import { fromStock } from './draft'
import { goodsKind } from './goods'
import type { OrderInput, OrderKind } from './kind'

const OWN_TEAMS_PAGE = '/pages/my/tuangou'

function checkNewcomer({ groupBuy }: Goods, user: User) {
  const since = groupBuy!.newcomersSince
  if (since !== undefined && ((user.createdAt ?? 0) < since || !isNewcomer(user)))
    refuse('该团仅限新用户参与')
}

/** Reason why the user cannot join the team; empty if there is none. A limit to new users is checked separately. */
function findJoinProblem(team: Team | undefined, userId: number, now: number) {
  if (team?.members.some((member) => member.userId === userId)) return '您已参加该团，邀请好友一起拼吧'
  // Simulated teams are replaced each day.
  const status = team ? teamStatus(team, now) : -1
  if (status === 2) return '该团已满员，可以发起自己的拼团'
  return status === -1 ? '该拼团已失效，可以发起自己的拼团' : ''
}

/** The requested team: an existing one to join, or a new one of a size that the goods are sold for. */
function readTeam(goods: Goods, { request, user, now }: OrderInput): NonNullable<Order['team']> {
  const { groupBuy, name } = goods
  if (!groupBuy || groupBuy.until <= now) return refuse(`“${name}”的拼团活动已结束`)
  const { number, other_group_id } = parseRecord(request.params)
  const id = Number(other_group_id) || 0
  if (!id) {
    const step = groupBuy.ladder.find((one) => one.number === Number(number)) ?? refuse('请选择成团人数')
    return { id, ...step, isNew: true }
  }
  const team = findTeam(id)
  if (team?.goodsId !== goods.id || team.number !== Number(number))
    return refuse('拼团信息有变化，请返回重试')
  const reason = findJoinProblem(team, user.id, now)
  if (reason) refuse(reason)
  checkNewcomer(goods, user)
  return { id, number: team.number, price: team.price, isNew: false }
}

const kind = goodsKind({
  terms(goods, sku, input) {
    const { price } = readTeam(goods, input)
    return { price, takes: [fromStock(sku)], limit: goods.groupBuy!.limit, limitsGoods: true }
  },
  check(lines) {
    if (lines.length > 1) refuse('拼团商品请分开下单，每次一种')
  },
  hasNoCoupons: true,
  isShippedFree: true,
  complete(plan, lines, input) {
    const { goods } = lines[0]!
    const team = readTeam(goods, input)
    const until = paymentDeadline(input.now, (findTeam(team.id) ?? goods.groupBuy!).until)
    return { ...plan, team, dues: plan.dues.map((due) => ({ ...due, until })) }
  },
  readyAt: (order) => teamOf(order)?.fullAt || Infinity,
  /** Refunds the order if its team has failed, or has not accepted it. */
  advance(order, now) {
    const team = teamOf(order)
    if (team && teamStatus(team, now) !== -1) return
    for (const part of order.parts) {
      if (part.status !== OrderStatus.toShip) continue
      closePart(order, part, now)
      notify(order.userId, {
        code: 'refund_success',
        title: '订单退款提醒',
        content: `“${shortName(store.goods.get(part.lines[0]!.goodsId)!)}”没有拼成，${toShortPrice(partAmount(part))} 元已原路退回`,
        at: now,
        jump: OWN_TEAMS_PAGE,
      })
    }
  },
  ownFields(order, now) {
    if (!order.paidAt) return {}
    const team = wireTeam(order, now)
    return {
      ...(team.status === -1 && { state: { order_status_label: '拼团失败' } }),
      listed: { group_buy_info: team },
      details: { group_buy: team },
    }
  },
})

/** The team of a paid order; undefined if no team has accepted the order. */
function teamOf({ id, team }: Order) {
  const found = store.teams.get(team!.id)
  return found?.members.some(({ orderId }) => orderId === id) ? found : undefined
}

/** An order that no team has accepted is shown with a failed team. */
export function wireTeam(order: Order, now: number) {
  const { id, number } = order.team!
  const team = teamOf(order)
  return {
    id,
    status: team ? teamStatus(team, now) : -1,
    number,
    join_number: team?.members.length ?? 0,
    join_users: team?.members.map(({ avatar }) => ({ avatar })) ?? [],
    start_time: timeToDate(team?.from ?? order.paidAt),
    group_buy_expired: team ? team.until - team.from : 0,
  }
}

/**
 * Adds a paid order to its team, and creates the team if it is new. If the user can no longer join the team, the order
 * stays without one and is refunded.
 */
function joinTeam(order: Order, now: number) {
  const { id, number, price, isNew } = order.team!
  const goods = store.goods.get(order.parts[0]!.lines[0]!.goodsId)!
  const user = findUser(order.userId)!
  const member = { avatar: user.avatar, userId: user.id, orderId: order.id }
  if (isNew) {
    const until = Math.min(now + goods.groupBuy!.teamTime, goods.groupBuy!.until)
    const members = [member]
    store.teams.set(id, { id, goodsId: goods.id, number, price, from: now, until, members, fullAt: 0 })
    return
  }
  const team = findTeam(id)
  const isMember = team?.members.some(({ userId }) => userId === user.id)
  if (!team || isMember || teamStatus(team, now) !== 1) return
  const members = [...team.members, member]
  const isFull = members.length === number
  store.teams.set(id, { ...team, members, fullAt: isFull ? now : 0 })
  for (const { userId } of isFull ? members : [])
    if (userId)
      notify(userId, {
        code: 'team_full',
        title: '拼团成功',
        content: `“${shortName(goods)}”人齐了，商家正在备货`,
        at: now,
        jump: OWN_TEAMS_PAGE,
      })
}

const hasCompleteTeam = (order: Order) => Boolean(teamOf(order)?.fullAt)

/**
 * Goods that a team buys together. Each member pays separately, and gets a refund if the team is not complete in time.
 */
export const groupBuy: OrderKind = {
  ...kind,
  /** Closes unpaid orders whose team can no longer be started or joined, since they would reserve goods for nothing. */
  closeReason({ team, userId, parts, at, dues }, now) {
    const { until } = dues[0]!
    // An order whose user had the full time to pay is closed as overdue, whatever has happened to its team since.
    if (now >= until && until === paymentDeadline(at)) return ''
    const { groupBuy } = store.goods.get(parts[0]!.lines[0]!.goodsId)!
    if (!groupBuy || groupBuy.until <= now) return '该商品的拼团活动已结束'
    // A new team exists only after the payment of its first member.
    return team!.isNew ? '' : findJoinProblem(findTeam(team!.id), userId, now)
  },
  beforePayment(order) {
    if (!order.team!.isNew || !isUnpaid(order)) return {}
    // The app gets the id of a new team here, before the team exists.
    order.team!.id ||= ++store.lastId
    return { group_buy_list_id: order.team!.id }
  },
  afterPayment(order, now) {
    joinTeam(order, now)
    kind.afterPayment(order, now)
  },
  claimablePieces: (part, line, order) =>
    hasCompleteTeam(order) ? kind.claimablePieces!(part, line, order) : 0,
  isCancellable: (order, part, now) => hasCompleteTeam(order) && kind.isCancellable!(order, part, now),
}
