import type { Page } from '@playwright/test'
import { expect, pageOf, skipTapGuards, test } from './phone'

/** Aborts the first request for each text that `names` matches. Returns these texts. */
async function failOnce(page: Page, names: RegExp) {
  const failed = new Set<string>()
  await page.route(/\/assets\//, (route) => {
    const [name] = names.exec(route.request().url()) ?? []
    if (!name || failed.has(name)) return route.continue()
    failed.add(name)
    return route.abort()
  })
  return failed
}

test('pages, sheets and the payment open although their files and data failed once', async ({
  page,
  backend,
  errors,
}) => {
  await backend.signIn(page)
  await page.goto('/#/pages/shangpin/shangpin_songli')
  const card = page.locator('.goods-card').first()
  await expect(card).toBeVisible()
  const failed = await failOnce(page, /shangpin_details|sale-sheet|PaySheet/)
  await backend.post('/dev/faults', [{ method: 'goods.getdetial', kind: 'fail', times: 1 }])

  await card.tap()
  await expect(page.getByText('网络错误,请重试')).toBeVisible()
  expect(errors.splice(0)).toHaveLength(1)
  await skipTapGuards(page)
  await card.tap()
  const goods = pageOf(page, 'pages/shangpin/shangpin_details')
  await goods.getByRole('button', { name: '立即购买' }).tap()
  await goods.getByRole('button', { name: '确定' }).tap()
  await pageOf(page, 'pages/order/edit_order').getByRole('button', { name: '提交订单' }).tap()
  await page.getByRole('alertdialog', { name: '确认支付' }).getByRole('button', { name: '支付' }).tap()
  await page.getByRole('dialog', { name: '微信支付' }).getByRole('button', { name: '确认支付' }).tap()
  await expect(pageOf(page, 'pages/order/pay_result')).toContainText('支付成功')
  expect(failed.size).toBe(3)
})

test('the app has its layout although its style sheet failed once', async ({ page }) => {
  const failed = await failOnce(page, /index-.*css$/)
  await page.goto('/#/pages/shangpin/shangpin_songli')
  await expect(pageOf(page, 'pages/shangpin/shangpin_songli')).toHaveCSS('position', 'absolute')
  await expect(page.locator('.goods-card').first()).toBeVisible()
  expect(failed.size).toBe(1)
})
