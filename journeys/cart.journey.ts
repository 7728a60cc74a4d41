import type { Locator, Page } from '@playwright/test'
import { sum, toCents } from '../src/domain/money'
import { expect, isContractOnly, pageOf, test } from './phone'

const SCARF = '晚霞桑蚕丝渐染长巾 礼盒装'
const TEAPOT = /^听山青釉提梁壶/
const CUPS = /^四时杯/

const line = (page: Page, name: string | RegExp) =>
  page.locator('.cart-line').filter({ has: page.getByRole('checkbox', { name }) })
const quantity = (row: Locator) => row.getByLabel('数量')

async function openCart(page: Page) {
  await page.goto('/#/pages/tab/tab')
  await page.getByRole('button', { name: '购物车' }).click()
  await expect(line(page, SCARF)).toBeVisible()
}

async function cents(price: Locator) {
  return toCents((await price.innerText()).replaceAll(/[^\d.]/g, ''))
}

test.beforeEach(async ({ backend, page }) => {
  await backend.signIn(page)
})

test('a new quantity is saved; a refused one is undone with a message', async ({ page, backend }) => {
  await openCart(page)
  const scarf = line(page, SCARF)
  const kept = page.waitForResponse(
    (reply) => reply.url().includes('cart.setnums') && reply.request().postDataJSON().nums === 4,
  )
  for (let taps = 0; taps < 3; taps++) await scarf.getByRole('button', { name: '增加' }).click()
  await expect(quantity(scarf)).toHaveValue('4')
  await kept
  await page.reload()
  await openCart(page)
  await expect(quantity(scarf)).toHaveValue('4')

  await backend.post('/dev/faults', [{ method: 'cart.setnums', kind: 'refuse', times: 1 }])
  // The new quantity is shown before the server has received it.
  await page.route(/cart\.setnums/, async (route) => {
    await expect(quantity(scarf)).toHaveValue('3')
    await route.continue()
  })
  await scarf.getByRole('button', { name: '减少' }).click()
  await expect(page.getByText('系统繁忙，请稍后再试')).toBeVisible()
  await expect(quantity(scarf)).toHaveValue('4')
})

test('a cart of 300 lines renders only those near the screen, and updates the others when they are shown', async ({
  page,
}) => {
  let is_select = 1
  await page.route(/cart\.setselect/, (route) => {
    is_select = (route.request().postDataJSON() as { value: number }).value
    return route.continue()
  })
  await page.route(/cart\.getlistselectall/, async (route) => {
    const response = await route.fetch()
    const reply = (await response.json()) as { data: { list: { products: { name: string } }[] } }
    const scarf = reply.data.list.find(({ products }) => products.name === SCARF)
    reply.data.list = Array.from({ length: 300 }, (_, index) => ({ ...scarf!, id: index + 1, is_select }))
    await route.fulfill({ response, json: reply })
  })
  await page.goto('/#/pages/tab/gouwuche')
  const lines = page.locator('.cart-line')
  const first = lines.first().getByRole('checkbox')
  await expect(first).toBeChecked()
  expect(await lines.count()).toBeLessThan(30)

  await page.locator('.shop .collapsible').last().scrollIntoViewIfNeeded()
  await expect(lines.last()).toBeInViewport()
  await page.getByRole('checkbox', { name: '全选' }).click()
  await expect(lines.last().getByRole('checkbox')).not.toBeChecked()
  await lines.first().scrollIntoViewIfNeeded()
  await expect(first).not.toBeChecked()
})

