import { expect, test } from './phone'

test('an open order and the login outlive the backend', async ({ page, backend }, { outputPath }) => {
  const data = outputPath('data')
  await backend.stop()
  await backend.start(data)
  await backend.signIn(page)
  await page.goto('/#/pages/shangpin/shangpin_details?id=1001')
  const pageOf = (route: string) => page.locator(`[data-route="${route}"]:not([inert])`)
  await pageOf('pages/shangpin/shangpin_details').getByRole('button', { name: '立即购买' }).last().click()
  await pageOf('pages/shangpin/shangpin_details').getByRole('button', { name: '确定' }).click()
  await pageOf('pages/order/edit_order').getByRole('button', { name: '提交订单' }).click()
  await page.getByRole('alertdialog', { name: '确认支付' }).getByRole('button', { name: '支付' }).click()
  await expect(page.getByRole('dialog', { name: '微信支付' })).toBeVisible()

  await backend.stop()
  await backend.start(data)
  await page.goto('/#/pages/order/my_order?status=1')
  await page.reload()
  await expect(pageOf('pages/order/my_order')).toContainText('听山青釉提梁壶')
  await backend.stop()
  await backend.start()
})
