/*
 * Signs a user out while the reply with his record is delayed, and checks that it neither fills
 * the profile nor returns to storage.
 */
import { expect, test } from './phone'

test('who signs out stays signed out, though his record is still on its way', async ({ page, backend }) => {
  await backend.signIn()
  await page.goto('/#/pages/tab/tab')
  await page.evaluate(() => localStorage.setItem('app.token', JSON.stringify('journey_login')))
  const mine = page.locator('.my')
  /** The bar takes no second tap within a moment. */
  const tab = async (name: string) => {
    await page.waitForTimeout(300)
    await page.getByRole('button', { name, exact: true }).click()
  }
  await tab('我的')
  await expect(mine.getByRole('button', { name: '沈知微' }).first()).toBeVisible()

  await tab('首页')
  await backend.post('/dev/faults', [{ method: 'user.info', kind: 'slow', ms: 1500, times: 1 }])
  const late = page.waitForResponse((reply) => reply.url().includes('user.info'))
  await tab('我的')
  // Falls within the 1.5 seconds of delay: the request left with a login, and its reply finds
  // none.
  await page.evaluate(() => ['token', 'userInfo'].forEach((key) => localStorage.removeItem(`app.${key}`)))
  await tab('首页')
  await tab('我的')
  await expect(mine.getByText('请登录').last()).toBeVisible()
  await (await late).finished()
  // The app handles the reply after it has arrived. Checked at once, the page could look right
  // before a late change.
  await page.waitForTimeout(200)
  await expect(mine.locator('li', { hasText: '粉丝' })).toHaveText('0粉丝')
  expect(await page.evaluate(() => localStorage.getItem('app.userInfo'))).toBeNull()
})
