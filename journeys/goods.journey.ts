import type { Page } from '@playwright/test'
import { expect, pageOf, test } from './phone'

const goods = (id: number) => `/#/pages/shangpin/shangpin_details?id=${id}`
const toast = (page: Page, text: string) => expect(page.locator('.toast', { hasText: text })).toBeVisible()

test.beforeEach(({ backend, page }) => backend.signIn(page))

test('an item is put into the cart with the SKU and quantity from its sheet', async ({ page, backend }) => {
  const added = page.waitForRequest(/method=cart\.add/)
  await page.goto(goods(1001))
  const details = pageOf(page, 'pages/shangpin/shangpin_details')
  await details.getByRole('button', { name: '加入购物车' }).click()
  const sheet = details.getByRole('dialog')
  const picture = sheet.locator('img').first()
  const before = await picture.getAttribute('src')

  // The replies to the choices never come. The user does not have to wait for them.
  await backend.hold('goods.getproductinfo')
  await sheet.getByRole('button', { name: '月白' }).click()
  await expect(picture).not.toHaveAttribute('src', before!)
  await sheet.getByRole('button', { name: '400ml 一壶四杯' }).click()
  await expect(sheet).toContainText('¥458.00')
  await sheet.getByRole('button', { name: '增加' }).click()
  await sheet.getByRole('button', { name: '确定' }).dblclick()
  await toast(page, '加入成功')
  await expect(sheet).toBeHidden()
  expect((await added).postDataJSON()).toMatchObject({ product_id: 100104, nums: 2 })
})

test('the chosen SKU goes into the cart before its details have loaded', async ({ page, backend }) => {
  const held = ['goods.getallproducts', 'goods.getproductinfo'].map((method) => ({ method, kind: 'hold' }))
  await backend.post('/dev/faults', held)
  await page.goto(goods(1001))
  await page.getByRole('button', { name: '加入购物车' }).click()
  const sheet = page.getByRole('dialog')
  const added = page.waitForRequest(/method=cart\.add/)
  for (const name of ['月白', '400ml 一壶四杯', '确定']) await sheet.getByRole('button', { name }).click()
  await expect(sheet.getByRole('button', { name: '月白', pressed: true })).toBeVisible()
  await backend.post('/dev/faults', [])
  await toast(page, '加入成功')
  expect((await added).postDataJSON()).toMatchObject({ product_id: 100104, nums: 1 })
})

test('sold-out SKUs cannot be chosen', async ({ page }) => {
  await page.goto(goods(1001))
  await page.getByText('釉色:天青').click()
  const sheet = page.getByRole('dialog')
  await sheet.getByRole('button', { name: '茶末' }).click()
  await expect(sheet.getByRole('button', { name: '400ml 一壶四杯' })).toBeDisabled()
})

test('an item in a flash sale is bought at the sale price, up to the limit', async ({ page }) => {
  await page.goto(goods(1002))
  await page.getByRole('button', { name: '立即购买' }).click()
  const sheet = page.getByRole('dialog')
  await sheet.getByRole('textbox', { name: '数量' }).fill('9')
  await sheet.getByRole('textbox', { name: '数量' }).press('Enter')
  await toast(page, '已达购买上限')
  await sheet.getByRole('button', { name: '确定' }).click()
  await expect(pageOf(page, 'pages/order/edit_order')).toBeVisible()
  expect(page.url()).toContain('isBuy=1')
  const [row] = await page.evaluate(() => JSON.parse(localStorage['app.orderList']))
  expect(row).toMatchObject({ id: 1002, nums: 2, isBuy: true, product: { id: 100201, price: '39.90' } })
})

test('a swipe changes the picture in its last direction', async ({ page }) => {
  await page.clock.install()
  await page.goto(goods(1001))
  const gallery = page.locator('.gallery')
  await expect(gallery).toContainText('1/5')
  await page.clock.pauseAt(Date.now() + 60_000)
  const drag = async (...way: number[]) => {
    await page.mouse.move(300, 150)
    await page.mouse.down()
    for (const x of way) {
      await page.clock.runFor(30)
      await page.mouse.move(x, 150)
    }
    await page.mouse.up()
  }
  await drag(250, 200, 150, 100, 100, 130, 160)
  await expect(gallery).toContainText('1/5')
  await drag(280, 250)
  await expect(gallery).toContainText('2/5')
})

test('a missing item returns to the home page', async ({ page }) => {
  await page.goto(goods(99))
  await expect(page.getByText('商品不存在或已下架')).toBeVisible()
  await expect(pageOf(page, 'pages/tab/tab')).toBeVisible()
})

test('an item that could not be loaded can be loaded again', async ({ page, backend }) => {
  await page.clock.install()
  await backend.post('/dev/faults', [{ method: 'goods.getdetial', kind: 'fail' }])
  await page.goto(goods(1001))
  await expect(page.getByText('商品加载失败，请检查网络')).toBeVisible()
  await expect(page.locator('.toast')).toBeHidden()
  await page.clock.fastForward(10_000)
  await backend.post('/dev/faults', [])
  await page.getByRole('button', { name: '重新加载' }).click()
  await expect(page.getByRole('button', { name: '加入购物车' })).toBeVisible()
})