test('three items of two shops have the same price in the cart, the checkout and the order list', async ({
  page,
}) => {
  await openCart(page)
  await page.getByRole('checkbox', { name: '全选' }).click()
  for (const name of [TEAPOT, CUPS, SCARF]) await line(page, name).getByRole('checkbox').click()
  await expect(page.getByText('全选（3）')).toBeVisible()
  const inCart = await cents(page.locator('.checkout-bar .price .read-out'))

  // Does not wait until the new quantity has been sent.
  await line(page, CUPS).getByRole('button', { name: '增加' }).click()
  await page.getByRole('button', { name: '结算' }).click()
  const order = page.locator('.goods-checkout')
  await expect(order.getByText('x2')).toBeVisible()
  const goods = 2 * 25600 + 36800 + 29800
  const ofShops = 3000 + 2500
  const ofPlatform = 2500
  expect(inCart).toBe(goods - 25600 - ofShops - ofPlatform)

  const redPacket = 1520
  await expect(order.getByRole('checkbox', { name: '使用红包' })).toBeChecked()
  const payable = goods - ofShops - ofPlatform - redPacket
  await expect.poll(() => cents(order.locator('.submit-bar .price .read-out'))).toBe(payable)
  await order.getByRole('button', { name: '提交订单' }).click()
  await page.getByRole('alertdialog', { name: '确认支付' }).getByRole('button', { name: '支付' }).click()
  const payment = page.getByRole('dialog', { name: '微信支付' })
  expect(await cents(payment.locator('.price .read-out'))).toBe(payable)
  await payment.getByRole('button', { name: '确认支付' }).click()
  await expect(page.getByRole('heading', { name: '支付成功' })).toBeVisible()

  // After the payment each shop has an order of its own.
  await page.getByRole('button', { name: '查看订单' }).click()
  const orders = page.locator('.order-card')
  await expect(orders.first()).toContainText('待发货')
  const amounts = [0, 1].map((index) => cents(orders.nth(index).locator('.sum .price .read-out')))
  expect(sum(await Promise.all(amounts))).toBe(payable)
})

test('another SKU stays in the chosen store, and is in the cart once after lost replies', async ({
  page,
  backend,
}) => {
  const tickets = { product_id: 180301, nums: 3, ship_method: 3, store_id: 2 }
  await backend.post('/api?method=cart.add&token=journey_login', tickets)
  await openCart(page)
  const row = line(page, /青瓷特展/)
  const store = await row.locator('.store').innerText()
  const sheet = page.getByRole('dialog', { name: '选择规格' })
  const confirm = sheet.getByRole('button', { name: '确定' })
  await row.getByRole('button', { name: /成人票/ }).click()
  await expect(sheet.getByLabel('数量')).toHaveValue('3')
  await confirm.click()
  await expect(sheet).toBeHidden()
  await expect(quantity(row)).toHaveValue('3')

  await row.getByRole('button', { name: /成人票/ }).click()
  await sheet.getByRole('button', { name: '双人票' }).click()
  // Without the id of the tap, which the contract does not promise, the second request would add another piece.
  for (const method of isContractOnly ? [] : ['cart.add', 'cart.del']) {
    await backend.post('/dev/faults', [{ method, kind: 'lose' }])
    await confirm.click()
    await expect(page.getByText('网络错误,请重试')).toBeVisible()
    await backend.post('/dev/faults', [])
    await expect(page.getByText('网络错误,请重试')).toBeHidden()
  }
  await confirm.click()
  await expect(sheet).toBeHidden()
  await expect(row.getByRole('button', { name: /双人票/ })).toBeVisible()
  await expect(quantity(row)).toHaveValue('1')
  await expect(row.locator('.store')).toHaveText(store)
})

test('another SKU can be chosen after the pieces of a flash sale are gone', async ({ page, backend }) => {
  await backend.post('/api?method=cart.add&token=journey_login', { product_id: 241001, nums: 1 })
  await openCart(page)
  const row = line(page, /^真丝领带/)
  await row.getByRole('button', { name: /水波/ }).click()
  const sheet = page.getByRole('dialog', { name: '选择规格' })
  await sheet.getByRole('button', { name: '云' }).click()
  await sheet.getByRole('button', { name: '确定' }).click()
  await expect(row.getByRole('button', { name: /云/ })).toBeVisible()
})

test('ordering cart goods that another phone has just ordered opens that order', async ({ page }) => {
  test.skip(isContractOnly, 'Only the trial backend returns the id of that order.')
  await openCart(page)
  await page.getByRole('checkbox', { name: '全选' }).click()
  await line(page, SCARF).getByRole('checkbox').click()
  await page.getByRole('button', { name: '结算' }).click()
  // The other phone places its order a moment earlier.
  await page.route(/method=v2order\.create/, async (route) => {
    const order = route.request().postDataJSON() as { init_ts: number }
    await route.fetch({ postData: { ...order, init_ts: order.init_ts - 60 } })
    await route.continue()
  })
  await pageOf(page, 'pages/order/edit_order').getByRole('button', { name: '提交订单' }).click()
  await page.getByRole('alertdialog', { name: '确认支付' }).getByRole('button', { name: '支付' }).click()
  await page
    .getByRole('alertdialog', { name: /已经下单/ })
    .getByRole('button')
    .click()
  await expect(pageOf(page, 'pages/order/order_details').getByText('待付款')).toBeVisible()
})
