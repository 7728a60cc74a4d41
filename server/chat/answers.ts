import { OrderStatus } from '../../src/contract/codes'
import type { QuickReply } from '../../src/contract/chat'
import { toShortYuan } from '../../src/domain/money'
import { timestampToDatetime } from '../../src/domain/time'
import { couponsOnOffer } from '../buying/coupons'
import { kindOf } from '../buying/kinds'
import { courierName } from '../buying/logistics'
import { findOpenClaim } from '../buying/orders'
import type { Order, OrderPart } from '../buying/records'
import { HOTLINE } from '../hotline'
import { atHome, sceneIn, stillLife } from '../pictures/addresses'
import { shownPrice } from '../prices'
import { shortName } from '../shop/goodsRecords'
import { store, type ChatMessage, type Goods, type Merchant } from '../store'
import { DAY } from '../time'

/** Facts for an answer: the shop, and the last goods or order in the conversation. */
interface AnswerContext {
  merchant: Merchant
  goods?: Goods
  order?: Order
  /** The part of `order` that this shop delivers. */
  part?: OrderPart
  now: number
  priceOf?: typeof shownPrice
}

type Answer = Pick<ChatMessage, 'kind' | 'msg'>

const DELIVERY_TIME = 3 * DAY
const dateOf = (at: number) => timestampToDatetime(at * 1000, 'm月d日 hh:mm').split(' ')[0]!
const nameOf = (goods: Goods) => `“${shortName(goods)}”`

const ON_THE_WAY: number[] = [OrderStatus.shipped, OrderStatus.partlyShipped]
const RECEIVED: number[] = [OrderStatus.received, OrderStatus.evaluated, OrderStatus.done]

function describeParcel({ merchant, part }: AnswerContext) {
  const parcel = part?.goods?.parcel
  if (!part) return ''
  if (parcel) {
    const sent = `您的包裹${dateOf(parcel.at)}交给了${courierName(parcel.company)}，单号 ${parcel.number}`
    if (ON_THE_WAY.includes(part.status)) return `${sent}，预计${dateOf(parcel.at + DELIVERY_TIME)}前后送到。`
    return RECEIVED.includes(part.status) ? `${sent}，已经签收。` : `${sent}。`
  }
  if (part.status === OrderStatus.unpaid) return '这笔订单还没有付款，付款后我们马上打包。'
  if (part.status === OrderStatus.toShip)
    return `订单正在打包，很快从${merchant.shipFrom}寄出，寄出后这里能查到物流。`
  if (part.status === OrderStatus.toCollect) return '这笔订单到店出示核销码就好，核销码在订单里。'
  return ''
}

function describeShipping(context: AnswerContext) {
  const { merchant, goods, order, now } = context
  // The dates of an item move each day, those of an order do not.
  const { shipsBy = 0 } = (order ?? goods)?.presale ?? {}
  // The user can also send an order of another shop.
  if (goods && shipsBy > now) return `${nameOf(goods)}是预售，${dateOf(shipsBy)}前寄出。`
  if (goods && goods.form !== 1) {
    const isPaid = order?.paidAt
    return isPaid
      ? describeParcel(context) || '已经在订单里了，点开订单就能看到。'
      : '这件不用寄，付款后在订单里就能看到券码或卡密。'
  }
  return describeParcel(context) || `付款后当天打包，从${merchant.shipFrom}寄出，一般三天左右送到。`
}

function describeFreight({ merchant }: AnswerContext) {
  const { freight: fee, freeFrom } = merchant
  return `满 ${toShortYuan(freeFrom)} 元包邮，不满的话运费 ${toShortYuan(fee)} 元，偏远地区另加 10 元。`
}

