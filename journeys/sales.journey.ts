import type { Page } from '@playwright/test'
import { toCents } from '../src/domain/money'
import { expect, goBack, pageOf, skipTapGuards, signInByCode, test } from './phone'

const amountIn = (text: string) => toCents(text.replaceAll(/[^\d.]/g, ''))

async function pay(page: Page) {
  await page.getByRole('alertdialog', { name: '确认支付' }).getByRole('button', { name: '支付' }).click()
  await page.getByRole('dialog', { name: '微信支付' }).getByRole('button', { name: '确认支付' }).click()
  await expect(page.getByRole('heading', { name: '支付成功' })).toBeVisible()
}

test.beforeEach(({ backend, page }) => backend.signIn(page))

test('an item in the current session of a flash sale is bought at the sale price, up to the limit', async ({
  page,
}) => {
  await page.goto('/#/pages/kill/home')
  const batches = pageOf(page, 'pages/kill/home')
  await expect(batches.getByRole('tab', { selected: true })).toContainText('正在抢')
  const card = batches.getByRole('article').filter({ hasText: '马上抢' }).first()
  const price = amountIn(await card.locator('.now .price .read-out').innerText())
  await card.click()

  const goods = pageOf(page, 'pages/shangpin/shangpin_details')
  const order = pageOf(page, 'pages/order/edit_order')
  await goods.getByRole('button', { name: '立即购买' }).click()
  const more = goods.getByRole('button', { name: '增加' })
  const nums = goods.getByLabel('数量')
  for (let taps = 0; taps < 5; taps++) await more.click()
  const limit = Number(await nums.inputValue())
  expect(limit).toBeLessThan(5)
  await goods.getByRole('button', { name: '确定' }).click()
  await order.getByRole('checkbox', { name: '使用红包' }).click()
  await expect
    .poll(async () => amountIn(await order.locator('.submit-bar .price .read-out').innerText()))
    .toBe(price * limit)
  await order.getByRole('button', { name: '提交订单' }).click()
  await pay(page)

  await goBack(page)
  await skipTapGuards(page)
  await goods.getByRole('button', { name: '立即购买' }).click()
  await goods.getByRole('button', { name: '确定' }).click()
  await expect(order.getByText(`每人限购${limit}件`)).toBeVisible()
  await expect(order.getByRole('button', { name: '提交订单' })).toBeDisabled()
})

test('a cart that reaches the required amount can get an item at its add-on price', async ({ page }) => {
  await page.goto('/#/pages/tab/gouwuche')
  const cart = pageOf(page, 'pages/tab/gouwuche')
  await cart.getByRole('checkbox', { name: '全选' }).click()
  await cart.getByRole('checkbox', { name: /^靛青线装册/ }).click()
  await cart.getByRole('button', { name: '去凑单' }).first().click()

  const fillUp = pageOf(page, 'pages/markup/pieced')
  const next = fillUp.getByRole('button', { name: '换购', exact: true })
  await expect(fillUp.getByText('还差164元')).toBeVisible()
  await expect(next).toBeDisabled()
  await fillUp.getByRole('searchbox').fill('盖碗')
  await fillUp.getByRole('button', { name: '搜索' }).click()
  await expect(fillUp.locator('.goods-card')).toHaveCount(1)
  await fillUp.getByRole('button', { name: '加入购物车' }).click()
  await fillUp.getByRole('button', { name: '确定' }).click()
  await next.click()

  const offers = pageOf(page, 'pages/markup/products_list')
  const offer = offers.locator('.add-on-goods').first()
  const price = amountIn(await offer.locator('.now .price .read-out').innerText())
  await offer.getByRole('button', { name: '换购' }).click()
  await expect(offer.getByRole('button', { name: '取消换购' })).toBeVisible()
  await offers.getByRole('button', { name: '购物车' }).click()

  const tab = pageOf(page, 'pages/tab/tab')
  const line = tab.locator('.cart-line').filter({ hasText: '换购' })
  expect(amountIn(await line.locator('.price .read-out').first().innerText())).toBe(price)
  await tab.getByRole('button', { name: '结算' }).click()
  const order = pageOf(page, 'pages/order/edit_order')
  await expect(order.locator('.goods-line').filter({ hasText: '换购' })).toContainText('x1')
  await order.getByRole('button', { name: '提交订单' }).click()
  await pay(page)
})

test('a reminder that is already set stays set when its user taps it as a guest and signs in', async ({
  page,
  backend,
}) => {
  await page.goto('/#/pages/xianshi/shangpin_xianshi')
  const sale = pageOf(page, 'pages/xianshi/shangpin_xianshi')
  const goods = sale.locator('.sale-row').filter({ hasText: '未开始' }).first()
  await sale.getByRole('tab', { name: '即将开抢' }).first().click()
  await goods.getByRole('button', { name: '设置提醒' }).click()
  await expect(goods.getByRole('button', { name: '取消提醒' })).toBeVisible()
  await page.addInitScript(() => localStorage.clear())
  await page.reload()
  await sale.getByRole('tab', { name: '即将开抢' }).first().click()
  await goods.getByRole('button', { name: '设置提醒' }).click()
  await signInByCode(page, backend, '13800000001')
  await expect(goods.getByRole('button', { name: '取消提醒' })).toBeVisible()
})

test('a user with a reminder gets a message when the sale starts', async ({ page, backend }) => {
  const line = page.waitForEvent('websocket', (socket) => socket.url().includes('/ws/push'))
  await page.goto('/#/pages/xianshi/shangpin_xianshi')
  const sale = pageOf(page, 'pages/xianshi/shangpin_xianshi')
  await sale.getByRole('tab', { name: '即将开抢' }).first().click()
  const goods = sale.locator('.sale-row').filter({ hasText: '设置提醒' }).first()
  const name = (await goods.getByRole('heading').innerText()).split(' ')[0]!
  await goods.getByRole('button', { name: '设置提醒' }).click()
  await expect(sale.getByRole('button', { name: '取消提醒', exact: true })).toBeVisible()
  await line
  await backend.post('/dev/time', { seconds: 86_400 })
  await page.getByText(`您设置提醒的“${name}”开抢了`).click({ timeout: 20_000 })
  await expect(
    pageOf(page, 'pages/shangpin/shangpin_details').getByRole('heading', { level: 1 }),
  ).toContainText(name)
})
