import { createHash } from 'node:crypto'
import { OrderStatus } from '../../src/contract/codes'
import { Delivery } from '../../src/contract/delivery'
import { sum, toYuan } from '../../src/domain/money'
import { maskNumber } from '../../src/domain/text'
import { timeToDate } from '../../src/domain/time'
import { readText } from '../buying/input'
import { canClaim } from '../buying/kinds'
import { claimsUntil } from '../buying/kinds/goodsPart'
import { findOpenClaim, paidFor, originalOrderOf } from '../buying/orders'
import type { Order, OrderPart } from '../buying/records'
import { refuse, type Handlers } from '../call'
import { pageOf } from '../paging'
import { store, type User } from '../store'
import { DAY } from '../time'

/** Share of a purchase that the user who invited the buyer earns. */
const COMMISSION_RATE = 0.05

const INVITATION_CHANNEL = { channel_id: 2, channel_name: '禾友邀请' }

const STATISTICS_DAYS = 30
const MAX_VISITORS = 10_000

export const invitationFields = ({ inviteCode }: User) => ({ invitecode: inviteCode, ...INVITATION_CHANNEL })

const findInviter = (code: unknown) =>
  store.users.find(({ inviteCode }) => inviteCode === readText(code).toUpperCase())

/** Returns undefined if no user has this invite code. */
export function createInvitation(code: unknown, now: number): User['invitation'] {
  const inviter = findInviter(code)
  return inviter && { by: inviter.id, at: now }
}

type Invited = Pick<User, 'id' | 'invitation'> & { mobile?: string }

const invitedBy = ({ id }: User): Invited[] =>
  [...store.users, ...store.formerFriends].filter(({ invitation }) => invitation?.by === id)

interface Earning {
  buyer: Invited
  part: OrderPart
  paid: number
  commission: number
  earnedAt: number
}

/** Goods are done only when they can no longer be returned, also after an evaluation. */
const isFinished = ({ status, goods }: OrderPart) =>
  status === OrderStatus.done || (status === OrderStatus.evaluated && !goods)

/**
 * Whether the buyer can still cancel or return the part: some kinds allow that after they are done. A deleted account
 * cannot.
 */
const canReturn = ({ mobile }: Invited, order: Order, part: OrderPart, now: number) =>
  mobile && (findOpenClaim(part) || canClaim(order, part, now))

/** When the first coupon of a pack was used. The pack can be returned until then. */
function firstUseOf(pack: string) {
  const coupons = store.heldCoupons.filter(({ packOrderId }) => packOrderId === pack)
  return store.orders.find((order) => coupons.some(({ orderId }) => orderId === order.id))?.at
}

/** When the part could no longer be cancelled or returned. */
function finishedAt(part: OrderPart) {
  const { id, goods, meal, stay, way, receivedAt, changedAt } = part
  if (goods) return changedAt
  if (meal && way === Delivery.courier) return claimsUntil(part)
  if (way === Delivery.account) return firstUseOf(id) ?? changedAt
  // An evaluation changes `changedAt`.
  return Math.max(receivedAt ?? changedAt, stay?.cancelUntil ?? 0)
}

/**
 * Purchases that have earned commission, the latest earnings first. A part of an order does not count as long as any of
 * it can be returned.
 */
function earningsOf(promoter: User, now: number): Earning[] {
  const invited = new Map(invitedBy(promoter).map((user) => [user.id, user]))
  return store.orders
    .flatMap((order) => {
      const buyer = invited.get(order.userId)
      if (!buyer || originalOrderOf(order).at < buyer.invitation!.at) return []
      return order.parts.flatMap((part) => {
        if (!isFinished(part) || canReturn(buyer, order, part, now)) return []
        const paid = sum(part.lines.map((line) => paidFor(order, line, line.nums - line.claimed)))
        // Free parts, such as the deliveries of a subscription, are no purchases.
        if (!paid) return []
        const commission = Math.round(paid * COMMISSION_RATE)
        return { buyer, part, paid, commission, earnedAt: finishedAt(part) }
      })
    })
    .sort((one, other) => other.earnedAt - one.earnedAt)
}

const totals = (earnings: Earning[]) => ({
  orders: earnings.length,
  total: toYuan(sum(earnings.map(({ paid }) => paid))),
  commission: toYuan(sum(earnings.map(({ commission }) => commission))),
})

const dayOf = (at: number) => timeToDate(at, true)
const monthOf = (at: number) => dayOf(at).slice(0, 7)

// ---- statistics ----

/** Deletes records that the statistics no longer show. The oldest ones come first. */
function deleteOldDays(table: Map<string, { day: string }>, now: number) {
  const firstDay = dayOf(now - STATISTICS_DAYS * DAY)
  for (const [key, { day }] of table) {
    if (day >= firstDay) return
    table.delete(key)
  }
}

