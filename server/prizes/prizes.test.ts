import { beforeEach, expect, test } from 'vitest'
import { eventsOf } from '../../src/domain/order/parcel'
import { Shopper } from '../buying/fixture'
import type { LiveDraw, LiveRoom } from '../live/records'
import { resetStore, store } from '../store'
import { giveLivePrize, givePrize, unclaimedPrizes } from './prizes'

let winner: Shopper
beforeEach(() => {
  resetStore()
  winner = new Shopper()
})

const list = async () => (await winner.request('user.winnings', { page: 1, limit: 15 })).data
const send = (id: number, address_id: number) =>
  winner.request('user.set_winning_address', { id, address_id })

test('won goods are sent to the address of the winner, who can enter it once and track the parcel', async () => {
  const { id } = givePrize(store.users[0]!, { goods: [...store.goods.values()][0]! }, winner.now)
  expect(await list()).toMatchObject([{ id, award_type: 1, address_id: 0, logi_no: '' }])

  await expect(send(id, 3), 'the address of somebody else').rejects.toThrow('请填写收货信息')
  await send(id, 1)
  await expect(send(id, 1), 'a reply was lost').resolves.toBeTruthy()
  await expect(send(id, 2)).rejects.toThrow('收货信息已提交')
  await expect(new Shopper(2).request('user.set_winning_address', { id, address_id: 3 })).rejects.toThrow(
    '奖品不存在',
  )

  winner.now += 3600
  const [prize] = await list()
  const { data } = await winner.request('order.logisticbyapi', { code: prize!.logi_code, no: prize!.logi_no })
  expect(eventsOf(data)).not.toEqual([])
})

test('a coupon can be won several times, and the user has it at once', async () => {
  const coupon = store.coupons.get(1)!
  const wallet = async () =>
    (await winner.request('v2coupon.usercoupon', {})).data.filter((row) => row.coupon_id === 1).length
  const before = await wallet()
  for (let time = 0; time < 2; time++) givePrize(store.users[0]!, { coupon }, winner.now)
  expect(await wallet()).toBe(before + 2)
  const [first] = await list()
  expect(first).toMatchObject({ award_type: 2, award_info: { discount_num: coupon.discount_num } })
  await expect(send(first!.id, 1)).rejects.toThrow('该奖品无需填写地址')
})

test('a card key from a live room does not change when its winner enters an address', async () => {
  const key = '卡号：1\n密码：2'
  giveLivePrize(1, {} as LiveDraw, {} as LiveRoom)
  const [prize] = store.livePrizes
  Object.assign(prize!, { award: key, award_type: 2, state: 1 })
  expect(unclaimedPrizes(store.users[0]!)).toBe(0)
  await winner.request('user.live_draw_operate', { id: prize!.id, address_id: 1 })
  winner.now += 3600
  const { data } = await winner.request('user.live_draw_exchange', { page: 1, limit: 15 })
  expect(data).toMatchObject([{ award: key, award_type: 2, state: 1 }])
})
