import { beforeEach, expect, test } from 'vitest'
import { Shopper } from '../buying/fixture'
import { runningSeckill } from '../prices'
import { resetStore, store } from '../store'

beforeEach(resetStore)

const DAY = 86400

test('the list of a flash sale has the price with which the page of the item opens', async () => {
  const guest = new Shopper(null)
  const [today] = (await guest.request('group.gettimelist', {})).data
  const listed = async () => (await guest.request('group.getlist', {})).data[today!]!
  const item = (await listed()).map(({ id }) => store.goods.get(id)!).find(({ skus }) => skus.length > 1)!
  item.skus[0]!.kill!.stock = 0
  const row = (await listed()).find(({ id }) => id === item.id)!
  const { seckill } = (await guest.request('goods.getdetial', { id: item.id })).data.product!
  expect(row.kill_stock).toBeGreaterThan(0)
  expect(seckill).toMatchObject({ kill_price: row.kill_price, product_id: item.skus[1]!.id })
})

test('reminds a user once, when the flash sale of the item starts', async () => {
  const user = new Shopper()
  const told = () => store.notices.filter(({ code }) => code === 'sale_begins')
  const [, tomorrow] = (await user.request('group.gettimelist', {})).data
  const [wanted, other] = (await user.request('group.getlist', {})).data[tomorrow!]!
  for (const { id } of [wanted!, other!, other!])
    await user.request('group.notice', { goods_id: id, activity_date: tomorrow! })
  expect(told()).toEqual([])

  user.now += DAY
  const [today] = (await user.request('group.gettimelist', {})).data
  expect(today).toBe(tomorrow)
  expect(runningSeckill(store.goods.get(wanted!.id)!, user.now)).toBeTruthy()
  user.now += DAY
  await user.request('group.gettimelist', {})
  expect(told()).toMatchObject([{ userId: 1, jump: `/pages/shangpin/shangpin_details?id=${wanted!.id}` }])
})