function describeOptions({ goods }: AnswerContext) {
  if (!goods) return '您看中的是哪一件？在商品页点“客服”，把它发给我，我给您说得细一点。'
  const kinds = goods.specNames.map((name, index) => {
    const values = [...new Set(goods.skus.map(({ specs }) => specs[index]))]
    return `${name}有${values.join('、')}`
  })
  return kinds.length ? `${nameOf(goods)}${kinds.join('；')}。` : `${nameOf(goods)}只有这一款。${goods.brief}`
}

function describeStock({ goods }: AnswerContext) {
  if (!goods) return describeOptions({} as AnswerContext)
  const left = goods.skus.filter((sku) => sku.stock > 0)
  if (!goods.onSale || !left.length)
    return `${nameOf(goods)}暂时没有货了，可以先收藏，补货后会出现在店铺新品里。`
  const soldOut = goods.skus.filter((sku) => !sku.stock).map(({ specs }) => specs.join(' '))
  return `${nameOf(goods)}有现货，可以直接下单${soldOut.length ? `，只有${soldOut.join('、')}暂时缺货` : ''}。`
}

function describePrice({ merchant, goods, now, priceOf = shownPrice }: AnswerContext) {
  const hasCoupons = couponsOnOffer(undefined, now).some((coupon) => coupon.merchant_id === merchant.id)
  const offer = `${hasCoupons ? '店铺页' : '领券中心'}可以领优惠券，下单时会自动为您选最划算的一张。`
  return goods ? `${nameOf(goods)}现在 ${toShortYuan(priceOf(goods, now))} 元起。${offer}` : offer
}

function takePicture({ goods }: AnswerContext): Answer {
  if (!goods) return { kind: 'text', msg: describeOptions({} as AnswerContext) }
  // The picture shows the item in a home, as if the agent had taken it.
  return { kind: 'image', msg: stillLife(`${atHome(sceneIn(goods.image), 0)}.600x600`) }
}

const NOT_SHIPPED: number[] = [OrderStatus.unpaid, OrderStatus.toShip]

/** Also true if the user has not sent an order. */
const canClaim = ({ order, part }: AnswerContext) =>
  !part || part.lines.some((line) => kindOf(order!).claimablePieces?.(part, line, order!))

/** Explains how to cancel an order or to make a claim. */
function explainReturn(context: AnswerContext) {
  const { part } = context
  const cancel = '您可以在订单里点“取消订单”'
  const claim = '点“申请售后”，我们马上处理。'
  if (!part) return `还没寄出的，${cancel}；已经寄出的，${claim}`
  if (NOT_SHIPPED.includes(part.status)) return `${cancel}。`
  if (canClaim(context)) return `您可以在订单里${claim}`
  return findOpenClaim(part)
    ? '您的售后申请正在处理，进度可以在“我的-售后/退货”里查看。'
    : '这笔订单已经不能申请售后了。'
}

function explainAddress(context: AnswerContext) {
  const { part } = context
  const isUnsent = !part || NOT_SHIPPED.includes(part.status)
  return `下单后地址改不了。${isUnsent ? '还没寄出的，可以在订单里点“取消订单”，再重新下单。' : explainReturn(context)}`
}

const lateParcel = (context: AnswerContext) =>
  `让您久等了。${describeParcel(context)}${explainReturn(context)}`

