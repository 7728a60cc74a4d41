import { MarkType } from '../../src/contract/codes'
import type { PointTask } from '../../src/contract/v2point'
import { sum } from '../../src/domain/money'
import { paidFor } from '../buying/orders'
import type { Order, OrderPart } from '../buying/records'
import { campaign, stillLife } from '../pictures/addresses'
import { findUser, store, type User } from '../store'
import { hasEarnedToday, isSameDay, movePoints } from './points'
import { REWARDS, signInOf } from './signIn'

const SHARE_POINTS = 10
const BROWSE_POINTS = 5
/** Number of items that a user has to view in a day. */
const REQUIRED_VIEWS = 3

const icon = (scene: string) => stillLife(`${scene}.round.200x200`)

export function rewardSharing(user: User, now: number) {
  if (!hasEarnedToday(user, 'share', now)) movePoints(user, SHARE_POINTS, 'share', '分享给好友', now)
}

export function rewardBrowsing(user: User, now: number) {
  const seen = store.footprint.filter(
    (mark) => mark.userId === user.id && mark.type === MarkType.goods && isSameDay(mark.at, now),
  )
  if (seen.length >= REQUIRED_VIEWS && !hasEarnedToday(user, 'browse', now))
    movePoints(user, BROWSE_POINTS, 'browse', '逛逛好物', now)
}

/**
 * Gives one point for each yuan that was paid for pieces that were neither refunded nor exchanged. Called when the
 * goods can no longer be returned.
 */
export function rewardOrder(order: Order, part: OrderPart, now: number) {
  const user = findUser(order.userId)
  const paid = sum(part.lines.map((line) => paidFor(order, line, line.nums - line.claimed)))
  if (user) movePoints(user, Math.floor(paid / 100), 'order', `购买“${part.lines[0]!.name}”`, now)
}

/** `evaluations`: number of order parts that the user can evaluate. */
export function tasksOf(user: User | null, evaluations: number, now: number, origin: string): PointTask[] {
  const tasks: PointTask[] = [
    {
      type: 'sign',
      name: '每日签到',
      desc: `连续七天，最多得${sum(REWARDS)}积分`,
      icon: icon('badge.ochre.sand'),
      status: signInOf(user, now).today,
    },
    {
      type: 'order',
      name: '购物得积分',
      desc: '商品每实付1元得1积分，详见规则',
      icon: icon('gift-bag.sky.dusk'),
      status: false,
    },
    {
      type: 'comment',
      name: '评价商品',
      desc: '写下使用感受，晒图得20积分',
      icon: icon('wax-seal.plum'),
      status: false,
      count: evaluations,
    },
    {
      type: 'share_app',
      name: '分享给好友',
      desc: `每日首次分享得${SHARE_POINTS}积分`,
      icon: icon('potted-plant.celadon.mist'),
      status: Boolean(user && hasEarnedToday(user, 'share', now)),
      config: {
        share_app_config_title: '澜禾汇，慢慢挑好东西',
        share_app_config_desc: '手作、茶与礼物，来自二十多家作坊',
        share_app_config_app_imgurl:
          origin + campaign('送你一件|好东西', '澜禾汇，慢慢挑', 'giftbox.jade.mist.arch.600x900'),
        share_app_config_jump_url: `/pages/tab/tab${user ? `?invitecode=${user.inviteCode}` : ''}`,
      },
    },
    {
      type: 'browse_goods',
      name: '逛逛好物',
      desc: `每天看${REQUIRED_VIEWS}件商品得${BROWSE_POINTS}积分`,
      icon: icon('teapot.celadon.haze'),
      status: Boolean(user && hasEarnedToday(user, 'browse', now)),
    },
  ]
  if (user) return tasks
  const login = { type: 'app_login', name: '登录澜禾汇', desc: '登录后签到、购物都有积分' } as const
  return [{ ...login, icon: icon('tangerine.sand'), status: false }, ...tasks]
}
