/*
 * Takes guests through the ways to sign in: a code sent to a mobile number, a WeChat account, and
 * links that carry a login. The tests look at both ends of a login: `app.token` and `app.userInfo`
 * in the phone's storage, and the reply of `user.info`, which tells whether the server still
 * accepts a token. A code has to be requested before `backend.code` can supply it.
 */
import type { Locator, Page } from '@playwright/test'
import { expect, pageOf, signInByCode, test } from './phone'

const MOBILE = '13800000001'

/**
 * Takes a locator too, so that the fields can be sought within one page of the app. The countdown
 * shows that the request went through, and callers read the code after it. Typing key by key lets
 * the field group the digits as a user would see it.
 */
async function requestCode(page: Page | Locator, mobile: string) {
  await page.getByLabel('手机号码').pressSequentially(mobile)
  await page.getByRole('button', { name: '获取验证码' }).click()
  await expect(page.getByText('重发（59s）')).toBeVisible()
}

test('a guest signs in from the cart and sees its goods', async ({ page, backend }) => {
  await page.goto('/#/pages/tab/tab')
  await page.getByRole('button', { name: '购物车' }).click()
  await page.getByRole('button', { name: '立即登录' }).click()
  const login = page.getByRole('button', { name: '登录', exact: true })
  const code = page.getByLabel('验证码', { exact: true })

  await requestCode(page, MOBILE)
  await expect(page.getByLabel('手机号码')).toHaveValue('138 0000 0001')
  // A wrong code, entered on purpose. The first attempt stops at the missing consent, and the
  // second one gets as far as the code.
  await code.pressSequentially('000000')
  await login.click()
  await expect(page.getByText('请阅读用户协议')).toBeVisible()
  await page.getByRole('checkbox').click()
  await login.click()
  await expect(page.getByText('验证码错误或已过期')).toBeVisible()

  // `fill` replaces the wrong code, whereas typing would add to it.
  await code.fill(await backend.code(MOBILE))
  await login.click()
  await expect(pageOf(page, 'pages/tab/tab').locator('.cart-line').first()).toBeVisible()

  // The login page is the next entry in the browser's history. Opening it would sign the user out.
  await expect(page).toHaveURL(/pages\/tab\/tab/)
  await page.goForward()
  await expect(page).toHaveURL(/pages\/tab\/tab/)
  expect(await page.evaluate(() => localStorage.getItem('app.token'))).not.toBeNull()
})

test('a new WeChat user links a mobile number once, and needs none the next time', async ({
  page,
  backend,
}) => {
  const login = pageOf(page, 'pages/login/login')
  // Serves both visits. The consent is given again each time, and the visits differ in where they
  // lead: first to the linking of a number, later straight into the app.
  const enterByWeChat = async () => {
    await login.getByRole('checkbox').click()
    await login.getByRole('button', { name: '微信登录' }).click()
    await page.getByRole('button', { name: '用本机账号登录' }).click()
  }
  await page.goto('/#/pages/tab/tab')
  await page.getByRole('button', { name: '立即登录' }).click()
  await enterByWeChat()
  const binding = pageOf(page, 'pages/login/bind_phone')
  await expect(binding).toBeVisible()
  expect(await page.evaluate(() => localStorage.getItem('app.token'))).toBeNull()

  // A reload drops what the app holds in memory, so the page has to find the unfinished WeChat
  // login again by other means.
  await page.reload()
  await requestCode(binding, MOBILE)
  await binding.getByLabel('验证码', { exact: true }).fill(await backend.code(MOBILE))
  await binding.getByRole('checkbox').click()
  await binding.getByRole('button', { name: '绑定' }).click()
  await expect(pageOf(page, 'pages/tab/tab')).toBeVisible()
  await expect(page.getByRole('button', { name: '立即登录' })).toBeHidden()

  // Read before the login page opens, because that page removes it. The old token is needed to ask
  // the server about it.
  const before = await page.evaluate(() => JSON.parse(localStorage.getItem('app.token')!) as string)
  await page.evaluate(() => (location.hash = '/pages/login/login'))
  // The login page ends the previous login, also on the server.
  await expect
    .poll(async () => (await backend.post(`/api?method=user.info&token=${before}`)) as object)
    .toMatchObject({ status: false, data: 14007 })
  await enterByWeChat()
  await expect(pageOf(page, 'pages/tab/tab')).toBeVisible()
  expect(await page.evaluate(() => localStorage.getItem('app.userInfo'))).toContain(MOBILE)
})

