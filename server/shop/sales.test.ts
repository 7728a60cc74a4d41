import { beforeEach, expect, test } from 'vitest'
import { Shopper } from '../buying/fixture'
import { runningSeckill } from '../prices'
import { resetStore, store } from '../store'

beforeEach(resetStore)

const DAY = 86400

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
