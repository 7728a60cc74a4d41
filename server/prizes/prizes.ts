import type { LivePrize, Prize as WirePrize } from '../../src/contract/user'
import { timeToDate } from '../../src/domain/time'
import { addHeldCoupon, givenCoupon } from '../buying/coupons'
import { PACKING_TIME, prizeParcel, waybill } from '../buying/logistics'
import type { Coupon } from '../buying/records'
import type { LiveDraw, LiveRoom } from '../live/records'
import { notify } from '../people/notify'
import { mainSku, yuan } from '../prices'
import { store, type Goods, type Prize, type User } from '../store'

/** Goods, which are sent to the winner, or a coupon, which the winner has at once. */
export type Award = { goods: Goods } | { coupon: Coupon }

/** Each call gives another prize, so the caller has to check that the user has won it. */
export function givePrize({ id: userId }: User, award: Award, now: number): Prize {
  const won =
    'coupon' in award
      ? { heldCouponId: addHeldCoupon(userId, award.coupon, now).id }
      : { goods: wonGoods(award.goods) }
  const prize: Prize = { id: ++store.lastId, userId, at: now, address: null, ...won }
  store.prizes.push(prize)
  return prize
}

/** Number of won goods, from lotteries and live rooms, that still need a delivery address. */
export const unclaimedPrizes = ({ id }: User) =>
  store.prizes.filter(({ userId, goods, address }) => userId === id && goods && !address).length +
  store.livePrizes.filter(({ userId, award, address }) => userId === id && !award && !address).length

/** The prize is sent when the winner has entered an address. */
export function giveLivePrize(userId: number, draw: LiveDraw, { title, merchantId }: LiveRoom) {
  store.livePrizes.push({
    id: ++store.lastId,
    userId,
    title,
    draw_id: draw.id,
    publish_time: timeToDate(draw.drawnAt),
    name: store.merchants.get(merchantId ?? 0)?.name ?? '澜禾汇',
    state: 0,
    address: '',
    award: '',
    award_type: 1,
  })
  // The winner may have left the room before the draw.
  notify(userId, {
    code: 'draw_won',
    title: '中奖提醒',
    content: `您在“${title}”抽中了奖品，请填写收货地址`,
    at: draw.drawnAt,
    jump: '/pages/my/exchange_list?type=2',
  })
}

/** Goods are sent after the winner has entered an address. A card key is shown at once. */
export function livePrizeRow(
  { userId: _, addressAt, ...prize }: (typeof store.livePrizes)[number],
  now: number,
): LivePrize {
  const isShipped = !prize.award && Boolean(addressAt) && now >= addressAt! + PACKING_TIME
  return isShipped
    ? { ...prize, state: 1, award: waybill(`8${String(prize.id).padStart(11, '0')}`).number }
    : prize
}

function wonGoods(goods: Goods): Prize['goods'] {
  const { id, merchantId, name, image } = goods
  return { id, merchantId, name, image, price: mainSku(goods).price }
}

export function prizeRow(prize: Prize, now: number): WirePrize {
  const { id, at, goods, address } = prize
  const parcel = prizeParcel(prize, now)
  const row = {
    id,
    create_time: timeToDate(at),
    address_id: address?.id ?? 0,
    logi_code: parcel?.company ?? '',
    logi_no: parcel?.number ?? '',
  }
  if (goods) {
    const { merchantId, price, ...rest } = goods
    const merchant = { id: merchantId, name: store.merchants.get(merchantId)!.name }
    return { ...row, merchant, award_type: 1, award_info: { ...rest, price: yuan(price) } }
  }
  const held = store.heldCoupons.find((one) => one.id === prize.heldCouponId)!
  return { ...row, award_type: 2, award_info: givenCoupon(held, now) }
}
