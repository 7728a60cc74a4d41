import { beforeEach, expect, test } from 'vitest'
import { Shopper } from '../buying/fixture'
import { resetStore } from '../store'

beforeEach(resetStore)

const BATCH = 102

test('a batch of coupons is given once, also to a user who has some of its coupons', async () => {
  const shopper = new Shopper(2)
  const state = async () => {
    const { items } = (await shopper.request('sharepage.index', { id: '1' })).data
    return items!.find(({ id }) => id === BATCH)!.batch_user_has
  }
  await shopper.request('v2coupon.getcoupon', { coupon_id: 12 })
  expect(await state()).toBe(0)
  await shopper.request('sharepage.click', { ad_id: BATCH })
  await shopper.request('sharepage.click', { ad_id: BATCH })
  expect(await state()).toBe(1)
  const { data } = await shopper.request('sharepage.item', { page_id: '1', item_id: String(BATCH) })
  expect(data.items![0]!.coupons.map((one) => one.coupon_id).sort()).toEqual([12, 17, 21, 42])
})

test.each([101, 199, 0, 301])('block %i gives no coupons', async (ad_id) => {
  await expect(new Shopper().request('sharepage.click', { ad_id })).rejects.toThrow('活动不存在')
})
