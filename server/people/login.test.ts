import { beforeEach, expect, test, vi } from 'vitest'
import { Shopper } from '../buying/fixture'
import { resetStore, store } from '../store'

beforeEach(() => {
  resetStore()
  vi.spyOn(console, 'info').mockReturnValue()
})

const mobile = '13700000007'

async function codeFor(guest: Shopper, number = mobile) {
  await guest.ask('user.sms', { mobile: number, code: 'login' })
  return store.smsCodes.get(number)!.code
}

const userOf = (token: string) => new Shopper(store.sessions.get(token))

test('a new number gets an account with coupons and a red packet, once', async () => {
  const guest = new Shopper(null)
  const first = await guest.ask('user.smslogin', { mobile, code: await codeFor(guest) })
  expect(first.is_register).toBe(1)
  const user = userOf(first.data)
  expect((await user.ask('user.info', {})).data).toMatchObject({
    mobile,
    coupon_num: 3,
    red_packet_amt: '8.80',
  })
  expect((await user.ask('user.getusership', {})).data).toEqual([])

  const again = await guest.ask('user.smslogin', { mobile, code: await codeFor(guest) })
  expect(again.is_register).toBe(0)
  expect(store.sessions.get(again.data)).toBe(user.userId)
})

test('a code is good once and for five minutes', async () => {
  const guest = new Shopper(null)
  const code = await codeFor(guest)
  await guest.ask('user.smslogin', { mobile, code })
  await expect(guest.ask('user.smslogin', { mobile, code })).rejects.toThrow('验证码错误')
  const late = await codeFor(guest)
  guest.now += 301
  await expect(guest.ask('user.smslogin', { mobile, code: late })).rejects.toThrow('已过期')
})

test('a password is set, asked for and replaced', async () => {
  const guest = new Shopper(null)
  const user = new Shopper()
  const known = '13800000001'
  await expect(guest.ask('user.login', { mobile: known, password: '' })).rejects.toThrow('密码错误')
  await user.ask('user.editpwd', { newpwd: 'Celadon-1', repwd: 'Celadon-1' })
  expect((await guest.ask('user.login', { mobile: known, password: 'Celadon-1' })).data).toContain('_')
  await expect(
    user.ask('user.editpwd', { pwd: 'wrong', newpwd: 'Celadon-2', repwd: 'Celadon-2' }),
  ).rejects.toThrow('原密码')
  await expect(
    user.ask('user.editpwd', { pwd: 'Celadon-1', newpwd: 'celadon', repwd: 'celadon' }),
  ).rejects.toThrow('不符合要求')
})

test('a WeChat identity asks for a number the first time only', async () => {
  const guest = new Shopper(null)
  const weixin = { type: 'weixin' as const, code: 'o1.token', user: { openId: 'o1', nickName: '山间' } }
  const first = (await guest.ask('user.uniapplogin', weixin)).data as { user_wx_id: number }
  await guest.ask('user.smslogin', { mobile, code: await codeFor(guest), ...first })
  const { token } = (await guest.ask('user.uniapplogin', weixin)).data as { token: string }
  expect((await userOf(token).ask('user.info', {})).data).toMatchObject({
    mobile,
    nickname: '山间',
    is_wx_bind: 1,
  })
  await expect(guest.ask('user.uniapplogin', { ...weixin, code: '' })).rejects.toThrow('授权失败')
})

test('a portrait is one of the shop’s own uploads, or the one that was there', async () => {
  const user = new Shopper()
  store.uploads.set('p1', { type: 'image/png', content: Buffer.alloc(1) })
  const before = (await user.ask('user.info', {})).data.avatar
  for (const avatar of ['https://elsewhere.example/me.png', 'https://elsewhere.example/uploads/p2'])
    await expect(user.ask('user.editinfo', { nickname: '换', avatar })).rejects.toThrow('重新上传')
  expect((await user.ask('user.info', {})).data).toMatchObject({ nickname: '沈知微', avatar: before })
  await user.ask('user.editinfo', { nickname: '知微', avatar: `http://shop.example${before}` })
  expect((await user.ask('user.info', {})).data).toMatchObject({ nickname: '知微', avatar: before })
  await user.ask('user.editinfo', { avatar: 'http://shop.example/uploads/p1' })
  expect((await user.ask('user.info', {})).data.avatar).toBe('/uploads/p1')
})
