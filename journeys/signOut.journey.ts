import { expect, tapTab, test } from './phone'

test('a late reply with the user record does not sign the user in again', async ({ page, backend }) => {
  await backend.signIn()
  await page.goto('/#/pages/tab/tab')
  await page.evaluate(() => localStorage.setItem('app.token', JSON.stringify('journey_login')))
  const mine = page.locator('.my')
  await tapTab(page, '我的')
  await expect(mine.getByRole('button', { name: '沈知微' }).first()).toBeVisible()

  await tapTab(page, '首页')
  const release = await backend.hold('user.info', 1)
  const late = page.waitForResponse((reply) => reply.url().includes('user.info'))
  await tapTab(page, '我的')
  await page.evaluate(() => ['token', 'userInfo'].forEach((key) => localStorage.removeItem(`app.${key}`)))
  await tapTab(page, '首页')
  await tapTab(page, '我的')
  await expect(mine.getByText('请登录').last()).toBeVisible()
  await release()
  await (await late).finished()
  await page.waitForTimeout(200)
  await expect(mine.getByRole('button', { name: '粉丝' })).toHaveText('0粉丝')
  expect(await page.evaluate(() => localStorage.getItem('app.userInfo'))).toBeNull()
})
