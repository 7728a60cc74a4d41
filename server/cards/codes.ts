import { randomUUID } from 'node:crypto'
import type { Award as WireAward, ExchangeRecord } from '../../src/contract/exchange'
import type { BankRecord } from '../../src/contract/telvarin'
import { codedAmount } from '../../src/domain/coupon/amount'
import { splitAmount, toYuan } from '../../src/domain/money'
import { timeToDate } from '../../src/domain/time'
import { findAddress, postalAddress } from '../buying/addresses'
import { addHeldCoupon, couponDefinition, userCoupon } from '../buying/coupons'
import { canShipTo } from '../buying/freight'
import { readText } from '../buying/input'
import { courierName, prizeParcel } from '../buying/logistics'
import { changeRedPacket } from '../buying/redPackets'
import { areaName } from '../buying/regions'
import { goodsOf } from '../buying/terms'
import { refuse, type Call, type Handlers } from '../call'
import { latestFirst, pageOf } from '../paging'
import { refuseChange } from '../refuseChange'
import { store, type User } from '../store'
import { DAY } from '../time'
import { checkPassword } from './keys'
import type { Award, Keys, Redemption } from './records'

/** The code of a coupon or a red packet, sent again within this many seconds, counts as a repeated request. */
const REPEAT_SECONDS = 60
const HISTORY_SECONDS = 90 * DAY
const USED = '该卡已被使用'

interface FoundCard {
  keys: Keys
  award: Award
  isOfBank: boolean
}

/** A card from an order is worth what was paid for it in money and from the red packet. Coupons do not count. */
function boughtCard(code: string): FoundCard | undefined {
  for (const { goods, lines } of store.orders.flatMap(({ parts }) => parts)) {
    const at = goods?.cards.findIndex((card) => card.code === code) ?? -1
    if (at < 0) continue
    const worth = lines.flatMap(({ price, nums, shopOff, platformOff }) =>
      splitAmount(price * nums - shopOff - platformOff, Array<number>(nums).fill(price)),
    )
    return { keys: goods!.cards[at]!, award: { redPacket: worth[at]! }, isOfBank: false }
  }
}

function findCard(code: string): FoundCard | undefined {
  const known = store.giftCodes.get(code)
  return known ? { keys: known, award: known.award, isOfBank: !!known.isOfBank } : boughtCard(code)
}

function wonGoods(skuId: number, nums: number): Redemption['goods'] {
  const { sku, goods } = goodsOf(skuId)
  const { id, merchantId, name } = goods
  return { id, merchantId, name, image: sku.image, price: sku.price, spec: sku.specs.join(' '), nums }
}

/** Goods are redeemed when the user has entered an address. Until then, another user can still redeem the card. */
const isRedeemed = ({ goods, address }: Redemption) => !goods || !!address

const isListed = ({ at }: Redemption, now: number) => at > now - HISTORY_SECONDS

/**
 * A repeated request returns the same redemption: for goods until somebody has entered an address, otherwise for
 * `REPEAT_SECONDS`.
 */
export function redeem(
  fields: { code: unknown; pwd: unknown },
  user: User,
  now: number,
  isForBank = false,
): Redemption {
  const code = readText(fields.code)
  const found = findCard(code)
  const { keys, award, isOfBank } = checkPassword(
    isForBank && !found?.isOfBank ? undefined : found,
    fields,
    user,
    now,
  )
  const known = store.redemptions.find((one) => one.userId === user.id && one.code === code)
  if (known && (known.goods ? !keys.isUsed : now < known.at + REPEAT_SECONDS)) return known
  if (keys.isUsed)
    refuse(known && isRedeemed(known) && isListed(known, now) ? '您已兑换过该卡，请在兑换记录中查看' : USED)

  const redemption: Redemption = {
    id: ++store.lastId,
    userId: user.id,
    at: now,
    code,
    isOfBank,
    sign: randomUUID(),
    memo: '',
    address: null,
    ...('couponId' in award && {
      heldCouponId: addHeldCoupon(user.id, store.coupons.get(award.couponId)!, now).id,
    }),
    ...('skuId' in award && { goods: wonGoods(award.skuId, award.nums) }),
    ...('redPacket' in award && { redPacket: award.redPacket }),
  }
  keys.isUsed = isRedeemed(redemption)
  if (redemption.redPacket) changeRedPacket(user, redemption.redPacket, '礼品卡兑换', now)
  store.redemptions.push(redemption)
  return redemption
}

