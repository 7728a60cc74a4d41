import { NoticeGroup, OrderStatus } from '../../../src/contract/codes'
import { parseRecord } from '../../../src/domain/json'
import { timeToDate } from '../../../src/domain/time'
import { refuse } from '../../call'
import { notify } from '../../people/notify'
import { shortName } from '../../shop/goodsRecords'
import { findTeam, standing } from '../../shop/teams'
import { store, type Goods, type Team, type User } from '../../store'
import { isNewcomer } from '../buyer'
import { closePart, isUnpaid, partAmount } from '../orders'
import type { Order } from '../records'
import { fromStock } from './draft'
import { goodsKind } from './goods'
import type { OrderInput, OrderKind } from './kind'

const OWN_TEAMS = '/pages/my/tuangou'

function checkNewcomer({ groupBuy }: Goods, user: User) {
  const since = groupBuy!.newcomersSince
  if (since !== undefined && ((user.createdAt ?? 0) < since || !isNewcomer(user)))
    refuse('该团仅限新用户参与')
}

/** Why the user cannot join the team; empty when he can. */
function whyClosed(team: Team, userId: number, now: number) {
  if (team.members.some((member) => member.userId === userId)) return '您已参加该团，邀请好友一起拼吧'
  if (standing(team, now) === 2) return '该团已满员，可以发起自己的拼团'
  return standing(team, now) === -1 ? '该拼团已失效，可以发起自己的拼团' : ''
}

/** The team that is asked for: one to be joined, or a new one of a size that the goods is sold in. */
function askedTeam(goods: Goods, { request, user, now }: OrderInput): NonNullable<Order['team']> {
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
  const reason = whyClosed(team, user.id, now)
  if (reason) refuse(reason)
  checkNewcomer(goods, user)
  return { id, number: team.number, price: team.price, isNew: false }
}

const kind = goodsKind({
  terms(goods, sku, asked) {
    const { price } = askedTeam(goods, asked)
    return { price, takes: [fromStock(sku)], limit: goods.groupBuy!.limit, limitsGoods: true }
  },
  check(lines) {
    if (lines.length > 1) refuse('拼团商品请单独购买')
  },
  hasNoCoupons: true,
  isShippedFree: true,
  complete: (plan, lines, asked) => ({ ...plan, team: askedTeam(lines[0]!.goods, asked) }),
  readyAt: (order) => teamOf(order)?.fullAt || Infinity,
  /** Without its team the order is nothing, and its money goes back. */
  advance(order, now) {
    const team = teamOf(order)
    if (team && standing(team, now) !== -1) return
    for (const part of order.parts) {
      if (part.status !== OrderStatus.toShip) continue
      closePart(order, part, now)
      notify(order.userId, {
        group: NoticeGroup.system,
        code: 'refund_success',
        title: '订单退款提醒',
        content: `「${shortName(store.goods.get(part.lines[0]!.goodsId)!)}」没有拼成，${partAmount(part) / 100} 元已原路退回`,
        at: now,
        jump: OWN_TEAMS,
      })
    }
  },
  describeOrder(order, now) {
    if (!order.paidAt) return {}
    const team = wireTeam(order, now)
    return {
      ...(team.status === -1 && { state: { order_status_label: '拼团失败' } }),
      listed: { group_buy_info: team },
      details: { group_buy: team },
    }
  },
})

/** The team that has taken the order in. */
function teamOf({ id, team }: Order) {
  const found = store.teams.get(team!.id)
  return found?.members.some(({ orderId }) => orderId === id) ? found : undefined
}

/** An order that no team has taken in is told with one that ran out of time as soon as it began. */
export function wireTeam(order: Order, now: number) {
  const { id, number } = order.team!
  const team = teamOf(order)
  return {
    id,
    status: team ? standing(team, now) : -1,
    number,
    join_number: team?.members.length ?? 0,
    join_users: team?.members.map(({ avatar }) => ({ avatar })) ?? [],
    start_time: timeToDate(team?.from ?? order.paidAt),
    group_buy_expired: team ? team.until - team.from : 0,
  }
}

/** Takes the paid order into its team, which begins with it where it is new. Somebody quicker may have had the place. */
function enter(order: Order, now: number) {
  const { id, number, price, isNew } = order.team!
  const goods = store.goods.get(order.parts[0]!.lines[0]!.goodsId)!
  const user = store.users.find((one) => one.id === order.userId)!
  const member = { avatar: user.avatar, userId: user.id, orderId: order.id }
  if (isNew) {
    const until = Math.min(now + goods.groupBuy!.teamTime, goods.groupBuy!.until)
    const members = [member]
    store.teams.set(id, { id, goodsId: goods.id, number, price, from: now, until, members, fullAt: 0 })
    return
  }
  const team = findTeam(id)
  const isIn = team?.members.some(({ userId }) => userId === user.id)
  if (!team || isIn || standing(team, now) !== 1) return
  const members = [...team.members, member]
  const isFull = members.length === number
  store.teams.set(id, { ...team, members, fullAt: isFull ? now : 0 })
  for (const { userId } of isFull ? members : [])
    if (userId)
      notify(userId, {
        group: NoticeGroup.system,
        code: 'team_full',
        title: '拼团成功',
        content: `「${shortName(goods)}」人齐了，商家正在备货`,
        at: now,
        jump: OWN_TEAMS,
      })
}

const isComplete = (order: Order) => Boolean(teamOf(order)?.fullAt)

/** Bought by several people at once: each pays alone, and what was paid goes back when they do not become enough. */
export const groupBuy: OrderKind = {
  ...kind,
  /** It would hold its goods for a place that nobody can have. */
  closeReason({ team, userId, parts }, now) {
    const { groupBuy } = store.goods.get(parts[0]!.lines[0]!.goodsId)!
    if (!groupBuy || groupBuy.until <= now) return '该商品的拼团活动已结束'
    const joined = findTeam(team!.id)
    return joined ? whyClosed(joined, userId, now) : ''
  },
  beforePayment(order) {
    if (!order.team!.isNew || !isUnpaid(order)) return {}
    // The shopper is told where his team will be found before it begins.
    order.team!.id ||= ++store.lastId
    return { group_buy_list_id: order.team!.id }
  },
  paid(order, now) {
    enter(order, now)
    kind.paid(order, now)
  },
  claimable: (part, line, order) => (isComplete(order) ? kind.claimable!(part, line, order) : 0),
  isCancellable: (order, part, now) => isComplete(order) && kind.isCancellable!(order, part, now),
}
