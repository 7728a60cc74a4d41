import { beforeEach, expect, test, vi } from 'vitest'
import { orderOf, Shopper } from '../buying/fixture'
import { helpBoost } from '../buying/boosts'
import { isNewcomer } from '../buying/buyer'
import { completePayment } from '../buying/payments'
import { givePrize } from '../prizes/prizes'
import { resetStore, store } from '../store'

beforeEach(() => {
  resetStore()
  vi.spyOn(console, 'info').mockReturnValue()
})

const mobile = '13700000007'

async function codeFor(guest: Shopper, number = mobile) {
  await guest.request('user.sms', { mobile: number, code: 'login' })
  return store.smsCodes.get(number)!.code
}

const userOf = (token: string) => new Shopper(store.sessions.get(token)?.userId)

test('a new mobile number gets an account with coupons and a red packet, only once', async () => {
  const guest = new Shopper(null)
  // The coupons must also be valid long after the first start.
  guest.now += 60 * 86400
  const first = await guest.request('user.smslogin', { mobile, code: await codeFor(guest) })
  expect(first.is_register).toBe(1)
  const user = userOf(first.data)
  user.now = guest.now
  expect((await user.request('user.info', {})).data).toMatchObject({
    mobile,
    coupon_num: 3,
    red_packet_amt: '8.80',
  })
  expect((await user.request('user.getusership', {})).data).toEqual([])

  const again = await guest.request('user.smslogin', { mobile, code: await codeFor(guest) })
  expect(again.is_register).toBe(0)
  expect(userOf(again.data).userId).toBe(user.userId)
})

test('a code can be used once, within five minutes', async () => {
  const guest = new Shopper(null)
  const code = await codeFor(guest)
  await guest.request('user.smslogin', { mobile, code })
  await expect(guest.request('user.smslogin', { mobile, code })).rejects.toThrow('验证码错误')
  const late = await codeFor(guest)
  guest.now += 301
  await expect(guest.request('user.smslogin', { mobile, code: late })).rejects.toThrow('已过期')
})

test('limits the codes that one phone can request for different numbers', async () => {
  const guest = new Shopper(null)
  const send = (number: number) => guest.request('user.sms', { mobile: `138${1e7 + number}`, code: 'login' })
  for (let number = 0; number < 50; number++) await send(number)
  await expect(send(50)).rejects.toThrow('太频繁')
  guest.now += 900
  await send(50)
})

test('a code or a password can be tried five times, also at the same time', async () => {
  const guest = new Shopper(null)
  const code = await codeFor(guest)
  await expect(guest.request('user.sms', { mobile, code: 'login' })).rejects.toThrow('稍后再试')
  const guesses = (ask: () => Promise<unknown>) => Promise.allSettled(Array.from({ length: 5 }, ask))
  await guesses(() => guest.request('user.smslogin', { mobile, code: '000000' }))
  await expect(guest.request('user.smslogin', { mobile, code })).rejects.toThrow('验证码错误')
  const owner = new Shopper(null)
  owner.sender = 'another phone'
  expect((await owner.request('user.smslogin', { mobile, code })).data).toContain('_')
  guest.now += 60
  await guest.request('user.smslogin', { mobile, code: await codeFor(guest) })

  const known = { mobile: '13800000001', password: 'Celadon-1' }
  await new Shopper().request('user.editpwd', { newpwd: known.password, repwd: known.password })
  await guesses(() => guest.request('user.login', { ...known, password: 'Celadon-2' }))
  await expect(guest.request('user.login', known)).rejects.toThrow('次数过多')
  expect((await owner.request('user.login', known)).data).toContain('_')
  guest.now += 15 * 60
  expect((await guest.request('user.login', known)).data).toContain('_')

  await guesses(() => guest.request('user.login', { ...known, password: 'Celadon-2' }))
  const renewed = { newpwd: 'Celadon-3', repwd: 'Celadon-3', code: await codeFor(guest, known.mobile) }
  await guest.request('user.forgetpwd', { mobile: known.mobile, ...renewed })
  expect((await guest.request('user.login', { ...known, password: 'Celadon-3' })).data).toContain('_')
})

test('a refused login does not show whether the number has an account, and one phone can try only some numbers', async () => {
  const guest = new Shopper(null)
  const guess = (number: string) => guest.request('user.login', { mobile: number, password: 'Celadon-1' })
  await new Shopper().request('user.editpwd', { newpwd: 'Celadon-2', repwd: 'Celadon-2' })
  const answers = (number: string) => Promise.allSettled(Array.from({ length: 6 }, () => guess(number)))
  const known = await answers('13800000001')
  // The second user has no password, and the third number has no account.
  for (const number of ['13800000002', mobile]) expect(await answers(number)).toEqual(known)
  for (let number = 18; number < 50; number++)
    await expect(guess(`139${1e7 + number}`)).rejects.toThrow('密码错误')
  await expect(guess('13900000000')).rejects.toThrow('太频繁')
})

