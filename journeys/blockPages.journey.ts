/*
 * Checks pages built of blocks: claiming coupons with a double tap, and a campaign that has ended.
 * The first test counts the requests that leave the browser, not just what the page shows.
 */
import { expect, pageOf, skipTapGuards, test } from './phone'

const PAGE = 'pages/activity/blocks/home'

test('a double tap claims a batch of coupons once, and the list shows them', async ({ page, backend }) => {
  await backend.signIn(page)
  await page.goto(`/#/${PAGE}?id=1`)
  const claims: string[] = []
  // Listens before the tap, so that a request of either tap is counted.
  page.on('request', (request) => request.url().includes('sharepage.click') && claims.push(request.url()))
  const batch = pageOf(page, PAGE).locator('.block-coupons').first()
  await batch.getByRole('button', { name: '立即领取' }).dblclick()
  await expect(page.getByText('领取成功')).toBeVisible()
  await expect(batch.getByRole('button', { name: '去使用' })).toBeVisible()
  expect(claims).toHaveLength(1)
  // After the claim, the button in this place opens the coupon list. The second tap must not have
  // triggered it.
  await expect(pageOf(page, PAGE)).toBeVisible()

  await skipTapGuards(page)
  await batch.getByRole('button', { name: '去使用' }).click()
  const list = pageOf(page, 'pages/activity/blocks/coupon_list')
  await expect(list.getByRole('button', { name: '去使用' })).toHaveCount(4)
})

test('a campaign that has ended says so and returns to the home page', async ({ page }) => {
  await page.goto(`/#/${PAGE}?id=3`)
  await page.getByRole('alertdialog', { name: '活动已结束' }).getByRole('button', { name: '确定' }).click()
  await expect(pageOf(page, 'pages/tab/tab')).toBeVisible()
})
