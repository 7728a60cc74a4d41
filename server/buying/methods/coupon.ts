import { couponText } from '../../../src/domain/coupon/text'
import { scopeOf } from '../../../src/domain/coupon/scope'
import { timeToDate } from '../../../src/domain/time'
import {
  heldCouponsOf,
  latestHeldCoupon,
  giveCoupon,
  isAvailable,
  isUsableAtThisHour,
  isUsable,
  couponsOnOffer,
  offeredCoupon,
  scopedProduct,
  userCoupon,
} from '../coupons'
import { readIds } from '../input'
import { markupRecord } from '../markup'
import { refuse, Reply, type Call, type Handlers } from '../../call'
import type { CouponOffers } from '../../../src/contract/v2coupon'
import { seckillTime } from '../../prices'
import { stillLife } from '../../pictures/addresses'
import { foodStore } from '../../food/wire'
import { store, type Goods } from '../../store'
import type { Coupon, HeldCoupon } from '../records'
import { isTeamOnly } from '../terms'
import { goodsRow } from '../../shop/goodsRecords'
import { findGoods, goodsOnSale } from '../../shop/goodsSearch'
import { pageOf } from '../../paging'
import { welcomeCoupons } from '../../seed/coupons'
import { DAY } from '../../time'

const EXPIRING_SOON = 3 * DAY
const RECENTLY_RECEIVED = 7 * DAY
const ALL_TYPES = 2

function couponOf(id: unknown) {
  return store.coupons.get(Number(id)) ?? refuse('优惠券不存在')
}

function availableCoupons(call: Call, withFrozen: boolean) {
  const { id } = call.requireUser()
  return heldCouponsOf(id)
    .filter((held) => (withFrozen ? isAvailable : isUsable)(held, call.now))
    .sort((one, other) => other.from - one.from || one.id - other.id)
}

/** Flash sales and add-on activities of a shop; with id 0, flash sales of the platform and all add-on activities. */
function shopActivities(merchantId: number, now: number): CouponOffers {
  const goods = [...store.goods.values()].filter((one) => !merchantId || one.merchantId === merchantId)
  const markups = [...store.markups.values()].filter(({ id }) => goods.some((one) => one.markupId === id))
  const seckills = [...store.seckills.values()].filter((one) => one.merchantId === merchantId)
  return {
    seckill_activity: seckills.map((seckill) => {
      const { from, until } = seckillTime(seckill, now)
      return { id: seckill.id, name: seckill.name, start_ts: timeToDate(from), end_ts: timeToDate(until) }
    }),
    markupbuy_activity: markups.map((markup) => markupRecord(markup, now)),
  }
}

/** The action for a coupon: 2 claim it, 3 use it, otherwise none. With the text for the button. */
function couponAction(
  wanted: Coupon,
  own: HeldCoupon | undefined,
  now: number,
  isGuest: boolean,
): [number, string] {
  if (own) return isUsable(own, now) ? [3, '去使用'] : [4, own.orderId ? '已使用' : '已失效']
  if (wanted.until < now) return [1, '活动已结束']
  if (isGuest && welcomeCoupons.includes(wanted.id)) return [2, '新人注册即得']
  return wanted.isListed ? [2, '立即领取'] : [1, '暂不可领取']
}

/** Returns a function that checks whether a coupon covers an item. Presales and teams accept no coupons. */
function goodsFilter(couponId: unknown, now: number) {
  const covers = scopeOf(couponOf(couponId))
  return (goods: Goods) => covers(scopedProduct(goods)) && !goods.presale && !isTeamOnly(goods, now)
}