/** Orders the goods of a redeemed card. */
export function orderGoods(
  fields: { code: unknown; sign: unknown; address_id: unknown; remark?: unknown },
  user: User,
  now: number,
) {
  const won =
    store.redemptions.find(
      (one) => one.userId === user.id && one.goods && one.code === fields.code && one.sign === fields.sign,
    ) ?? refuse('兑换信息已失效，请重新输入卡号和密码')
  const address = findAddress(user, fields.address_id) ?? refuse('请添加地址')
  const postal = postalAddress(address)
  const memo = readText(fields.remark)
  if (won.address) return refuseChange({ ...won.address, memo: won.memo }, { ...postal, memo })
  const { keys } = findCard(won.code)!
  if (keys.isUsed) refuse(USED)
  if (!canShipTo(store.goods.get(won.goods!.id)!, address.areaId)) refuse('该地址无法配送，请更换后再试')
  keys.isUsed = true
  Object.assign(won, { address: { ...postal, at: now }, at: now, memo })
}

const couponOf = ({ heldCouponId }: Redemption) => {
  const held = store.heldCoupons.find(({ id }) => id === heldCouponId)!
  return { held, coupon: couponDefinition(store.coupons.get(held.couponId)!) }
}

function goodsRow({ merchantId, name, image, price, spec }: NonNullable<Redemption['goods']>) {
  return {
    name,
    image,
    price: toYuan(price),
    merchant_name: store.merchants.get(merchantId)!.name,
    product_info: { spes_desc: spec },
  }
}

function awardOf(redemption: Redemption): WireAward {
  const { goods, redPacket, sign } = redemption
  if (goods) return { award_type: 2, ...goodsRow(goods), sign, number: goods.nums }
  if (redPacket) return { award_type: 3, amt: toYuan(redPacket) }
  const { coupon_name: name, merchant_id } = couponOf(redemption).coupon
  return { award_type: 1, name, ...(merchant_id && { merchant_id }) }
}

function recordOf(redemption: Redemption, now: number): ExchangeRecord {
  const { at, code, goods, redPacket, address } = redemption
  const common = { exchange_time: timeToDate(at), code }
  if (redPacket) return { ...common, award_type: 3, exchange_info: { amt: toYuan(redPacket) } }
  if (!goods) {
    const { held, coupon } = couponOf(redemption)
    return { ...common, award_type: 1, award_info: { ...coupon, cid: held.id } }
  }
  const { id, name, mobile, areaId, address: door } = address!
  const parcel = prizeParcel(redemption, now)
  return {
    ...common,
    award_type: 2,
    award_info: { ...goodsRow(goods), id: goods.id, merchant_id: goods.merchantId },
    award_number: goods.nums,
    logistics: parcel
      ? { logi_code: parcel.company, logi_no: parcel.number, logi_name: courierName(parcel.company) }
      : null,
    address_info: { id, name, mobile, full_address: `${areaName(areaId).replaceAll('-', ' ')} ${door}` },
  }
}

function bankRecord(redemption: Redemption, now: number): BankRecord {
  const { held, coupon } = couponOf(redemption)
  const { start_time, expired_time, status_val, merchant } = userCoupon(held, now)
  return {
    exchange_time: timeToDate(redemption.at),
    remark: coupon.coupon_content,
    coupon_info: {
      id: coupon.id,
      merchant_id: coupon.merchant_id,
      name: coupon.coupon_name,
      merchant,
      stime: start_time.slice(0, 10),
      etime: expired_time.slice(0, 10),
      is_used: status_val!,
      result_params: [codedAmount(coupon)],
    },
  }
}

const redemptionsOf = (call: Call) => {
  const { id } = call.requireUser()
  return store.redemptions
    .filter((one) => one.userId === id && isRedeemed(one))
    .toReversed()
    .sort(latestFirst)
}

export const codes: Handlers = {
  'exchange.index': (fields, call) => awardOf(redeem(fields, call.requireUser(), call.now)),
  'exchange.confirm': (fields, call) => orderGoods(fields, call.requireUser(), call.now),

  'exchange.my_exchange': (fields, call) =>
    pageOf(
      redemptionsOf(call).filter((one) => isListed(one, call.now)),
      fields,
    ).map((one) => recordOf(one, call.now)),

  'physicalcard.exchange'(fields, call) {
    redeem(fields, call.requireUser(), call.now, true)
  },

  'telvarin.my_exchange': (fields, call) =>
    pageOf(
      redemptionsOf(call).filter(({ isOfBank }) => isOfBank),
      fields,
    ).map((one) => bankRecord(one, call.now)),
}
