import type { Page } from '@playwright/test'
import { expect, pageOf, test } from './phone'

/** Publishes a release: the app's files get new names, and the scripts of the last release are deleted. */
async function publishRelease(page: Page, name: string, previousName: string) {
  await page.route(`**/${previousName}/*.js`, (route) => route.fulfill({ status: 404 }))
  await page.route(`**/${name}/*`, (route) =>
    route.continue({ url: route.request().url().replace(`/${name}/`, '/assets/') }),
  )
  await page.route(
    ({ pathname }) => pathname === '/',
    async (route) => {
      const response = await route.fetch()
      const body = (await response.text()).replaceAll('/assets/', `/${name}/`)
      await route.fulfill({ response, body })
    },
  )
}

test('new releases during a purchase lose neither the open pages nor the input nor the payment', async ({
  page,
  backend,
}) => {
  await backend.signIn(page)
  await page.goto('/#/pages/shangpin/shangpin_details?id=1001')
  const goods = pageOf(page, 'pages/shangpin/shangpin_details')
  await goods.getByRole('button', { name: '立即购买' }).last().click()
  await publishRelease(page, 'second', 'assets')
  await goods.getByRole('button', { name: '确定' }).click()

  const checkout = pageOf(page, 'pages/order/edit_order')
  await checkout.getByLabel('买家留言').fill('请放在门口')
  await page.reload()
  await expect(checkout.getByLabel('买家留言')).toHaveValue('请放在门口')
  await page.waitForLoadState('networkidle')
  await publishRelease(page, 'third', 'second')
  await checkout.getByRole('button', { name: '提交订单' }).click()
  await page.getByRole('alertdialog', { name: '确认支付' }).getByRole('button', { name: '支付' }).click()
  await page.getByRole('dialog', { name: '微信支付' }).getByRole('button', { name: '确认支付' }).click()
  await expect(pageOf(page, 'pages/order/pay_result')).toContainText('支付成功')
})
