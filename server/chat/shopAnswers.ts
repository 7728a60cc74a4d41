import { Delivery } from '../../src/contract/delivery'
import { daysText } from '../../src/domain/goods/openingHours'
import { toShortYuan } from '../../src/domain/money'
import { canShipFar, PASTRY, REMOTE_SURCHARGE } from '../buying/freight'
import { TRANSIT_TIME } from '../buying/logistics'
import { unitsLeft } from '../buying/supplies'
import { REMOTE_NAMES } from '../buying/regions'
import { goodsOf } from '../buying/terms'
import { HOTLINE } from '../hotline'
import { isGroupBuy, mainSku, unitPrice } from '../prices'
import { shortName } from '../shop/goodsRecords'
import { goodsOnSale } from '../shop/goodsSearch'
import { store, type Goods, type Merchant, type Presale } from '../store'
import { dateOf, DAY, minuteOf } from '../time'
import type { AnswerContext } from './context'

/** Answers about a shop and its goods. They name the rules of the checkout, and leave the calculation to it. */

const FOR_POINTS = '用积分兑换的，价格和运费以确认订单页为准。'
const COUPONS = '优惠券在商品页和领券中心领，没过期又能用的，确认订单时会自动选上，实付金额也在那里看。'

const amount = (cents: number) => `${toShortYuan(cents)} 元`

/** Contains the time of day, because a late payment costs the deposit. */
export const balancePeriod = ({ balanceFrom, balanceUntil }: Pick<Presale, 'balanceFrom' | 'balanceUntil'>) =>
  `${minuteOf(balanceFrom)}至${minuteOf(balanceUntil)}`

function describePresale(presale: Presale) {
  const { deposit, depositCounts, shipsBy } = presale
  // An earlier order of the same item has earlier dates.
  const balance = `尾款${balancePeriod(presale)}支付（已付定金的以订单为准）`
  const payments = `定金 ${amount(deposit)}抵 ${amount(depositCounts || deposit)}，${balance}，`
  return `这是预售，${deposit ? payments : ''}最迟${dateOf(shipsBy)}寄出`
}

export function describePrice({ goods, isForPoints, now, priceOf }: AnswerContext) {
  if (isForPoints) return FOR_POINTS
  if (!goods) return `价格在商品页上。${COUPONS}`
  const { presale, groupBuy, form, skus } = goods
  const price = priceOf(goods, now)
  const alone = unitPrice(goods, mainSku(goods, now), now)
  const offer =
    (presale && describePresale(presale)) ||
    (form === 3 && '这是礼品卡') ||
    (isGroupBuy(goods, now) &&
      price !== alone.price &&
      `这是 ${groupBuy!.ladder[0]!.number} 人拼团价，拼不成自动退款`) ||
    (alone.kind === 'seckill' && price === alone.price && '这是抢购价')
  const others = skus.length > 1 ? '，其他规格看商品页' : ''
  return `${shortName(goods)}现在 ${amount(price)}${others}。${offer ? `${offer}，不能用优惠券。` : COUPONS}`
}

function farLimit(goods: Goods) {
  const sent = goods.subscription?.contents.map(([skuId]) => goodsOf(skuId).goods) ?? [goods]
  return sent.every(canShipFar) ? '' : `不能寄到${REMOTE_NAMES}。`
}

const isSent = ({ shipMethod }: Goods) => shipMethod === Delivery.parcel || shipMethod === Delivery.either

/** Explains how the buyer gets what is not sent: cards, tickets and classes. */
export function describeUse({ goods }: AnswerContext) {
  if (!goods || isSent(goods)) return
  const { shipMethod, subscription, facts } = goods
  if (shipMethod === Delivery.store)
    return `付款后凭订单里的核销码到店使用，没有运费。${facts.工期 ? `${facts.工期}。` : ''}`
  const card = '付款后在订单里看卡号和密码，到“我的-兑换码”里'
  return subscription ? `${card}激活，以后每月包邮寄一次。${farLimit(goods)}` : `${card}兑换成红包。`
}

export function explainFreight(context: AnswerContext) {
  const { merchant, goods, isForPoints } = context
  if (isForPoints) return FOR_POINTS
  const { id, freight, freeFrom } = merchant
  const rule = `本店满 ${amount(freeFrom)}包邮，抢购和拼团的也包邮；其他的运费 ${amount(freight)}`
  const limit = goods && farLimit(goods)
  const hasPastry = !goods && goodsOnSale().some((one) => one.merchantId === id && !canShipFar(one))
  const far = `${REMOTE_NAMES} ${amount(freight + REMOTE_SURCHARGE)}${hasPastry ? `（${PASTRY}不能寄）` : ''}。`
  return describeUse(context) ?? `${rule}${limit ? `。${limit}` : `，${far}`}`
}

/** When the shop sends these goods, with the time that it needs to make them. */
export function describeDispatch({ shipping }: Merchant, goods: Goods[]) {
  const times = new Set(goods.flatMap(({ facts }) => facts.工期 ?? []))
  return [shipping, ...[...times].map((time) => `工期：${time}`)].join('，')
}

export const describeTransit = ({ shipFrom }: Merchant) =>
  `从${shipFrom}寄出，快递由店里安排，路上约 ${Math.round(TRANSIT_TIME / DAY)} 天。`

