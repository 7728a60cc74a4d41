import { beforeEach, expect, test } from 'vitest'
import { OrderStatus } from '../../src/contract/codes'
import { resetStore, store } from '../store'
import { evaluationPoints } from './comments'
import { orderOf, Shopper } from './fixture'
import { setStatus } from './setStatus'

beforeEach(resetStore)

const GOODS = 1003
const evaluation = { goods_id: GOODS, describe: 5, content: '釉色很静', images: '', addon: '' }

async function buyAndReceive(sku = 100301) {
  const shopper = new Shopper()
  const order_id = await shopper.order(orderOf(sku))
  for (const status of [OrderStatus.toShip, OrderStatus.received]) setStatus(order_id, status, shopper.now)
  const evaluate = (...comments: (typeof evaluation)[]) =>
    shopper.request('user.orderevaluate', { order_id, merchant_id: 101, comments })
  const published = async () =>
    (await shopper.request('goods.getgoodscomment', { goods_id: GOODS, page: 1, limit: 9 })).data.list
  return { shopper, evaluate, published }
}

test.each([
  ['goods that were not ordered', [evaluation, { ...evaluation, goods_id: 1001 }]],
  ['the same goods twice', [evaluation, evaluation]],
  ['no goods', []],
])('refuses an evaluation of %s', async (_what, comments) => {
  const { evaluate } = await buyAndReceive()
  await expect(evaluate(...comments)).rejects.toThrow('商品信息有变化')
})

test('an evaluation shows only uploaded pictures, and hides most of the mobile number', async () => {
  const { evaluate, published } = await buyAndReceive()
  store.uploads.set('tea', { userId: 1, type: 'image/png', size: 1 })
  await evaluate({ ...evaluation, images: 'https://elsewhere.example/a.png,http://shop.example/uploads/tea' })
  const [first] = await published()
  expect(first).toMatchObject({ content: '釉色很静', user: { mobile: '138****0001' } })
  expect(JSON.stringify(first)).not.toContain('elsewhere')
  expect(JSON.stringify(first)).toContain('/uploads/tea')
  await expect(evaluate(evaluation)).rejects.toThrow('暂不可评价')
})

test('among their own evaluations, users see the picture of the colour that they have bought', async () => {
  const blue = 100302
  const { shopper, evaluate } = await buyAndReceive(blue)
  await evaluate(evaluation)
  const { list } = (await shopper.request('goods.getgoodscomment', { page: 1, limit: 1 })).data
  expect(list[0]!.goods!.image).toBe(store.skus.get(blue)!.image)
})

test('a repeated evaluation is published once', async () => {
  const { evaluate, published } = await buyAndReceive()
  const before = (await published()).length
  await evaluate(evaluation)
  await evaluate(evaluation)
  expect(await published()).toHaveLength(before + 1)
})

test.each([
  ['……！！！！！！！！！！！！！！！！！！', 1, 0],
  ['釉色很静，壶嘴断水很干净，冬天煮茶正好', 0, 10],
  ['釉色很静，壶嘴断水很干净', 1, 20],
  ['釉色很静', 5, 0],
])('the evaluation “%s” with %i pictures earns %i points', (content, pictures, points) => {
  expect(evaluationPoints({ content, images: Array<string>(pictures).fill('/uploads/a') })).toBe(points)
})