test('sets, checks and replaces a password', async () => {
  const guest = new Shopper(null)
  const user = new Shopper()
  const known = '13800000001'
  await expect(guest.request('user.login', { mobile: known, password: '' })).rejects.toThrow('密码错误')
  await user.request('user.editpwd', { newpwd: 'Celadon-1', repwd: 'Celadon-1' })
  expect((await guest.request('user.login', { mobile: known, password: 'Celadon-1' })).data).toContain('_')
  await expect(
    user.request('user.editpwd', { pwd: 'wrong', newpwd: 'Celadon-2', repwd: 'Celadon-2' }),
  ).rejects.toThrow('原密码')
  await expect(
    user.request('user.editpwd', { pwd: 'Celadon-1', newpwd: 'celadon', repwd: 'celadon' }),
  ).rejects.toThrow('不符合要求')
  // A user may send the same request again if its reply was lost.
  for (let n = 0; n < 2; n++)
    await user.request('user.editpwd', { pwd: 'Celadon-1', newpwd: 'Celadon-2', repwd: 'Celadon-2' })
})

test('a new password ends the logins on other phones', async () => {
  const user = new Shopper()
  // The test user's own login has no token.
  for (const [token, userId] of Object.entries({ '': 1, other_phone: 1, somebody_else: 2 }))
    store.sessions.set(token, { userId, usedAt: user.now })
  await user.request('user.editpwd', { newpwd: 'Celadon-1', repwd: 'Celadon-1' })
  expect([...store.sessions.keys()]).toEqual(['', 'somebody_else'])
})

test('a WeChat login asks for a mobile number only the first time', async () => {
  const guest = new Shopper(null)
  const weixin = { type: 'weixin' as const, code: 'o1.token', user: { openId: 'o1', nickName: '山间' } }
  const first = (await guest.request('user.uniapplogin', weixin)).data as { user_wx_id: string }
  await guest.request('user.smslogin', { mobile, code: await codeFor(guest), ...first })
  const { token } = (await guest.request('user.uniapplogin', weixin)).data as { token: string }
  expect((await userOf(token).request('user.info', {})).data).toMatchObject({
    mobile,
    nickname: '山间',
    is_wx_bind: 1,
  })
  await expect(guest.request('user.uniapplogin', { ...weixin, code: '' })).rejects.toThrow('授权失败')
})

test('a WeChat login stays bound to its first account', async () => {
  const guest = new Shopper(null)
  const begin = async (openId: string) =>
    (await guest.request('user.uniapplogin', { type: 'weixin', code: `${openId}.token`, user: { openId } }))
      .data
  const first = (await begin('o1')) as { user_wx_id: string }
  const bind = async (number: string) => ({ mobile: number, code: await codeFor(guest, number), ...first })
  await guest.request('user.smslogin', await bind(mobile))
  await expect(guest.request('user.smslogin', await bind('13700000008'))).rejects.toThrow('已绑定')
  // Repeated request: the first reply was lost.
  await guest.request('user.smslogin', await bind(mobile))
  const { token } = (await begin('o1')) as { token: string }
  expect((await userOf(token).request('user.info', {})).data.mobile).toBe(mobile)
})

const DAY = 86400

test('a closed account can be restored for a while, and its number never counts as a new user again', async () => {
  const guest = new Shopper(null)
  const enter = async () =>
    userOf((await guest.request('user.smslogin', { mobile, code: await codeFor(guest) })).data)
  const first = await enter()
  await first.request('user.cancellation', {})
  expect([...store.sessions.values()].filter(({ userId }) => userId === first.userId)).toEqual([])
  guest.now += 14 * DAY
  const again = await enter()
  expect(again.userId).toBe(first.userId)
  again.now = guest.now
  await again.request('user.cancellation', {})

  guest.now += 15 * DAY
  await expect(enter()).rejects.toThrow('三个月内不可再次注册')
  guest.now += 90 * DAY
  const other = await enter()
  expect(other.userId).not.toBe(first.userId)
  expect((await other.request('user.info', {})).data).toMatchObject({ coupon_num: 0, red_packet_amt: '0.00' })
  expect(isNewcomer(store.users.find(({ id }) => id === other.userId)!)).toBe(false)
})

test('an account cannot be closed while a prize is on its way', async () => {
  const user = new Shopper(2)
  const prize = givePrize(
    store.users.find(({ id }) => id === 2)!,
    { goods: store.goods.get(1001)! },
    user.now,
  )
  expect((await user.request('user.info', {})).data.prize_num).toBe(1)
  await user.request('user.set_winning_address', { id: prize.id, address_id: 3 })
  await expect(user.request('user.cancellation', {})).rejects.toThrow('在路上')
  user.now += 3 * DAY
  await user.request('user.cancellation', {})
})

const boosted = () => [...store.boostOffers.keys()][0]!

