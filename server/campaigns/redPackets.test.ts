import { beforeEach, expect, test } from 'vitest'
import { toCents } from '../../src/domain/money'
import { orderOf, Shopper } from '../buying/fixture'
import { changeRedPacket } from '../buying/redPackets'
import { resetStore, store } from '../store'

beforeEach(resetStore)

const HOUR = 3600
const DAY = 24 * HOUR

const sessions = async (shopper: Shopper, id = '1') => (await shopper.request('redpacket.acts', { id })).data
async function claim(shopper: Shopper, campaign?: string) {
  const [session] = await sessions(shopper, campaign)
  const fields = { sche_id: session!.id, red_pck_id: session!.red_packet_id }
  return (await shopper.request('redpacket.get', fields)).data
}

test('every user gets one red packet in each session, and its amount is added to the balance', async () => {
  const [shopper, friend] = [new Shopper(1), new Shopper(2)]
  const balance = store.users[0]!.redPacket
  const { amt } = await claim(shopper)
  expect(store.users[0]!.redPacket).toBe(balance + toCents(amt))
  await expect(claim(shopper)).rejects.toThrow('您已领取过了')
  expect((await sessions(shopper))[0]).toMatchObject({ is_get: 1, amt })
  expect((await sessions(friend))[0]).toMatchObject({ is_get: 0 })
  await claim(friend)

  const [now, next] = await sessions(shopper)
  shopper.now = next!.start_ts + 1
  expect((await sessions(shopper))[0]).toMatchObject({ id: next!.id, is_get: 0 })
  await claim(shopper)
  await expect(
    shopper.request('redpacket.get', { sche_id: now!.id, red_pck_id: now!.red_packet_id }),
  ).rejects.toThrow('当前活动已结束')
})

test.each([
  ['2', '活动尚未开始'],
  ['3', '当前活动已结束'],
])('campaign %s gives no red packet outside of its sessions', async (campaign, reason) => {
  await expect(claim(new Shopper(), campaign)).rejects.toThrow(reason)
})

test('red packets that expire first are spent first, and only their rest expires', async () => {
  const shopper = new Shopper(2)
  const user = store.users[1]!
  changeRedPacket(user, 1000, '常在', shopper.now)
  changeRedPacket(user, 300, '后到期', shopper.now, shopper.now + 5 * DAY)
  changeRedPacket(user, 700, '先到期', shopper.now, shopper.now + 2 * DAY)
  changeRedPacket(user, -600, '购物抵扣', shopper.now)
  expect((await shopper.request('redpacket.expired', {})).data.expired_amt).toBe(1)

  shopper.now += 2 * DAY
  await shopper.request('user.info', {})
  expect(user.redPacket).toBe(1300)
  shopper.now += 3 * DAY
  const { data } = await shopper.request('redpacket.index', { page: 1, limit: 2, type: 2 })
  expect(data.map(({ amt }) => amt)).toEqual(['-3.00', '-1.00'])
  expect(user.redPacket).toBe(1000)
})

test.each([
  ['expires at its old date', 2 * DAY, 2 * DAY],
  ['expires a day later if its old date has passed', HOUR / 4, DAY + HOUR],
])('the red packet of a cancelled order is refunded and %s', async (_what, lasts, until) => {
  const shopper = new Shopper(2)
  const user = store.users[1]!
  const start = shopper.now
  changeRedPacket(user, 700, '岁末红包', start, start + lasts)
  store.addresses.push({ ...store.addresses[0]!, id: 90, userId: 2 })
  await shopper.order(orderOf(100301, {}, { is_use_red_pck: true, uship_id: 90 }))
  expect(user.redPacket).toBe(0)
  const left = async (after: number) => {
    shopper.now = start + after
    await shopper.request('user.info', {})
    return user.redPacket
  }
  expect([await left(HOUR), await left(until - 1), await left(until)]).toEqual([700, 700, 0])
})
