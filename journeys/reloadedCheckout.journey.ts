import { expect, pageOf, test } from './phone'

test('a reload keeps what the user has chosen in the checkout, and reports a deleted address', async ({
  page,
  backend,
}) => {
  await backend.signIn(page)
  await page.goto('/#/pages/shangpin/shangpin_details?id=1101')
  const goods = pageOf(page, 'pages/shangpin/shangpin_details')
  await goods.getByRole('button', { name: '立即购买' }).last().click()
  await goods.getByRole('button', { name: '确定' }).click()
  const checkout = pageOf(page, 'pages/order/edit_order')
  await checkout.getByText('澜园路').click()
  await page.getByText('龙井路').click()
  await expect(checkout).toContainText('龙井路')
  const redPacket = checkout.getByLabel('使用红包')
  const alipay = checkout.getByRole('radio', { name: '支付宝' })
  await alipay.click()
  await redPacket.click()
  const submit = checkout.getByRole('button', { name: '提交订单' })
  await expect(submit).toBeEnabled()
  const state = () => redPacket.evaluate((mark) => mark.outerHTML)
  const before = await state()

  await page.reload()
  await expect(checkout).toContainText('龙井路')
  await expect(submit).toBeEnabled()
  await expect(alipay).toBeChecked()
  expect(await state()).toBe(before)

  await page.route(/method=user.getusership/, async (route) => {
    const response = await route.fetch()
    const reply = await response.json()
    const data = reply.data.filter(({ address }: { address: string }) => !address.includes('龙井路'))
    await route.fulfill({ response, json: { ...reply, data } })
  })
  await page.reload()
  await expect(page.getByRole('alertdialog')).toContainText('原收货地址已删除')
  await expect(checkout).toContainText('澜园路')
})

test('a reload does not use a coupon that the user has removed', async ({ page, backend }) => {
  await backend.signIn(page)
  await page.goto('/#/pages-boost/coupon/coupon_center')
  const coupon = pageOf(page, 'pages-boost/coupon/coupon_center').locator('.kx-coupon-cell', {
    hasText: /15\s*满150可用/,
  })
  await coupon.getByRole('button', { name: '领取' }).click()
  await expect(coupon.getByText('已领')).toBeVisible()
  await page.waitForTimeout(600)
  await coupon.getByRole('button', { name: '去使用' }).click()
  await pageOf(page, 'pages/shangpin/shangpin_coupon').getByText('歙砚小圆砚').first().click()
  const goods = pageOf(page, 'pages/shangpin/shangpin_details')
  await goods.getByRole('button', { name: '立即购买' }).last().click()
  await goods.getByRole('button', { name: '确定' }).click()
  const checkout = pageOf(page, 'pages/order/edit_order')
  const discount = checkout.getByRole('button', { name: /^店铺优惠 - ¥15/ })
  await discount.click()
  await page.getByLabel('推荐优惠').click()
  await page
    .getByRole('dialog')
    .getByRole('button', { name: /确定|确认|完成/ })
    .click()
  await expect(discount).toBeHidden()

  await page.reload()
  await expect(checkout.getByRole('button', { name: '提交订单' })).toBeEnabled()
  await expect(checkout.getByRole('button', { name: /^店铺优惠/ }).first()).toBeVisible()
  await expect(discount).toBeHidden()
})

test('a reload keeps the store in which the goods will be collected', async ({ page, backend }) => {
  await backend.signIn(page)
  await page.goto('/#/pages/shangpin/shangpin_details?id=1705')
  const goods = pageOf(page, 'pages/shangpin/shangpin_details')
  await goods.getByRole('button', { name: '立即购买' }).last().click()
  await goods.getByRole('button', { name: '确定' }).click()
  const checkout = pageOf(page, 'pages/order/edit_order')
  await checkout.getByRole('radio', { name: '线下核销码' }).click()
  await checkout.locator('.store').click()
  const store = pageOf(page, 'pages/shangpin/store_lists').getByRole('listitem').last()
  const name = await store.getByRole('heading').innerText()
  await store.getByRole('heading').click()
  await expect(checkout.locator('.store')).toContainText(name)
  await page.reload()
  await expect(checkout.locator('.store')).toContainText(name)
})