test('a deleted account leaves no data behind except its orders', async () => {
  const guest = new Shopper(null)
  const weixin = { type: 'weixin' as const, code: 'o1.token', user: { openId: 'o1' } }
  const enter = async (number: string, fields = {}) =>
    userOf(
      (
        await guest.request('user.smslogin', {
          mobile: number,
          code: await codeFor(guest, number),
          ...fields,
        })
      ).data,
    )
  const gone = await enter(mobile, (await guest.request('user.uniapplogin', weixin)).data)
  const address = {
    area_id: 310104,
    user_name: '阿青',
    detail_info: '澜园路 1 号',
    tel_number: mobile,
    is_def: 1,
  }
  const uship_id = (await gone.request('user.saveusership', { id: 0, ...address })).data
  await gone.request('user.collection', { target_id: 1001, type: 1 })
  const { stock } = store.skus.get(100101)!
  const unpaid = await gone.order(orderOf(100101, {}, { uship_id }))
  const picture = { userId: gone.userId!, type: 'image/png', size: 1 }
  store.uploads.set('portrait', picture).set('evidence', picture)
  await gone.request('user.editinfo', { avatar: '/uploads/portrait' })
  store.comments[0]!.images.push('/uploads/evidence')
  const friend = new Shopper(2)
  const sponsors_id = (
    await friend.request('helpingactivities.launch', { activity_id: 1, goods_id: boosted() })
  ).data.id
  const boost = store.boosts.find(({ id }) => id === sponsors_id)!
  helpBoost(
    boost,
    store.users.find(({ id }) => id === gone.userId)!,
    gone.now,
  )
  await friend.request('user.collection', { target_id: gone.userId!, type: 4 })
  await gone.request('user.cancellation', {})
  guest.now = gone.now + 15 * DAY
  await guest.request('user.getsetting', {})
  expect(boost.helpers).toHaveLength(1)
  expect(store.favourites.filter(({ type, userId }) => type === 4 && userId === 2)).toEqual([])
  // Other users still see the picture in the comment.
  expect(store.uploads.delete('evidence')).toBe(true)
  expect(store.skus.get(100101)!.stock).toBe(stock)
  expect(store.orders.find(({ id }) => id === unpaid)).toMatchObject({ userId: gone.userId })
  // Nothing else contains the user's mobile number, id or avatar.
  const rest = JSON.stringify({ ...store, orders: [] }, (_key, value: unknown) =>
    value instanceof Map || value instanceof Set ? [...value] : value,
  )
  expect(rest).not.toMatch(new RegExp(`${mobile}|"userId":${gone.userId}|portrait`))

  const next = await enter('13700000008')
  expect(next.userId).not.toBe(gone.userId)
  expect((await guest.request('user.uniapplogin', weixin)).data).toHaveProperty('user_wx_id')
})

test('an account cannot be closed before a paid order is done', async () => {
  const user = new Shopper()
  const order = await user.order(orderOf(100101))
  completePayment((await user.pay(order)).id, user.now)
  await expect(user.request('user.cancellation', {})).rejects.toThrow('未完成的订单')
  expect((await user.request('user.getusership', {})).data).not.toEqual([])
})

test('others see neither the real name of a user nor the phone number in a nickname', async () => {
  const guest = new Shopper(null)
  const apple = { openId: 'a1', identityToken: 'a1.token', familyName: '王', giveName: '小明' }
  const { open_id, third_id } = (await guest.request('user.applelogin', apple)).data as Record<string, string>
  const binding = { open_id: open_id!, third_id: third_id!, mobile, code: await codeFor(guest) }
  const user = userOf((await guest.request('user.applebind', binding)).data)
  const nickname = async () => (await user.request('user.info', {})).data.nickname
  expect(await nickname()).toBe('禾友0007')
  await user.request('user.editinfo', { nickname: `阿青${mobile}` })
  expect(await nickname()).toBe('阿青137****0007')
})

test('a birthday must be a date in the past', async () => {
  const user = new Shopper()
  for (const birthday of ['someday', '2999-01-01'])
    await expect(user.request('user.editinfo', { birthday })).rejects.toThrow('出生日期')
  await user.request('user.editinfo', { birthday: '1990-02-03' })
  expect((await user.request('user.info', {})).data.birthday).toBe('1990-02-03')
})

test('an avatar must be an upload to this server, or the current one', async () => {
  const user = new Shopper()
  store.uploads.set('p1', { userId: 1, type: 'image/png', size: 1 })
  const before = (await user.request('user.info', {})).data.avatar
  for (const avatar of ['https://elsewhere.example/me.png', 'https://elsewhere.example/uploads/p2'])
    await expect(user.request('user.editinfo', { nickname: '换', avatar })).rejects.toThrow('重新上传')
  expect((await user.request('user.info', {})).data).toMatchObject({ nickname: '沈知微', avatar: before })
  await user.request('user.editinfo', { nickname: '知微', avatar: `http://shop.example${before}` })
  expect((await user.request('user.info', {})).data).toMatchObject({ nickname: '知微', avatar: before })
  await user.request('user.editinfo', { avatar: 'http://shop.example/uploads/p1' })
  expect((await user.request('user.info', {})).data.avatar).toBe('/uploads/p1')
})
