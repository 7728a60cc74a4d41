import { MarkType } from '../../src/contract/codes'
import { ClaimStatus } from '../../src/domain/order/claimStatus'
import { seal } from '../pictures/addresses'
import { refuse } from '../call'
import { isUnderWay, kindOf } from '../buying/kinds'
import { cancelOrder, hasPayment, isUnpaid } from '../buying/orders'
import type { Order } from '../buying/records'
import { isPrizeOnItsWay } from '../buying/logistics'
import { isActive } from '../cards/subscriptions'
import { payoutAccount } from '../live/payouts'
import { closeRoom, openRoomOf } from '../live/rooms'
import { dueCommission } from '../live/settlements'
import { store, type User } from '../store'
import { DAY } from '../time'
import { deleteUploadsOf } from '../uploads'
import { saveFormerNumber } from './formerNumbers'
import { clearAttemptsOf } from './credentials'
import { endLogins } from './sessions'

/** Whether the user still needs the account for the order, such as for a delivery or a refund. */
const isUnfinished = (order: Order, now: number) =>
  (isUnpaid(order) && (hasPayment(order) || Boolean(kindOf(order).whyNotCancellable?.(order)))) ||
  order.parts.some((part) => !part.isDeleted && isUnderWay(order, part, now))

/**
 * Tables in which records of a deleted account can stay: shops need the orders, the claims and their recordings, other
 * users the comments, and both the uploaded pictures.
 */
const KEPT_TABLES = ['orders', 'claims', 'comments', 'uploads']

const RESTORE_PERIOD = 15 * DAY

/** The account is deleted later, unless the user signs in again before that. */
export function closeAccount(user: User, now: number) {
  const { id } = user
  const orders = store.orders.filter((order) => order.userId === id)
  if (
    orders.some((order) => isUnfinished(order, now)) ||
    store.claims.some(({ userId, status }) => userId === id && status === ClaimStatus.open)
  )
    refuse('您还有未完成的订单或售后，处理完再注销')
  if (
    store.orders.some((order) => order.gift?.receiverId === id && isUnfinished(order, now)) ||
    [...store.prizes, ...store.redemptions].some(
      (prize) => prize.userId === id && isPrizeOnItsWay(prize, now),
    )
  )
    refuse('您还有礼物或奖品在路上，收到后再注销')
  if (store.subscriptions.some((one) => one.userId === id && isActive(one)))
    refuse('您的订阅卡还在配送中，结束后再注销')
  // Without a bank account, the user can give the commission up.
  if (payoutAccount(user) && dueCommission(user, now))
    refuse('您还有佣金可以结算，请先到“主播中心—主播账单”发起结算')
  for (const order of orders) cancelOrder(order, '账号已注销', now)

  const room = openRoomOf(user)
  if (room) closeRoom(room)
  endLogins(id)
  user.givenUpAt = now
}

export function deleteClosedAccounts(now: number) {
  for (const user of store.users)
    if (user.givenUpAt && now >= user.givenUpAt + RESTORE_PERIOD) deleteAccount(user, now)
}

/**
 * Deletes an account, and the records with its id as `userId`. Those that stay in `KEPT_TABLES` belong to nobody,
 * because ids are never reused.
 */
function deleteAccount({ id, mobile, invitation }: User, now: number) {
  saveFormerNumber(mobile, now)
  clearAttemptsOf({ id, mobile })
  if (invitation) store.formerFriends.push({ id, invitation })
  for (const order of store.orders)
    if (order.gift?.receiverId === id && order.address)
      Object.assign(order.address, { name: '已注销用户', mobile: '', address: '' })

  const isOwn = (record: unknown) => (record as { userId?: number } | null)?.userId === id
  for (const [name, records] of Object.entries<unknown>(store)) {
    if (KEPT_TABLES.includes(name)) continue
    if (Array.isArray(records)) Object.assign(store, { [name]: records.filter((one) => !isOwn(one)) })
    if (records instanceof Map) for (const [key, one] of records) if (isOwn(one)) records.delete(key)
  }
  store.users = store.users.filter((one) => one.id !== id)
  store.signIns.delete(id)
  store.cardTries.delete(id)
  for (const reminder of store.reminders) if (reminder.startsWith(`${id} `)) store.reminders.delete(reminder)
  store.favourites = store.favourites.filter((one) => one.type !== MarkType.person || one.targetId !== id)

  const avatar = seal('禾', 'mist')
  for (const comment of store.comments)
    if (comment.userId === id) comment.author = { nickname: '已注销用户', avatar, mobile: '' }
  // The user still counts as a helper and team member of others, but without the avatar.
  const helpers = store.boosts.flatMap((boost) => boost.helpers)
  const members = [...store.teams.values()].flatMap((team) => team.members)
  for (const one of [...helpers, ...members]) if (one.userId === id) Object.assign(one, { userId: 0, avatar })

  const kept = JSON.stringify([store.comments, store.claims, [...store.liveRooms.values()]])
  deleteUploadsOf(id, (upload) => kept.includes(upload))
}