const topics: [RegExp, (context: AnswerContext) => string | Answer][] = [
  [/发票/, () => '可以的，下单时点“发票信息”填好抬头，发货后电子发票会发到您的邮箱。'],
  // Refunds, coupons and codes do not come by parcel.
  [/(退款|[券码]).*[没未]有?收?到|[没未]有?([收拿]到.*[券码]|(收到)?退[款钱])/, () => NO_ANSWER],
  [/(?<!有)[没未]有?([收送拿]到|到(货|件|包裹|手))|丢/, lateParcel],
  // 没到200元 and 时间还没到, for example, mean an amount and a time, not a parcel.
  [/(?<!有|时间还?)[没未]有?到[吗呢啊呀哦噢啦嘛]?(怎么(办|回事))?([^\p{L}\d]|$)/u, lateParcel],
  [/地址.*[改换错]|([改错]|换(?!货)).*地址/, explainAddress],
  [/取消|不想要.*了|不要了|[拍买选填]错/, explainReturn],
  [
    /退|换|坏|碎|破|漏|瑕疵/,
    (context) =>
      canClaim(context)
        ? '签收后如需退换，请在订单里点“申请售后”，附上照片，我们会尽快处理。'
        : explainReturn(context),
  ],
  [/运费|邮费|包邮/, describeFreight],
  [/发货|物流|快递|几天|多久|到哪|什么时候|能收到/, describeShipping],
  [/照片|图片|实物|实拍/, takePicture],
  [/有货|现货|库存|缺货|补货/, describeStock],
  [/尺寸|多大|颜色|规格|材质|容量|几种|(?<!尾)款/, describeOptions],
  [/多少钱|价[格钱位]/, (context) => (context.goods ? describePrice(context) : describeOptions(context))],
  [/券|优惠|便宜|折|价/, describePrice],
  [/你好|您好|在吗|在么|哈喽/, () => '在的，请讲。'],
  [/谢|好的|收到/, () => '不客气，祝您生活愉快。'],
]

/** Finds the last goods or order in the conversation: a question such as "when will it come" refers to that. */
function findContext(merchant: Merchant, lines: ChatMessage[], now: number): AnswerContext {
  const card = lines.findLast(
    ({ kind, from }) => from === 'consumer' && (kind === 'goods' || kind === 'order'),
  )
  if (!card) return { merchant, now }
  const { id, order_sn } = JSON.parse(card.msg) as { id?: unknown; order_sn?: unknown }
  const goods = card.kind === 'goods' ? store.goods.get(Number(id)) : undefined
  const order = store.orders.find(
    ({ userId, id, parts }) =>
      userId === card.userId && (id === order_sn || parts.some((one) => one.id === order_sn)),
  )
  const part = order?.parts.find((one) => one.merchantId === merchant.id)
  return { merchant, now, goods: goods ?? store.goods.get(part?.lines[0]?.goodsId ?? 0), order, part }
}

export const NO_ANSWER = `抱歉，这个问题我这边答不了，请拨打客服热线 ${HOTLINE}。`

/**
 * The agent's answer to the last of `lines`. `priceOf` gives the prices at the place where the user asks, such as a
 * live room.
 */
export function answerTo(
  merchant: Merchant,
  lines: ChatMessage[],
  now: number,
  priceOf = shownPrice,
): Answer {
  const { kind, msg } = lines.at(-1)!
  const context = { ...findContext(merchant, lines, now), priceOf }
  const textAnswer = (text: string): Answer => ({ kind: 'text', msg: text })
  if (kind === 'image') return textAnswer('图片收到了。您是想找相近的款式，还是商品有什么问题？')
  if (kind === 'audio') return textAnswer('抱歉，我这边暂时听不了语音，麻烦您打字告诉我。')
  if (kind === 'goods') return textAnswer(`${describeStock(context)}想了解尺寸、发货还是运费？`)
  if (kind === 'order') return textAnswer(`${describeParcel(context) || '订单我看到了。'}请问需要什么帮助？`)
  const answer = topics.find(([topic]) => topic.test(msg))?.[1](context) ?? NO_ANSWER
  return typeof answer === 'string' ? textAnswer(answer) : answer
}

/** Frequent questions, with answers that need no agent. */
export function quickReplies(merchant: Merchant, now: number): QuickReply[] {
  const context = { merchant, now }
  return [
    { keyword: '什么时候发货？', reply: describeShipping(context) },
    { keyword: '运费怎么算？', reply: describeFreight(context) },
    {
      keyword: '路上磕碰了，怎么换？',
      reply: '签收后 15 天内在订单里点“申请售后”，附上照片，我们补寄或退款。',
    },
  ]
}
