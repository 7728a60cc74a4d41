import { MarkType } from '../../src/contract/codes'
import type { Order, OrderPart } from '../buying/records'
import { latestMarks } from '../people/marked'
import type { shownPrice } from '../prices'
import { store, type ChatMessage, type Goods, type Merchant } from '../store'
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

type Subject = Pick<AnswerContext, 'goods' | 'isForPoints' | 'ordered'>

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

function readCard({ kind, msg, userId, merchantId }: ChatMessage): Subject {
  const { id, order_sn, price } = JSON.parse(msg) as Record<string, unknown>
  if (kind === 'goods')
    return { goods: store.goods.get(Number(id)), isForPoints: String(price).endsWith('积分') }
  const order = store.orders.find(
    ({ userId: buyerId, gift, id, parts }) =>
      [buyerId, gift?.receiverId].includes(userId) &&
      (id === order_sn || parts.some((one) => one.id === order_sn)),
  )
  const part = order?.parts.find((one) => one.merchantId === merchantId)
  return part ? { goods: store.goods.get(part.lines[0]!.goodsId), ordered: { order: order!, part } } : {}
}

/**
 * Finds the goods or the order that a question such as "when will it come" refers to: those of the last card, or the
 * item that the user has viewed since. Many users open the chat from an item, and write without sending its card.
 */
export function findSubject(lines: ChatMessage[]): Subject {
  const question = lines.at(-1)!
  const card = lines.findLast(
    ({ kind, from, at }) =>
      from === 'consumer' && (kind === 'goods' || kind === 'order') && at > question.at - CARD_TIME,
  )
  const subject = card ? readCard(card) : {}
  const viewed = findViewed(question)
  if (!viewed || viewed.at <= (card?.at ?? 0)) return subject
  const goods = store.goods.get(viewed.targetId)
  // Users also open the items of the order that they ask about.
  const isOrdered = subject.ordered?.part.lines.some(({ goodsId }) => goodsId === viewed.targetId)
  return isOrdered ? { ...subject, goods } : { goods }
}
