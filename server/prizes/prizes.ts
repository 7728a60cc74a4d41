import type { LivePrize, Prize as WirePrize } from '../../src/contract/user'
import { timeToDate } from '../../src/domain/time'
import { addCopy, givenCoupon } from '../buying/coupons'
import { PACKED_WITHIN, prizeParcel, waybill } from '../buying/logistics'
import type { Coupon } from '../buying/records'
import type { LiveDraw, LiveRoom } from '../live/records'
import { mainSku, yuan } from '../prices'
import { store, type Goods, type Prize, type User } from '../store'

/** What can be won: goods, which are sent to the winner, or a coupon, which is in the wallet at once. */
export type Award = { goods: Goods } | { coupon: Coupon }

/** Hands a prize to a user. Whoever draws decides before that it is due, and how often. */
export function givePrize({ id: userId }: User, award: Award, now: number): Prize {
  const won =
    'coupon' in award
      ? { heldCouponId: addCopy(userId, award.coupon, now).id }
      : { goods: wonGoods(award.goods) }
  const prize: Prize = { id: ++store.lastId, userId, at: now, address: null, ...won }
  store.prizes.push(prize)
  return prize
}

/** How many won goods wait for the user, or for whoever drew them, to have them sent. */
export const unclaimedPrizes = ({ id }: User) =>
  store.prizes.filter(({ userId, goods, address }) => userId === id && goods && !address).length +
  store.livePrizes.filter(({ userId, award, address }) => userId === id && !award && !address).length

/** Hands over what was drawn in a live room: its winner tells an address, and then it is sent. */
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
}

/** Once it is known where it goes, it is sent like any other parcel. A card key is there at once. */
export function livePrizeRow(
  { userId: _, addressAt, ...prize }: (typeof store.livePrizes)[number],
  now: number,
): LivePrize {
  const isSent = !prize.award && Boolean(addressAt) && now >= addressAt! + PACKED_WITHIN
  return isSent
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
