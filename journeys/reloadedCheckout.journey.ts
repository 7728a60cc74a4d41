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

test('a reload keeps the store, SKU and quantity that the user has chosen for an item', async ({ page }) => {
  await page.goto('/#/pages/shangpin/shangpin_details?id=1801')
  const goods = pageOf(page, 'pages/shangpin/shangpin_details')
  await goods.getByRole('button', { name: '可用门店' }).click()
  await page.getByText('望河街').click()
  const store = goods.getByRole('button', { name: /可用门店.*望河街/ })
  await expect(store).toBeVisible()
  const sheet = page.getByRole('dialog', { name: '选择规格' })
  const openSheet = () => goods.getByRole('button', { name: '立即购买' }).last().click()
  await openSheet()
  const sku = sheet.locator('.specs button').nth(1)
  await sku.click()
  await expect(sku).toHaveAttribute('aria-pressed', 'true')
  await sheet.getByRole('button', { name: '增加' }).click()
  await expect(sheet.getByLabel('数量')).toHaveValue('2')

  await page.reload()
  await expect(store).toBeVisible()
  await openSheet()
  await expect(sku).toHaveAttribute('aria-pressed', 'true')
  await expect(sheet.getByLabel('数量')).toHaveValue('2')
})

test('if the payment methods are missing after a reload, the page pays by the one that it names', async ({
  page,
  backend,
}) => {
  await backend.signIn(page)
  await page.goto('/#/pages/hotel/home?s_id=301')
  const home = pageOf(page, 'pages/hotel/home')
  await home.getByRole('button', { name: /^听雨大床房 1张/ }).click()
  await home.getByRole('button', { name: '订', exact: true }).first().click()
  const booking = pageOf(page, 'pages/hotel/edit_order')
  await booking.getByLabel('入住人').fill('沈知微')
  await booking.getByLabel('联系电话').fill('13800000001')
  await booking.getByRole('button', { name: '预计到店' }).click()
  await page.getByRole('radio').last().click()
  await booking.getByRole('radio', { name: '支付宝' }).click()

  await backend.post('/dev/faults', [{ method: 'payments.getlist', kind: 'refuse' }])
  await page.reload()
  await expect(booking).toContainText('暂用微信支付')
  await booking.getByRole('button', { name: '立即支付' }).click()
  await page.getByRole('alertdialog', { name: '确认支付' }).getByRole('button', { name: '支付' }).click()
  await expect(page.getByRole('dialog', { name: '微信支付' })).toBeVisible()
})
