import { createHash } from 'node:crypto'
import type { BoostGoods } from '../../../src/contract/helpingactivities'
import { isOpenBoost } from '../../../src/domain/boost'
import { maskNumber } from '../../../src/domain/text'
import { helpCode } from '../../../src/domain/proof'
import { timeToDate } from '../../../src/domain/time'
import { refuse, type Handlers } from '../../call'
import { pageOf } from '../../paging'
import { mainSku, yuan } from '../../prices'
import { findUser, store, type Boost, type BoostOffer } from '../../store'
import {
  activityEnd,
  BOOST_HOURS,
  BOOST_ACTIVITY_ID,
  findBoost,
  helpBoost,
  startBoost,
  requireBoostOffer,
  ownBoost,
  statusOf,
  unpaidOrderOf,
} from '../boosts'
import { couponDefinition } from '../coupons'

const md5 = (text: string) => createHash('md5').update(text).digest('hex')

const RULES = [
  '在助力好物里选一件喜欢的商品，发起助力。',
  `${BOOST_HOURS}小时内邀请到足够的好友助力，就能以助力价购买一件。`,
  '部分商品需要新用户助力：还没有在澜禾汇下过单的好友，都算新用户。',
  '每位好友对同一次助力只能助力一次；首次助力的好友会收到一张答谢券。',
  '助力成功后请尽快支付，商品数量有限，售完即止。',
  '助力价不与优惠券、红包同享。',
]

function goodsOf({ goodsId, price, needed, newcomers }: BoostOffer): BoostGoods {
  const { name, image } = store.goods.get(goodsId)!
  return {
    id: goodsId,
    name,
    image,
    need_help_num: needed,
    new_user_num: newcomers,
    help_price: yuan(price),
    price: yuan(mainSku(store.goods.get(goodsId)!).price),
  }
}

const times = ({ from }: Boost) => ({
  create_time: timeToDate(from),
  timeout: BOOST_HOURS,
  end_time: timeToDate(activityEnd(from), true),
})

/** Masked mobile numbers of the users who started the latest boosts. Fixed ones follow if there are fewer than five. */
function latestSponsors() {
  const sponsors = new Set(store.boosts.toReversed().map(({ userId }) => userId))
  const own = [...sponsors].slice(0, 5).flatMap((id) => findUser(id)?.mobile ?? [])
  return [...own, '13800000912', '15900007316', '18600002048']
    .slice(0, 5)
    .map((mobile) => ({ mobile: maskNumber(mobile) }))
}

export const boost: Handlers = {
  'helpingactivities.activity': () => ({
    name: '助力好物',
    rule_txt: `<ol>${RULES.map((rule) => `<li><p>${rule}</p></li>`).join('')}</ol>`,
  }),

  'helpingactivities.goods_index'(fields) {
    const offers = [...store.boostOffers.values()].filter(
      ({ goodsId }) => store.goods.get(goodsId)!.onSale && goodsId !== Number(fields.goods_id),
    )
    return pageOf(offers, fields).map(goodsOf)
  },

  'helpingactivities.launch': (fields, call) => ({
    id: startBoost(call.requireUser(), fields.goods_id, call.now).id,
  }),

  'helpingactivities.check_goods'({ goods_id }) {
    requireBoostOffer(goods_id)
  },

  'helpingactivities.check_order'({ goods_id }, call) {
    const { id } = call.requireUser()
    const own = store.boosts.filter((one) => one.userId === id && one.goodsId === Number(goods_id))
    const order = own.map(unpaidOrderOf).find(Boolean)
    return order ? { order_id: order.id } : {}
  },

  'helpingactivities.detail'(fields, { user, now }) {
    const found = findBoost(fields.id)
    const { name, id: goods_id, ...goods } = goodsOf(found)
    const newCustomers = found.helpers.filter(({ isNew }) => isNew).length
    return {
      ...goods,
      ...times(found),
      status: statusOf(found, now),
      is_cancel: found.isCancelled ? 1 : 0,
      is_help: found.helpers.some(({ userId }) => userId === user?.id),
      user_id: user?.id ?? 0,
      sponsors_user_id: found.userId,
      activity_id: BOOST_ACTIVITY_ID,
      goods_id,
      goods_name: name,
      new_user: newCustomers,
      old_user: found.helpers.length - newCustomers,
      helpers: found.helpers.map(({ avatar, isNew }) => ({ avatar, is_new: isNew })),
      help_sponsors: latestSponsors(),
      client_type: 1,
    }
  },

  'helpingactivities.help'({ sponsors_id, ts, captcha }, call) {
    const user = call.requireUser()
    if (captcha !== helpCode(call.token, Number(ts), md5)) refuse('请在澜禾汇中为好友助力')
    const coupon = helpBoost(findBoost(sponsors_id), user, call.now)
    return coupon ? { coupon: couponDefinition(coupon) } : {}
  },

  'helpingactivities.index'(fields, call) {
    const { id } = call.requireUser()
    const status = Number(fields.status) || 0
    const own = store.boosts.filter(
      (one) => one.userId === id && (!status || statusOf(one, call.now) === status),
    )
    return pageOf(own.toReversed(), fields).map((one) => {
      const { price: _, ...goods } = goodsOf(one)
      return {
        ...goods,
        ...times(one),
        id: one.id,
        status: statusOf(one, call.now),
        is_cancel: one.isCancelled ? 1 : 0,
        merchant: { merchant_name: store.merchants.get(store.goods.get(one.goodsId)!.merchantId)!.name },
        helpers: one.helpers.length,
      }
    })
  },

  'helpingactivities.cancel'({ sponsors_id }, call) {
    const own = ownBoost(call.requireUser(), sponsors_id)
    if (!isOpenBoost(statusOf(own, call.now))) refuse('该助力已结束')
    if (unpaidOrderOf(own)) refuse('您有待支付的助力订单，请先取消订单')
    own.isCancelled = true
  },
}
