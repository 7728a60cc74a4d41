import type { Page } from '@playwright/test'
import { expect, goBack, pageOf, skipTapGuards, test } from './phone'

const MOBILE = '13800000001'

const readStored = (page: Page, key: string) =>
  page.evaluate((name) => JSON.parse(localStorage.getItem(`app.${name}`) ?? 'null') as unknown, key)

async function openSettings(page: Page) {
  await page.goto('/#/pages/tab/tab')
  await pageOf(page, 'pages/tab/tab').getByRole('button', { name: '我的', exact: true }).click()
  await page.getByRole('button', { name: '设置' }).last().click()
  const settings = pageOf(page, 'topic/setting/setting')
  await expect(settings).toBeVisible()
  await skipTapGuards(page)
  return settings
}

test('changes the push setting and signs out only after the server has confirmed it', async ({
  page,
  backend,
}) => {
  await backend.signIn(page)
  const settings = await openSettings(page)
  const push = settings.getByRole('switch', { name: '消息推送' })
  await expect(push).toHaveAttribute('aria-checked', 'true')
  await page.context().setOffline(true)
  await push.click()
  await expect(page.getByText('网络错误,请重试')).toBeVisible()
  await expect(push).toHaveAttribute('aria-checked', 'true')
  await settings.getByRole('button', { name: '退出登录' }).click()
  await page.getByRole('alertdialog').getByRole('button', { name: '确定' }).click()
  await expect(page.getByText('网络错误,请重试')).toBeVisible()
  expect(await readStored(page, 'token')).toBeTruthy()

  await page.context().setOffline(false)
  await push.click()
  await expect(push).toHaveAttribute('aria-checked', 'false')
  await expect.poll(() => readStored(page, 'userInfo')).toMatchObject({ is_push: 0 })
  await settings.getByRole('button', { name: '退出登录' }).click()
  await page.getByRole('alertdialog').getByRole('button', { name: '确定' }).click()
  await expect(pageOf(page, 'pages/tab/tab').getByText('请登录').last()).toBeVisible()
  expect(await readStored(page, 'token')).toBeNull()
})

test('the profile keeps text typed while it loads, and saves all fields', async ({ page, backend }) => {
  await backend.signIn(page)
  const settings = await openSettings(page)
  const release = await backend.hold('user.info', 1)
  await settings.getByRole('button', { name: '个人资料' }).click()
  const profile = pageOf(page, 'topic/setting/gerenziliao')
  const name = profile.getByLabel('昵称')
  await name.fill('')
  await profile.getByRole('button', { name: '性别' }).click()
  await page.getByRole('dialog', { name: '性别' }).getByRole('button', { name: '未知' }).click()
  await release()
  await profile.getByRole('button', { name: '保存' }).click()
  await expect(page.getByText('请输入昵称')).toBeVisible()
  await name.fill('知微')
  await profile.getByRole('button', { name: '生日' }).click()
  await page.getByRole('option', { name: '22日' }).click()
  await page.getByRole('button', { name: '确定' }).click()
  await expect(profile.getByText('1994-09-22')).toBeVisible()
  await page.context().setOffline(true)
  await profile.getByRole('button', { name: '保存' }).click()
  await expect(page.getByText('网络错误,请重试')).toBeVisible()
  await expect(name).toHaveValue('知微')
  await page.context().setOffline(false)
  await profile.getByRole('button', { name: '保存' }).click()
  await expect(settings).toBeVisible()
  expect(await readStored(page, 'userInfo')).toMatchObject({
    nickname: '知微',
    sex: 3,
    birthday: '1994-09-22',
  })
})

