import { OrderStatus } from '../../src/contract/codes'
import { BoostStatus } from '../../src/contract/helpingactivities'
import { isOpenBoost } from '../../src/domain/boost'
import { refuse } from '../call'
import { notify } from '../people/notify'
import { shortName } from '../shop/goodsRecords'
import { store, type Boost, type User } from '../store'
import { HOUR, day } from '../time'
import { isNewcomer } from './buyer'
import { addHeldCoupon } from './coupons'
import { isCancelledOrRefunded } from './orders'

export const BOOST_ACTIVITY_ID = 1
export const BOOST_HOURS = 24
const REWARD_COUPON_ID = 4

/** The activity never ends: this time moves on every day. */
export const activityEnd = (now: number) => day(now, 7) - 1

/** Whether the goods were bought at the reduced price. After a cancellation or refund they can be bought again. */
const isBought = ({ orderId }: Boost) =>
  store.orders.some(({ id, parts }) => id === orderId && !parts.every(isCancelledOrRefunded))

export function statusOf(boost: Boost, now: number) {
  if (isBought(boost)) return BoostStatus.bought
  if (boost.isCancelled) return BoostStatus.over
  if (boost.helpers.length >= boost.needed) return BoostStatus.complete
  return now < boost.until ? BoostStatus.running : BoostStatus.over
}

export const findOpenBoost = (user: User | null, goodsId: number, now: number) =>
  store.boosts.find(
    (one) => one.userId === user?.id && one.goodsId === goodsId && isOpenBoost(statusOf(one, now)),
  )

export const findBoost = (id: unknown) =>
  store.boosts.find((one) => one.id === Number(id)) ?? refuse('助力活动不存在')

export function ownBoost(user: User, id: unknown) {
  const boost = findBoost(id)
  return boost.userId === user.id ? boost : refuse('助力活动不存在')
}

export function requireBoostOffer(goodsId: unknown) {
  const offer = store.boostOffers.get(Number(goodsId)) ?? refuse('该商品的助力活动已结束')
  const goods = store.goods.get(offer.goodsId)!
  if (!goods.onSale) refuse('商品已下架')
  if (goods.skus.every(({ stock }) => stock <= 0)) refuse('商品已售罄，看看其他助力好物吧')
  return offer
}

/** Starts a boost, or returns the user's running or complete one. */
export function startBoost(user: User, goodsId: unknown, now: number): Boost {
  const offer = requireBoostOffer(goodsId)
  const running = findOpenBoost(user, offer.goodsId, now)
  if (running) return running
  const boost = {
    ...offer,
    id: ++store.lastId,
    userId: user.id,
    from: now,
    until: Math.min(now + BOOST_HOURS * HOUR, activityEnd(now)),
    helpers: [],
    isCancelled: false,
  }
  store.boosts.push(boost)
  return boost
}

/** Returns the coupon that the user gets for helping, unless they had one before. */
export function helpBoost(boost: Boost, user: User, now: number) {
  if (boost.userId === user.id) refuse('不能为自己助力，快去邀请好友吧')
  if (boost.helpers.some(({ userId }) => userId === user.id)) refuse('您已助力过啦')
  const status = statusOf(boost, now)
  if (status !== BoostStatus.running) refuse(status === BoostStatus.over ? '助力已结束' : '助力人数已满')
  const isNew = isNewcomer(user)
  const regularHelpers = boost.helpers.filter((one) => !one.isNew).length
  if (!isNew && regularHelpers >= boost.needed - boost.newcomers)
    refuse('剩余名额仅限新用户助力，您也可以发起自己的助力')
  boost.helpers.push({ userId: user.id, avatar: user.avatar, isNew })
  if (statusOf(boost, now) === BoostStatus.complete)
    notify(boost.userId, {
      code: 'boost_complete',
      title: '助力成功',
      content: `“${shortName(store.goods.get(boost.goodsId)!)}”的助力人数已满，请尽快支付，售完即止`,
      at: now,
      jump: `/pages-boost/boost/boost_details?type=1&id=${boost.id}`,
    })
  const coupon = store.coupons.get(REWARD_COUPON_ID)!
  const hasReward = store.heldCoupons.some(
    (held) => held.userId === user.id && held.couponId === REWARD_COUPON_ID,
  )
  if (hasReward) return undefined
  addHeldCoupon(user.id, coupon, now)
  return coupon
}

export const unpaidOrderOf = ({ id }: Boost) =>
  store.orders.find((order) => order.boostId === id && order.parts[0]!.status === OrderStatus.unpaid)