const visitsOf = (userId: number, now: number) => {
  const day = dayOf(now)
  const key = `${userId} ${day}`
  const known = store.inviteVisits.get(key) ?? { userId, day, count: 0, visitors: [] }
  deleteOldDays(store.inviteVisits, now)
  store.inviteVisits.set(key, known)
  return known
}

export function countVisit(code: unknown, visitor: string, now: number) {
  const inviter = findInviter(code)
  if (!inviter) return
  const visits = visitsOf(inviter.id, now)
  visits.count++
  // A hash is enough to recognise a visitor, and is always short.
  const visitorHash = createHash('sha256').update(visitor).digest('base64url').slice(0, 16)
  if (visits.visitors.length < MAX_VISITORS && !visits.visitors.includes(visitorHash))
    visits.visitors.push(visitorHash)
}

/** Notes that a user has opened the app. Only invited users are counted. */
export function countOpening({ id: userId, invitation }: User, now: number) {
  if (!invitation) return
  const day = dayOf(now)
  deleteOldDays(store.openings, now)
  store.openings.set(`${userId} ${day}`, { userId, day })
}

export const promotion: Handlers = {
  'user.activationinvite'({ code }, call) {
    const user = call.requireUser()
    const invitation = createInvitation(code, call.now) ?? refuse('邀请码不存在')
    if (invitation.by === user.id) refuse('不能填写自己的邀请码')
    if (user.invitation) refuse('您已绑定过邀请码')
    if (invitedBy(user).some(({ id }) => id === invitation.by)) refuse('不能填写您邀请的用户的邀请码')
    user.invitation = invitation
  },

  'user.commission'(_fields, call) {
    const user = call.requireUser()
    const month = monthOf(call.now)
    const invited = invitedBy(user)
    const earnings = earningsOf(user, call.now)
    const [now, allTime] = [earnings.filter(({ earnedAt }) => monthOf(earnedAt) === month), earnings].map(
      totals,
    )
    return {
      month_invite: invited.filter(({ invitation }) => monthOf(invitation!.at) === month).length,
      month_order: now!.orders,
      month_order_amount: now!.total,
      month_commission: now!.commission,
      total_invite: invited.length,
      total_order: allTime!.orders,
      total_order_amount: allTime!.total,
      total_commission: allTime!.commission,
    }
  },

  'user.commission_detail'(fields, call) {
    const [from, until] = [readText(fields.s_date), readText(fields.e_date)]
    const earnings = earningsOf(call.requireUser(), call.now).filter(({ earnedAt }) => {
      const month = monthOf(earnedAt)
      return month >= from && month <= until
    })
    const list = pageOf(earnings, fields, 15).map(({ buyer, part, paid, commission, earnedAt }) => ({
      user_mobile: buyer.mobile ? maskNumber(buyer.mobile) : '已注销用户',
      create_time: timeToDate(earnedAt),
      order_detail: part.lines
        .filter(({ nums, claimed }) => nums > claimed)
        .map(({ image, name, price, nums, claimed }) => ({
          image_url: image,
          name,
          amount: toYuan(price),
          nums: nums - claimed,
        })),
      goods_amount: toYuan(paid),
      commission: toYuan(commission),
    }))
    return { ...totals(earnings), list }
  },

  /** Leaves out earlier days on which nothing happened. */
  'user.invite_data'(_fields, call) {
    const user = call.requireUser()
    const invited = invitedBy(user)
    const isInvited = ({ userId }: { userId: number }) => invited.some(({ id }) => id === userId)
    const openings = [...store.openings.values()].filter(isInvited)
    const earnings = earningsOf(user, call.now)
    const received = store.redPacketEntries.filter(
      (entry) => entry.amount > 0 && !entry.isReturned && isInvited(entry),
    )
    return Array.from({ length: STATISTICS_DAYS }, (_, ago) => dayOf(call.now - ago * DAY))
      .map((day, ago) => {
        const visits = store.inviteVisits.get(`${user.id} ${day}`)
        const packets = received.filter(({ at }) => dayOf(at) === day)
        const buyers = earnings.filter(({ earnedAt }) => dayOf(earnedAt) === day)
        const figures = {
          页面访问人数: visits?.visitors.length ?? 0,
          页面访问次数: visits?.count ?? 0,
          当日领取红包人数: new Set(packets.map(({ userId }) => userId)).size,
          当日打开APP人数: openings.filter((one) => one.day === day).length,
          符合结算人数: new Set(buyers.map(({ buyer }) => buyer.id)).size,
        }
        return ago && !Object.values(figures).some(Boolean) ? null : { 日期: day, ...figures }
      })
      .filter((day) => day !== null)
  },
}