test('a user with an over-long nickname from another service can change the rest of the profile', async ({
  page,
  backend,
}) => {
  await backend.signIn(page)
  const nickname = 'Alexander Montgomery'
  await backend.post('/api?method=user.editinfo&token=journey_login', { nickname })
  const settings = await openSettings(page)
  await settings.getByRole('button', { name: '个人资料' }).click()
  const profile = pageOf(page, 'topic/setting/gerenziliao')
  await expect(profile.getByLabel('昵称')).toHaveValue(nickname)
  await profile.getByRole('button', { name: '性别' }).click()
  await page.getByRole('dialog', { name: '性别' }).getByRole('button', { name: '未知' }).click()
  await profile.getByRole('button', { name: '保存' }).click()
  await expect(settings).toBeVisible()
  expect(await readStored(page, 'userInfo')).toMatchObject({ nickname, sex: 3 })
})

test('a password is set, changed with the old password, and replaced with a code', async ({
  page,
  backend,
}) => {
  await backend.signIn(page)
  await (await openSettings(page)).getByRole('button', { name: '账户与安全' }).click()
  const account = pageOf(page, 'topic/setting/account')
  const form = pageOf(page, 'topic/setting/edit_password')
  const type = async (where: typeof form, password: string) => {
    await where.getByLabel('新密码', { exact: true }).fill(password)
    await where.getByLabel('确认新密码').fill(password)
  }
  await account.getByRole('button', { name: '设置登录密码' }).click()
  await type(form, 'celadon1')
  await form.getByRole('button', { name: '保存' }).click()
  await expect(page.getByText('密码设置不符合要求，请重新输入')).toBeVisible()
  await type(form, 'Celadon1')
  await form.getByRole('button', { name: '保存' }).click()

  await skipTapGuards(page)
  await account.getByRole('button', { name: '重置登录密码' }).click()
  await form.getByLabel('原密码').fill('Celadon9')
  await type(form, 'Celadon2')
  await form.getByRole('button', { name: '保存' }).click()
  await expect(page.getByText('原密码错误')).toBeVisible()
  await skipTapGuards(page)
  await form.getByRole('button', { name: '忘记密码' }).click()

  const reset = pageOf(page, 'topic/setting/retrieve_pwd')
  await expect(reset.getByText('138****0001')).toBeVisible()
  await reset.getByRole('button', { name: '获取验证码' }).click()
  await expect(reset.getByText('重发（')).toBeVisible()
  await type(reset, 'Celadon2')
  await reset.getByLabel('验证码', { exact: true }).fill('000000')
  await reset.getByRole('button', { name: '确定' }).click()
  await expect(page.getByText('验证码错误或已过期')).toBeVisible()
  await reset.getByLabel('验证码', { exact: true }).fill(await backend.code(MOBILE))
  await reset.getByRole('button', { name: '确定' }).click()
  await expect(page.getByText('修改成功')).toBeVisible()
  await expect(account).toBeVisible()
})

test('identity verification succeeds after a failed face check', async ({ friend: page, backend }) => {
  await backend.post('/dev/settings', { facesFit: false })
  await page.goto('/#/topic/setting/account_legalize')
  const legalize = pageOf(page, 'topic/setting/account_legalize')
  await legalize.getByRole('button', { name: '立即申请' }).click()
  await page.getByRole('button', { name: '完成核验' }).click()
  await expect(legalize.getByText('实名认证失败，请重新提交')).toBeVisible()
  await expect(page.getByRole('dialog', { name: '人脸核验' })).toHaveCount(0)
  await backend.post('/dev/settings', { facesFit: true })
  await backend.post('/dev/faults', [{ method: 'user.get_face_result', kind: 'fail', times: 1 }])
  await legalize.getByRole('button', { name: '再次提交' }).click()
  await page.getByRole('button', { name: '完成核验' }).click()
  await expect(legalize.getByText('实名认证审核中，请耐心等待')).toBeVisible()
  await expect(legalize.getByText('您已完成实名认证，无需再次提交')).toBeVisible()
})

