import type { ExchangeRecord, PointCoupon } from '../../src/contract/user'
import { Delivery } from '../../src/contract/delivery'
import { OrderType } from '../../src/contract/codes'
import { amountOf } from '../../src/domain/coupon/amount'
import { timeToDate } from '../../src/domain/time'
import { findAddress, postalAddress } from '../buying/addresses'
import { couponDefinition } from '../buying/coupons'
import type { HeldCoupon } from '../buying/records'
import { readText } from '../buying/input'
import { oncePerTap } from '../buying/oncePerTap'
import { isToEvaluate, planFromRequest } from '../buying/kinds'
import { isCancelledBeforeShipping } from '../buying/orders'
import { submitPurchase } from '../buying/purchase'
import { goodsOf } from '../buying/terms'
import { refuse, Reply, type Call, type Handlers } from '../call'
import { findAlert } from '../people/notices'
import { latestFirst, pageOf } from '../paging'
import { refuseChange } from '../refuseChange'
import { store, type User } from '../store'
import { day } from '../time'
import { exchangeCoupon, offerOf, offersIn, pointGoods, pointRow, ranges, deliveryMethodOf } from './offers'
import { expiringNext } from './points'
import { reasons, type PointOffer } from './records'
import { REWARDS, signedDays, signIn, signInOf } from './signIn'
import { rewardSharing, tasksOf } from './tasks'

const LOG_DAYS = 90

function couponOf(held: HeldCoupon): PointCoupon {
  const { id, ...coupon } = couponDefinition(store.coupons.get(held.couponId)!)
  return {
    id,
    merchant_id: coupon.merchant_id,
    coupon_name: coupon.coupon_name,
    ...amountOf(coupon),
    discount_condition: coupon.discount_condition,
    scope_limit_type: coupon.scope_limit_type,
    scope_limit_goods_id: coupon.scope_limit_goods_id,
    start_time: coupon.start_time,
    expired_time: coupon.expired_time,
    coupon_content: coupon.coupon_content,
    use_start_time: timeToDate(held.from),
    use_expired_time: timeToDate(held.until),
  }
}

/** Coupons and goods, the latest first. */
function exchangesOf({ id: userId }: User): ExchangeRecord[] {
  const coupons = store.pointExchanges
    .filter((one) => one.userId === userId)
    .map(({ at, heldCouponId }) => {
      const held = store.heldCoupons.find(({ id }) => id === heldCouponId)
      return { at, award_type: 2 as const, award_info: held ? couponOf(held) : null }
    })
  const goods = store.orders
    .filter((order) => order.userId === userId && order.points && order.paidAt)
    .filter((order) => !order.exchangedFrom && !isCancelledBeforeShipping(order))
    .map(({ paidAt, points = 0, parts }) => {
      const { way, lines, goods: state } = parts[0]!
      const { company = '', number = '' } = state?.parcel ?? {}
      return {
        at: paidAt,
        award_type: way === Delivery.parcel ? (1 as const) : (3 as const),
        award_name: lines[0]!.name,
        imgs: [lines[0]!.image],
        point: points,
        logi_code: company,
        logi_no: number,
      }
    })
  return [...coupons, ...goods]
    .sort(latestFirst)
    .map(({ at, ...record }) => ({ ...record, create_time: timeToDate(at) }))
}

/** Orders goods that cost only points, and returns the id of the order. */
function exchangeGoods(offer: PointOffer, memo: string, uship_id: number, { requireUser, now }: Call) {
  if (!offer.skuId || offer.pay) return refuse('请前往积分中心兑换该商品')
  const { merchantId } = goodsOf(offer.skuId).goods
  const product = { product_id: offer.skuId, nums: 1, ship_method: deliveryMethodOf(offer) }
  const request = {
    is_use_red_pck: 0 as const,
    is_use_point: 1 as const,
    award_id: offer.id,
    uship_id,
    order_type: OrderType.normal,
    init_ts: 0,
    goodsinfo: { 0: { merchant_id: merchantId, memo, products: { 0: product } } },
  }
  const order = submitPurchase(request, requireUser(), now, (asked, buyer) => {
    const plan = planFromRequest(asked, buyer)
    return { ...plan, dues: [], parts: plan.parts.map((part) => ({ ...part, freight: 0 })) }
  })
  return order.id
}