export const coupon: Handlers = {
  'v2coupon.usercoupon': (fields, call) => {
    const { is_group_by, merchant_type = is_group_by ? 0 : ALL_TYPES, category_time, show_freeze } = fields
    const rows = availableCoupons(call, Number(show_freeze) === 1)
      .filter((held) => Number(category_time) !== 1 || held.from > call.now - RECENTLY_RECEIVED)
      .filter((held) => Number(category_time) !== 2 || held.until < call.now + EXPIRING_SOON)
      .map((held) => userCoupon(held, call.now))
    const ofKind = rows.filter(
      (row) => Number(merchant_type) === ALL_TYPES || row.coupon.merchant_type === Number(merchant_type),
    )
    if (!is_group_by) return ofKind
    // Of several copies of a coupon, only the one that expires first is sent.
    const usable = ofKind
      .filter((row) => isUsableAtThisHour(row.coupon, call.now))
      .sort((one, other) => one.expired_time.localeCompare(other.expired_time))
    return usable.filter(
      (row, index) => usable.findIndex(({ coupon_id }) => coupon_id === row.coupon_id) === index,
    )
  },

  'v2coupon.userhistorycoupon': (fields, call) => {
    const own = heldCouponsOf(call.requireUser().id).map((held) => userCoupon(held, call.now))
    if (fields.coupon_ids !== undefined) {
      const wanted = readIds(fields.coupon_ids)
      return own.filter(({ id }) => wanted.includes(id))
    }
    const rows = own
      .toReversed()
      .filter((row) => (Number(fields.status) === 1 ? row.status_val === 2 : row.status_val! > 2))
    return pageOf(rows, fields)
  },

  'v2coupon.couponlist': (fields, call) => {
    const { merchant_id, merchant_type = 0, ids } = fields
    const wanted = ids ? readIds(ids) : null
    const rows = couponsOnOffer(call.user?.id, call.now).filter(
      (one) =>
        one.merchant_type === Number(merchant_type) &&
        (merchant_id === undefined || one.merchant_id === Number(merchant_id)) &&
        (!wanted || wanted.includes(one.id)),
    )
    return new Reply(
      rows.map((one) => offeredCoupon(one, call.user?.id, call.now)),
      shopActivities(Number(merchant_id ?? 0), call.now),
    )
  },

  'v2coupon.getcoupon': (fields, call) => {
    const user = call.requireUser()
    const wanted = couponOf(fields.coupon_id)
    if (!wanted.isListed) refuse('该优惠券暂不可领取')
    giveCoupon(user.id, wanted, call.now)
  },

  'v2coupon.getAvailableGoodsRange': (fields, call) => {
    const { id, search_name, cate_id, order, order_type } = fields
    const isUsableFor = goodsFilter(id, call.now)
    const where = { search_name, cat_id: Number(cate_id) }
    const found = findGoods({ where, order: order && `${order} ${order_type}` }, call.now, isUsableFor)
    return pageOf(found, fields).map((goods) => goodsRow(goods, call.now))
  },

  'v2coupon.getAvailableCatesRange': ({ id }, { now }) => {
    const covered = goodsOnSale().filter(goodsFilter(id, now))
    const second = new Set(covered.map(({ categoryId }) => store.categories.get(categoryId)!))
    const first = new Set([...second].map(({ parentId }) => store.categories.get(parentId)!))
    return [...first, ...second].map(({ id, name, image, parentId }) => ({
      id,
      name,
      image,
      parent_id: parentId,
    }))
  },

  'v2coupon.couponinfo': (fields, call) => {
    const wanted = couponOf(fields.id)
    const own = latestHeldCoupon(call.user?.id, wanted.id, call.now)
    const [end_status, end_status_txt] = couponAction(wanted, own, call.now, !call.user)
    const info = {
      ...offeredCoupon(wanted, call.user?.id, call.now),
      share_json: JSON.stringify({
        wx_title: wanted.coupon_name,
        wx_subtitle: `${couponText(wanted)}，先到先得`,
        wx_img_url: stillLife('red-envelope.alone.400x400'),
      }),
      end_status,
      end_status_txt,
      merchants: (wanted.use_merchants ?? []).map((id) => {
        const { logo } = store.merchants.get(id)!
        const restaurant = store.restaurants.get(id)
        const places = restaurant ? [foodStore(restaurant, call.now)] : []
        return { id, logo, is_food2: places.length, store: places }
      }),
    }
    return info
  },

  'couponcenter.index': (fields, call) => {
    const all = couponsOnOffer(call.user?.id, call.now)
    const rows = all.filter((one) => one.merchant_type === Number(fields.merchant_type ?? 0))
    const groups = [...new Set(rows.map((one) => one.merchant_id))]
      .sort((one, other) => one - other)
      .map((id) => ({
        id,
        tp: Number(fields.merchant_type ?? 0),
        name: store.merchants.get(id)?.name ?? '澜禾汇平台券',
        coupons: rows
          .filter((one) => one.merchant_id === id)
          .map((one) => offeredCoupon(one, call.user?.id, call.now)),
      }))
    const total = (merchant_type: number) => all.filter((one) => one.merchant_type === merchant_type).length
    return new Reply(pageOf(groups, fields), {
      coupon_group: [0, 1].map((merchant_type) => ({ merchant_type, total: total(merchant_type) })),
    })
  },
}