async function deleteAccount(page: Page) {
  await (await openSettings(page)).getByRole('button', { name: '账户与安全' }).click()
  await pageOf(page, 'topic/setting/account').getByRole('button', { name: '注销账号' }).click()
  await expect(page.getByRole('alertdialog')).toContainText('积分')
  await page.getByRole('alertdialog').getByRole('button', { name: '确定' }).click()
}

test('an account with an unfinished order cannot be deleted', async ({ page, backend }) => {
  await backend.signIn(page)
  await deleteAccount(page)
  await expect(page.getByText('您还有未完成的订单或售后，处理完再注销')).toBeVisible()
  expect(await readStored(page, 'token')).toBeTruthy()
})

test('deleting an account clears its data from the phone, also if the reply is lost', async ({
  friend: page,
  backend,
}) => {
  await backend.post('/dev/faults', [{ method: 'user.cancellation', kind: 'lose', times: 1 }])
  await deleteAccount(page)
  await expect(pageOf(page, 'pages/tab/tab')).toBeVisible()
  expect(await readStored(page, 'userInfo')).toBeNull()
  expect(await readStored(page, 'osInfo')).toBeTruthy()
})

test('the back button leaves the login page when a page requires a login', async ({ page }) => {
  await page.goto('/#/pages/tab/tab')
  await expect(pageOf(page, 'pages/tab/tab')).toBeVisible()
  await page.evaluate(() => (location.hash = '/topic/setting/gerenziliao'))
  await expect(pageOf(page, 'pages/login/login')).toBeVisible()
  await goBack(page)
  await expect(pageOf(page, 'pages/tab/tab')).toBeVisible()
})

test('a new user from an invitation is counted for the inviter', async ({ page, browser, backend }) => {
  await backend.signIn(page)
  await page.goto('/#/pages/my/my_promote')
  const promote = pageOf(page, 'pages/my/my_promote')
  const invited = promote.locator('div', { has: page.getByText('当月邀请') }).last()
  await expect(invited).toHaveText('0当月邀请')
  await promote.getByRole('button', { name: '打开我的推广码' }).click()
  const code = pageOf(page, 'pages/my/promote_code')
  const picture = code.getByAltText('我的推广码')
  const ownCode = (await picture.getAttribute('src'))!
  await goBack(page)
  await page.evaluate(() => (location.hash = '/pages/my/promote_code?channel_id=2&invitecode=HE3T7Q'))
  await expect(picture, 'the link of another user').toHaveAttribute('src', ownCode)
  const { channel_id, invitecode } = (await readStored(page, 'userInfo')) as Record<string, string>
  const site = new URL(backend.url)
  site.port = String(Number(site.port) + 1)
  site.search = `channel_id=${channel_id}&invitecode=${invitecode}`

  const phone = await (await browser.newContext()).newPage()
  // Like iPhones with iOS 16.
  await phone.addInitScript(() => void Reflect.deleteProperty(URLSearchParams.prototype, 'size'))
  await phone.goto(site.href)
  await phone.getByRole('link', { name: '打开澜禾汇' }).click()
  await phone.waitForURL(/invitecode/)
  await phone.evaluate(() => (location.hash = '/pages/login/login'))
  await phone.reload()
  const login = pageOf(phone, 'pages/login/login')
  await login.getByLabel('手机号码').pressSequentially('13700000007')
  await login.getByRole('button', { name: '获取验证码' }).click()
  await expect(login.getByText('重发（')).toBeVisible()
  await login.getByLabel('验证码', { exact: true }).fill(await backend.code('13700000007'))
  await login.getByRole('checkbox').click()
  await login.getByRole('button', { name: '登录', exact: true }).click()
  // The start pages take at least five seconds.
  await expect(pageOf(phone, 'pages/tab/tab')).toBeVisible({ timeout: 30_000 })
  await phone.context().close()

  await page.goto('/#/pages/my/my_promote')
  await page.reload()
  await expect(invited).toHaveText('1当月邀请')
})