// Pairs of an address that needs a login and a text from its data. The text must appear on the
// page the guest first asked for, without opening it again.
for (const [address, sight] of [
  ['pages/my/coupon_history', '已使用'],
  ['pages-live/integral/integral_log', '签到'],
  ['topic/setting/account_legalize', '您已完成实名认证'],
])
  test(`${address} loads its data after a guest has signed in`, async ({ page, backend }) => {
    await page.goto(`/#/${address}`)
    await signInByCode(page, backend, MOBILE)
    await expect(pageOf(page, address!).getByText(sight!).first()).toBeVisible()
  })

test('a guest who opens the older chat signs in first, and can then write', async ({ page, backend }) => {
  await page.goto('/#/pages/msg/news?merchant=101')
  await signInByCode(page, backend, MOBILE)
  const chat = pageOf(page, 'pages/msg/news')
  await chat.getByRole('textbox').fill('在吗')
  await chat.getByRole('button', { name: '发送' }).click()
  await expect(chat.getByText('在的，请讲')).toBeVisible()
  await expect(chat.getByText('发送失败')).toHaveCount(0)
})

test("a link with another person's WeChat login signs nobody in without consent", async ({
  page,
  backend,
}) => {
  const mobile = '13800000002'
  const answer = async (question: string, name: string) => {
    await expect(page.getByText(question)).toBeVisible()
    await page.getByRole('button', { name }).click()
    // Waits until the phone is at another origin than the backend's, so that the next `goto` does
    // not cut off the answer.
    await page.waitForURL((url) => url.origin !== backend.url)
  }
  const openLink = async () => {
    // The app sends this request while it loads, so the waiter comes before `goto`. The reply has
    // a `user_wx_id` if no number is linked yet, and a `token` if the account is known.
    const reply = page.waitForResponse(/user\.wechatlogin/)
    await page.goto('/#/pages/author_login?code=stranger.token')
    return ((await (await reply).json()) as { data: { user_wx_id?: string; token?: string } }).data
  }
  const { user_wx_id } = await openLink()
  await answer('您刚才选择了微信登录吗？', '不是')

  await backend.post('/api?method=user.sms', { mobile, code: 'login' })
  // Links the number to the WeChat identity from the first visit. From here on the same link leads
  // to an account, and the question changes accordingly.
  await backend.post('/api?method=user.smslogin', { mobile, code: await backend.code(mobile), user_wx_id })
  const { token } = await openLink()
  await answer('将登录 138****0002 的账号，是您本人吗？', '不是')
  // Refusing must also end the token that the server has already issued. Polling allows for the
  // time this takes.
  await expect
    .poll(() => backend.post(`/api?method=user.info&token=${token}`))
    .toMatchObject({ status: false, data: 14007 })

  await openLink()
  // Checked while the question is still open: the reply with the token has arrived, but nothing
  // may be stored before the consent.
  expect(await page.evaluate(() => localStorage.getItem('app.token'))).toBeNull()
  await answer('将登录 138****0002 的账号，是您本人吗？', '是本人')
  await page.goto('/#/pages/tab/tab')
  expect(await page.evaluate(() => localStorage.getItem('app.userInfo'))).toContain(mobile)
})

for (const address of ['bind_phone?id=7', 'bind_wxphone?id=7', 'applebind_phone?open_id=a&third_id=7'])
  test(`a forged link to ${address} does not ask for a mobile number`, async ({ page, friend }) => {
    await page.goto(`/#/pages/login/${address}`)
    await expect(pageOf(page, 'pages/login/login')).toBeVisible()
    // This phone is signed in, so the same link leads to the main page and has to leave the login
    // in place.
    await friend.goto(`/#/pages/login/${address}`)
    await expect(pageOf(friend, 'pages/tab/tab')).toBeVisible()
    expect(await friend.evaluate(() => localStorage.getItem('app.token'))).not.toBeNull()
  })
