import { Delivery } from '../../src/contract/delivery'
import { daysText } from '../../src/domain/goods/openingHours'
import { timestampToDatetime } from '../../src/domain/time'
import { TRANSIT_TIME } from '../buying/logistics'
import { goodsOnSale } from '../shop/goodsSearch'
import type { Goods, Merchant, PickupStore } from '../store'
import { DAY } from '../time'
import { admitNoAnswer, hasGoods, listPhones, nameOf, storesOf, type AnswerContext } from './context'
import { farLimit, saleOf } from './costs'
import { factsOf } from './goodsFacts'

/** Answers about how an item gets to its buyer, and about the stores of a shop. */

export const dateOf = (at: number) => timestampToDatetime(at * 1000, 'm月d日 hh:mm').split(' ')[0]!

/** When the shop sends these goods, with the time that it needs to make them. */
export function describeDispatch({ shipping }: Merchant, goods: Goods[]) {
  const own = goods.flatMap((one) => factsOf(one, /工期|发货/).map((row) => `${nameOf(one)}的${row}。`))
  return [`${shipping}。`, ...own].join('')
}

export function describeShipping(context: AnswerContext) {
  const { merchant, goods } = context
  if (goods?.subscription) return '付款后在订单里查看卡号和密码，到“我的-兑换码”里激活，以后每月寄出一次。'
  if (goods?.shipMethod === Delivery.card)
    return '不用寄，付款后在订单里查看卡号和密码，到“我的-兑换码”里兑换成红包。'
  if (goods?.shipMethod === Delivery.store)
    return ['不用寄，付款后凭订单里的核销码到店使用', ...factsOf(goods, /工期/), ''].join('。')
  const way = `从${merchant.shipFrom}寄出，路上约 ${Math.round(TRANSIT_TIME / DAY)} 天${goods ? farLimit(goods) : ''}。`
  if (goods?.presale) return `${nameOf(goods)}是预售，最迟${dateOf(goods.presale.shipsBy)}寄出。${way}`
  const isForTeam = hasGoods(context) && saleOf(context) === 'team'
  return `${describeDispatch(merchant, goods ? [goods] : [])}${isForTeam ? '拼团的，成团后才寄。' : ''}${way}`
}

const NO_STORE = '我们只在网上卖，没有门店。'

const listStores = (context: AnswerContext, describe: (one: PickupStore) => string) =>
  storesOf(context)
    .map((one) => `${one.name}：${describe(one)}\n电话 ${one.mobile}`)
    .join('\n') || NO_STORE

export const describePlaces = (context: AnswerContext) => listStores(context, ({ address }) => address)

/** "全天" is the app's word for every day of the week. In a sentence, it would mean day and night. */
const hoursOf = ({ hours }: PickupStore) =>
  hours
    .map(({ weeks, startTime, endTime }) => `${daysText(weeks)} ${startTime}–${endTime}`)
    .join('；')
    .replace('全天', '每天')

export function describeHours(context: AnswerContext) {
  const { goods } = context
  return [...(goods ? factsOf(goods, /时间|开放/) : []), listStores(context, hoursOf)].join('\n')
}

export function describeBooking(context: AnswerContext) {
  const { merchant, goods } = context
  const stores = storesOf(context)
  if (!stores.length) return NO_STORE
  const rule = goods?.facts.预约 ?? merchant.booking
  return rule ? `${rule}，请拨打${listPhones(stores)}。` : admitNoAnswer(context)
}

export function describeCollection(context: AnswerContext) {
  const { merchant, goods } = context
  if (!goods) {
    const names = goodsOnSale()
      .filter((one) => one.merchantId === merchant.id && one.shipMethod === Delivery.either)
      .map(nameOf)
    return names.length ? `可以到店自提的有${names.join('、')}。` : '本店的商品不能到店自提。'
  }
  if (goods.shipMethod === Delivery.parcel) return `${nameOf(goods)}只能寄，不能到店自提。`
  if (goods.shipMethod === Delivery.card) return describeShipping(context)
  const choice = goods.shipMethod === Delivery.either ? '在商品页选“线下核销码”，' : ''
  return `可以，${choice}付款后凭订单里的核销码到店。\n${describePlaces(context)}`
}