export function describeShipping(context: AnswerContext) {
  const { merchant, goods, now } = context
  const team = goods && isGroupBuy(goods, now) ? '，拼团的成团后才寄' : ''
  const time = goods?.presale
    ? describePresale(goods.presale)
    : `${describeDispatch(merchant, goods ? [goods] : [])}${team}`
  return describeUse(context) ?? `${time}。${describeTransit(merchant)}${goods ? farLimit(goods) : ''}`
}

export function describeStock({ goods }: AnswerContext) {
  if (!goods) return
  const { id, skus, presale, onSale } = goods
  const soldOut = skus.filter(({ stock }) => !stock).map(({ specs }) => specs.join(' '))
  const isSoldOut = presale ? !unitsLeft({ from: 'presale', id, units: 1 }) : soldOut.length === skus.length
  if (!onSale || isSoldOut) return `${shortName(goods)}${onSale ? '暂时没有货了' : '已经下架了'}。`
  const missing = soldOut.length ? `，只有${soldOut.join('、')}暂时缺货` : ''
  return `${shortName(goods)}${isSent(goods) && !presale ? '有现货，' : ''}可以直接下单${missing}。`
}

/** Facts, choices and two labels of an item, by their names. */
function factsOf({ name, facts, specNames, skus, labelIds }: Goods) {
  const labels = labelIds.map((id) => store.labels.get(id)!.name)
  const choices = specNames.map((spec, at) => {
    const values = [...new Set(skus.map(({ specs }) => specs[at]))].join('、')
    return [spec, facts[spec] ? `${facts[spec]}，可选${values}` : values]
  })
  const isBoxed = labels.includes('礼盒装') || name.includes('礼盒装')
  return Object.entries<string>({
    ...facts,
    ...(isBoxed && { 包装: ['礼盒装', facts.包装].filter(Boolean).join('，') }),
    ...(labels.includes('可定制') && { 定制: '可以，内容下单时填在“买家留言”里' }),
    ...Object.fromEntries(choices),
  })
}

const listFacts = (goods: Goods, facts: [string, string][]) =>
  `${shortName(goods)}的${facts.map((fact) => fact.join('：')).join('；')}。`

/** Each has the usual words for related facts, in questions and in names. */
const matters = [
  /^[长宽高]$|尺寸|尺码|直径|口径|长度|高度|容量|净含量|多大|多高|多长|大小|装多少/,
  /重量|净重|净含量|多重/,
  /材质|材料|面料|成分|配料|工艺|什么做/,
  /颜色|釉色|花色|款式|口味|香型|几种/,
  /洗|养护|冲泡|食用|存放|贮存|保质期|掉色|怎么泡|怎么吃|保存/,
  /时长|用时|适龄|适合|人数|多少人|几岁|小朋友|上多久|几个小时/,
  /包装|礼盒/,
  /定制|刻|题字/,
  /保修|质保/,
]

/** Answers with the facts that the question is about, if there are any. */
export function describeFacts({ goods }: AnswerContext, question: string) {
  if (!goods) return
  const asked = matters.filter((words) => words.test(question))
  const facts = factsOf(goods).filter(
    ([name]) => (name.length > 1 && question.includes(name)) || asked.some((words) => words.test(name)),
  )
  return facts.length ? listFacts(goods, facts) : undefined
}

/** The store that the user has chosen for the order, those of the item, or else all of the shop. */
function storesOf({ merchant, goods, ordered }: AnswerContext) {
  const chosen = ordered?.part.goods?.store
  const ids = chosen ? [chosen.id] : (goods?.storeIds ?? [])
  return [...store.stores.values()].filter(({ id, merchantId }) =>
    ids.length ? ids.includes(id) : merchantId === merchant.id,
  )
}

export function describeStores(context: AnswerContext) {
  const { merchant, goods } = context
  const facts = goods?.facts ?? {}
  const stores = storesOf(context).map(({ name, address, mobile, hours }) => {
    const times = hours.map(({ weeks, startTime, endTime }) => `${daysText(weeks)} ${startTime}–${endTime}`)
    // "全天" is the app's word for every day of the week. In a sentence, it would mean day and night.
    return `${name}：${address}，${times.join('，').replace('全天', '每天')}，电话 ${mobile}`
  })
  return stores.length
    ? [facts.预约 ?? merchant.booking, facts.开放 ?? facts.时间, ...stores].filter(Boolean).join('\n')
    : '我们只在网上卖，没有门店。'
}

/** Names whom to call: the stores where the item is collected or used, otherwise customer service. */
export function describeContact(context: AnswerContext) {
  const stores = context.goods?.storeIds.length ? storesOf(context) : []
  return `请拨打${stores.map(({ name, mobile }) => `${name} ${mobile}`).join(' 或 ') || `客服热线 ${HOTLINE}`}。`
}

/** Tells what is known about the item, and whom to call about anything else. */
export function admitNoAnswer(context: AnswerContext) {
  const { goods } = context
  const contact = describeContact(context)
  return goods
    ? `${listFacts(goods, factsOf(goods))}别的我查不到，${contact}`
    : `抱歉，这一点我查不到，${contact}想问某件商品，请在商品页点“客服”，再点“发送商品”。`
}
