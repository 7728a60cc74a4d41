import { beforeEach, expect, test } from 'vitest'
import { Shopper } from '../buying/fixture'
import { resetStore } from '../store'

beforeEach(resetStore)

const on = { op: 1, pass: '2468', re_pass: '2468' } as const
const isYoung = async (user: Shopper) => (await user.request('user.info', {})).data.adolescent_pass

test('youth mode ends with the password that started it', async () => {
  const user = new Shopper()
  await expect(user.request('user.adolescent_model', { ...on, re_pass: '2469' })).rejects.toThrow('不一致')
  await expect(user.request('user.adolescent_model', { ...on, pass: '246', re_pass: '246' })).rejects.toThrow(
    '四位',
  )
  await user.request('user.adolescent_model', on)
  expect(await isYoung(user)).toBe(1)
  const other = { op: 1, pass: '1111', re_pass: '1111' } as const
  await expect(user.request('user.adolescent_model', other)).rejects.toThrow('已开启')
  for (let n = 0; n < 5; n++)
    await expect(user.request('user.adolescent_model', { op: 0, pass: `000${n}` })).rejects.toThrow('错误')
  await expect(user.request('user.adolescent_model', { op: 0, pass: '2468' })).rejects.toThrow('15分钟')
  user.now += 15 * 60
  await user.request('user.adolescent_model', { op: 0, pass: '2468' })
  expect(await isYoung(user)).toBe(0)
})

test('the minutes of all phones count until the guardian or the next day resets them', async () => {
  const user = new Shopper()
  await user.request('user.adolescent_model', on)
  const watched = async (minute: number) =>
    (await user.request('user.screen_usage_time', { minute })).data.screen_usage_time
  expect([await watched(30), await watched(1), await watched(40)]).toEqual([30, 30, 40])
  await expect(user.request('user.set_screen_time', { pass: '1357' })).rejects.toThrow('错误')
  expect(await watched(0)).toBe(40)
  await user.request('user.set_screen_time', { pass: '2468' })
  expect([await watched(0), await watched(5)]).toEqual([0, 5])
  user.now += 86400
  expect(await watched(1)).toBe(1)
})
