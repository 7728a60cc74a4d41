import { MarkType } from '../../src/contract/codes'
import { Delivery } from '../../src/contract/delivery'
import type { Order, OrderPart } from '../buying/records'
import { HOTLINE } from '../hotline'
import { latestMarks } from '../people/marked'
import type { shownPrice } from '../prices'
import { shortName } from '../shop/goodsRecords'
import { store, type ChatMessage, type Goods, type Merchant, type PickupStore } from '../store'
import { DAY, HOUR } from '../time'

/** Facts for an answer: the shop, and the goods or the order that the question refers to. */
export interface AnswerContext {
  merchant: Merchant
  /** The user who asks; 0 for none. */
  userId: number
  goods?: Goods
  /** Whether the user can get `goods` for points. */
  isForPoints?: boolean
  /** An order of the user, and the part of it that this shop delivers. */
  ordered?: { order: Order; part: OrderPart }
  now: number
  /** Prices at the place where the user asks, such as a live room. */
  priceOf: typeof shownPrice
}

export type GoodsContext = AnswerContext & { goods: Goods }

export const hasGoods = (context: AnswerContext): context is GoodsContext => !!context.goods

type Found = Pick<AnswerContext, 'goods' | 'isForPoints' | 'ordered'>

/** How long questions refer to a card, or to an item that the user has viewed, in seconds. */
const CARD_TIME = DAY
const VIEWING_TIME = HOUR

/** The item of the shop that the user had viewed last when writing this message. */
const findViewed = ({ userId, merchantId, at: writtenAt }: ChatMessage) =>
  latestMarks(
    store.footprint,
    ({ type, targetId, at, ...mark }) =>
      mark.userId === userId &&
      type === MarkType.goods &&
      at <= writtenAt &&
      at > writtenAt - VIEWING_TIME &&
      store.goods.get(targetId)?.merchantId === merchantId,
  )[0]

/**
 * Finds the goods or the order that a question such as "when will it come" refers to: those of the last card, or the
 * item that the user has viewed since. Many users open the chat from an item, and write without sending its card.
 */
export function findSubject(merchant: Merchant, lines: ChatMessage[]): Found {
  const question = lines.at(-1)!
  const card = lines.findLast(
    ({ kind, from, at }) =>
      from === 'consumer' && (kind === 'goods' || kind === 'order') && at > question.at - CARD_TIME,
  )
  const viewed = findViewed(question)
  if (viewed && viewed.at > (card?.at ?? 0)) return { goods: store.goods.get(viewed.targetId) }
  if (!card) return {}
  const { id, order_sn, price } = JSON.parse(card.msg) as Record<string, unknown>
  if (card.kind === 'goods')
    return { goods: store.goods.get(Number(id)), isForPoints: String(price).endsWith('积分') }
  const order = store.orders.find(
    ({ userId, gift, id, parts }) =>
      [userId, gift?.receiverId].includes(card.userId) &&
      (id === order_sn || parts.some((one) => one.id === order_sn)),
  )
  const part = order?.parts.find((one) => one.merchantId === merchant.id)
  return part ? { goods: store.goods.get(part.lines[0]!.goodsId), ordered: { order: order!, part } } : {}
}

export function nameOf(goods: Goods) {
  const name = shortName(goods)
  return /^[《“]/.test(name) ? name : `“${name}”`
}

/** The stores of the order or the item, or else all of the shop. */
export function storesOf({ merchant, goods, ordered }: AnswerContext): PickupStore[] {
  const chosen = ordered?.part.goods?.store
  const ids = chosen ? [chosen.id] : (goods?.storeIds ?? [])
  return [...store.stores.values()].filter(({ id, merchantId }) =>
    ids.length ? ids.includes(id) : merchantId === merchant.id,
  )
}

export const listPhones = (stores: PickupStore[]) =>
  stores.map(({ name, mobile }) => `${name} ${mobile}`).join(' 或 ')

export const NO_ANSWER = '抱歉，这一点我查不到'

/** Names whom to call: the stores where the item is collected or used, otherwise customer service. */
export function describeContact(context: AnswerContext) {
  const stores = context.goods?.storeIds.length ? storesOf(context) : []
  return `请拨打${listPhones(stores) || `客服热线 ${HOTLINE}`}。`
}

export const admitNoAnswer = (context: AnswerContext) => `${NO_ANSWER}，${describeContact(context)}`

/** Returns an answer about the item in the conversation. Without one, it asks for it. */
export const aboutGoods = (describe: (context: GoodsContext) => string) => (context: AnswerContext) =>
  hasGoods(context) ? describe(context) : '您看中的是哪一件？在商品页点“客服”，再点“发送商品”，我给您查。'

export const isSent = ({ shipMethod }: Goods) =>
  shipMethod === Delivery.parcel || shipMethod === Delivery.either
