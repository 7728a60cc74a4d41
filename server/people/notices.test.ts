import { expect, test } from 'vitest'
import { NoticeGroup } from '../../src/contract/codes'
import { orderOf, Shopper } from '../buying/fixture'

test('a notice counts as unread until the user opens its list', async () => {
  const user = new Shopper()
  const count = async () => (await user.request('user.red_point', {})).data!.count
  const readNotices = () => user.request('user.readmessage', { cate: NoticeGroup.system, id: 0 })
  await readNotices()
  const before = await count()
  user.now++
  // The user is reminded of the payment.
  await user.order(orderOf(100301))
  expect(await count()).toBe(before + 1)
  await readNotices()
  expect(await count()).toBe(before)
})
