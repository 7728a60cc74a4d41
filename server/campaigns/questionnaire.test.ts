import { beforeEach, expect, test } from 'vitest'
import { orderOf, Shopper } from '../buying/fixture'
import { resetStore, store } from '../store'

beforeEach(resetStore)

const answers = { sex: 1, age: 2, appearance: 2, taste: 3, buy_back: 1, advice: '淡一点' }

test('buyers get one voucher for the questionnaire, which a repeated request shows again', async () => {
  const shopper = new Shopper()
  const checkPurchase = async () => (await shopper.request('questionnaire.minglan_has_buy', {})).data
  const { has_buy, goods_id } = await checkPurchase()
  expect(has_buy).toBe(0)
  await expect(shopper.request('questionnaire.minglan_add', answers)).rejects.toThrow('购买后')

  const id = await shopper.order(orderOf(store.goods.get(goods_id)!.skus[0]!.id))
  store.orders.find((order) => order.id === id)!.paidAt = shopper.now
  expect((await checkPurchase()).has_buy).toBe(1)

  const submitAnswers = async (fields = answers) =>
    (await shopper.request('questionnaire.minglan_add', fields)).is_jump
  const held = store.heldCoupons.length
  expect([await submitAnswers(), await submitAnswers()]).toEqual([false, false])
  expect(await submitAnswers({ ...answers, taste: 1 })).toBe(true)
  expect(store.heldCoupons).toHaveLength(held + 1)
  await expect(shopper.request('questionnaire.minglan_add', { ...answers, age: 9 })).rejects.toThrow('未完成')
})