/**
 * Null for a guest. Users whose login has ended are sent to the login page: they would read that they have no points.
 */
const pointsUser = ({ token, user, requireUser }: Call) => (token ? requireUser() : user)

const countEvaluations = (userId: number | undefined, now: number) =>
  store.orders
    .filter((order) => order.userId === userId)
    .flatMap((order) => order.parts.filter((part) => !part.isDeleted && isToEvaluate(order, part, now)))
    .length

export const pointMethods: Handlers = {
  'v2point.index'({ range, ...page }, call) {
    const { now, origin } = call
    const user = pointsUser(call)
    const { today, days } = signInOf(user, now)
    const alert = user && findAlert(user, now)
    return {
      user_info: { point: user?.points ?? 0, conti_sign: days, is_sign_alert: user?.isSignAlert ? 1 : 0 },
      conti_sign_in: days > 0,
      is_sign: { data: { is_sign: today } },
      sign_info: {
        data: {
          config: Object.fromEntries(REWARDS.map((points, index) => [`point${index + 1}`, points])),
          asi: Object.fromEntries((user ? signedDays(user) : []).map((date) => [date, true])),
        },
      },
      tasks: { data: tasksOf(user, countEvaluations(user?.id, now), now, origin) },
      range_list: ranges,
      expired: user ? expiringNext(user, now) : [],
      alert_message: { data: alert ? { last_alert_message: alert } : {} },
      list: pageOf(offersIn(range), page).map(pointRow),
    }
  },
  'v2point.sign': (_fields, { requireUser, now }) => signIn(requireUser(), now),
  'v2point.sign_alert'({ wanted }, { requireUser }) {
    const user = requireUser()
    user.isSignAlert = wanted ?? !user.isSignAlert
    return new Reply(null, { msg: user.isSignAlert ? '签到提醒已开启' : '签到提醒已关闭' })
  },
  'v2point.userpointlog'({ sub_type, ...page }, { requireUser, now }) {
    const user = requireUser()
    const sign = [0, 1, -1][Number(sub_type) || 0]
    const entries = store.pointEntries.filter(
      ({ userId, at, amount }) =>
        userId === user.id && at >= day(now, -LOG_DAYS) && (!sign || Math.sign(amount) === sign),
    )
    const rows = entries.sort(latestFirst).map(({ remark, reason, at, amount }) => ({
      remarks: remark,
      type_name: reasons[reason],
      ctime: timeToDate(at),
      num: amount,
    }))
    return new Reply(pageOf(rows, page), {
      user_info: { point: user.points },
      expired_point: expiringNext(user, now)[0]?.total ?? 0,
    })
  },
  'v2point.detail': ({ id }, call) => pointGoods(offerOf(id), pointsUser(call), call.now),
  'v2point.exchange': ({ id, tap_id }, call) =>
    oncePerTap(tap_id, call, () => exchangeCoupon(offerOf(id), call.requireUser(), call.now)),

  'user.appshare': (_fields, { requireUser, now }) => rewardSharing(requireUser(), now),
  'user.pointexchangelog': (page, { requireUser }) => pageOf(exchangesOf(requireUser()), page, 15),
  'user.pointexchange'({ id, memo, address_id, tap_id }, call) {
    const address = postalAddress(findAddress(call.requireUser(), address_id) ?? refuse('请添加地址'))
    const exchange = () => ({
      orderId: exchangeGoods(offerOf(id), readText(memo, 100), address.id, call),
      address,
    })
    const isCancelled = ({ orderId }: { orderId: string }) =>
      store.orders.some((order) => order.id === orderId && isCancelledBeforeShipping(order))
    const exchanged = oncePerTap(tap_id, call, exchange, isCancelled)
    refuseChange(exchanged.address, address, '商品已兑换，将寄往原来的地址')
  },
}
