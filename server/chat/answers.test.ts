import { expect, test } from 'vitest'
import { OrderStatus } from '../../src/contract/codes'
import { applyDueChanges } from '../buying/dueChanges'
import { orderOf, Shopper } from '../buying/fixture'
import { setStatus } from '../buying/setStatus'
import { store, type ChatMessage } from '../store'
import { answerTo } from './answers'

const DAY = 86400

test('the agent names the shipping date of a presale order until it is shipped', async () => {
  const shopper = new Shopper()
  const { now } = shopper
  const order_sn = await shopper.order(orderOf(101201))
  setStatus(order_sn, OrderStatus.toShip, now)
  const order = store.orders.at(-1)!
  const merchant = store.merchants.get(order.parts[0]!.merchantId)!
  const line = { from: 'consumer', userId: 1 } as ChatMessage
  const lines: ChatMessage[] = [
    { ...line, kind: 'order', msg: JSON.stringify({ order_sn }) },
    { ...line, kind: 'text', msg: '什么时候发货' },
  ]
  const answerAfter = (days: number, shop = merchant) => {
    applyDueChanges(now + days * DAY)
    return answerTo(shop, lines, now + days * DAY).msg
  }
  const otherShop = [...store.merchants.values()].find((one) => one !== merchant)
  expect(answerAfter(0, otherShop)).toContain('付款后当天打包')
  const shipsBy = new Date(order.presale!.shipsBy * 1000)
  expect(answerAfter(7)).toContain(`${shipsBy.getMonth() + 1}月${shipsBy.getDate()}日前寄出`)
  expect(answerAfter(30)).toContain('您的包裹')
})
