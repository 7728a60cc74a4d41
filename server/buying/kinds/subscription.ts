import { OrderStatus } from '../../../src/contract/codes'
import { toYuan } from '../../../src/domain/money'
import { newSubscriptionCard } from '../../cards/keys'
import { refuse } from '../../call'
import { store } from '../../store'
import { changeStatus } from '../orders'
import type { OrderPart } from '../records'
import { goodsKind } from './goods'
import type { OrderKind } from './kind'
import { normalTerms } from './normal'

const { plan, preview } = goodsKind({
  terms: normalTerms,
  check(lines) {
    if (lines.some(({ goods }) => !goods.subscription)) refuse('订阅卡请单独下单')
  },
})

const cardsOf = ({ id, lines }: OrderPart) =>
  [...store.subscriptionCards.values()]
    .filter(({ orderId }) => orderId === id)
    .map(({ code: card, pwd, goodsId, isUsed }, n) => {
      const { name, price } = lines.find((line) => line.goodsId === goodsId)!
      return {
        card,
        pwd,
        card_name: name,
        card_id_txt: `${id.slice(-6)}${String(n + 1).padStart(2, '0')}`,
        price: toYuan(price),
        exchange_status: isUsed ? 2 : 1,
        exchange_status_txt: isUsed ? '已兑换' : '未兑换',
      }
    })

/** Cards for monthly deliveries to the user who activates them. They are available as soon as they are paid. */
export const subscription: OrderKind = {
  plan,
  preview,
  afterPayment(order, now) {
    for (const part of order.parts) {
      for (const { goodsId, nums } of part.lines) {
        store.goods.get(goodsId)!.sold += nums
        for (let n = 0; n < nums; n++) {
          const card = newSubscriptionCard(goodsId, part.id)
          store.subscriptionCards.set(card.code, card)
        }
      }
      changeStatus(part, OrderStatus.done, now)
    }
  },
  describeOrder: (_order, part) => ({ part: { vcard: cardsOf(part), is_virtual: 1 } }),
}

const { afterPayment, advance, describeOrder } = goodsKind({ terms: () => refuse('该商品不单独出售') })

/** Monthly deliveries of a subscription card. They cannot be ordered or cancelled separately. */
export const subscriptionDelivery: OrderKind = { afterPayment, advance, describeOrder }
