import type { Locator, Page } from '@playwright/test'
import { OrderStatus } from '../src/contract/codes'
import { expect, pageOf, test } from './phone'

test.use({ isMobile: false, hasTouch: false })

/** Cards react to keys only when the background services have started, as they have when they request this picture. */
async function open(page: Page, route: string) {
  const services = page.waitForRequest(/empty\/offline/)
  await page.goto(`/#/${route}`)
  await services
}

async function focusByTab(page: Page, target: Locator) {
  await expect(target).toBeVisible()
  for (let steps = 0; steps < 100; steps++) {
    await page.keyboard.press('Tab')
    if (await target.evaluate((element) => element === document.activeElement)) return
  }
  throw new Error(`No key leads to ${String(target)}`)
}

async function press(page: Page, target: Locator) {
  await focusByTab(page, target)
  await page.keyboard.press('Enter')
}

test('the keyboard reaches an item, and the focus stays inside an open sheet', async ({ page }) => {
  await open(page, 'pages/tab/tab')
  const card = page.getByRole('link').filter({ hasText: '影青双耳花瓶' }).first()
  await press(page, card)

  const details = pageOf(page, 'pages/shangpin/shangpin_details')
  const add = details.getByRole('button', { name: '加入购物车' })
  await add.focus()
  await page.keyboard.press('Enter')
  const sheet = details.getByRole('dialog')
  await expect(sheet).toBeFocused()
  // Shift+Tab moves over the browser's own controls to the end of the sheet.
  await page.keyboard.press('Shift+Tab')
  await page.keyboard.press('Shift+Tab')
  await expect(sheet.getByRole('button', { name: '确定' })).toBeFocused()
  await page.keyboard.press('Escape')
  await expect(add).toBeFocused()
})

test('a screen reader user can buy, open the order and request a refund', async ({ page, backend }) => {
  await backend.signIn(page)
  await open(page, 'pages/search/search')
  const search = pageOf(page, 'pages/search/search')
  await expect(search.getByRole('searchbox')).toBeFocused()
  await page.keyboard.type('梅子青')
  await page.keyboard.press('Enter')
  await press(page, search.getByRole('link', { name: /梅子青侧把急须.*¥298\.00/ }))

  const goods = page.getByRole('heading', { name: /^梅子青侧把急须/, level: 1 })
  await expect(goods).toBeFocused()
  await expect(page).toHaveTitle(/^梅子青侧把急须/)
  await press(page, page.getByRole('button', { name: '立即购买' }))
  await press(page, page.getByRole('dialog', { name: '选择规格' }).getByRole('button', { name: '确定' }))
  await expect(page.getByRole('heading', { name: '确认订单' })).toBeFocused()
  await press(page, page.getByRole('button', { name: '提交订单' }))
  await press(page, page.getByRole('alertdialog', { name: '确认支付' }).getByRole('button', { name: '支付' }))
  await press(page, page.getByRole('dialog', { name: '微信支付' }).getByRole('button', { name: '确认支付' }))
  // Keys are ignored while the page slides in.
  await press(page, pageOf(page, 'pages/order/pay_result').getByRole('button', { name: '查看订单' }))

  const order = pageOf(page, 'pages/order/my_order').getByRole('link', { name: /^梅子青侧把急须/ })
  await press(page, order)
  const details = pageOf(page, 'pages/order/order_details')
  const number = await details.getByRole('button', { name: /^\d+ \| 复制/ }).textContent()
  await backend.post('/dev/order', { order_id: number!.split(' ')[0], status: OrderStatus.received })
  await press(page, details.getByRole('button', { name: '返回' }))
  await expect(order).toBeFocused()
  await page.keyboard.press('Enter')

  await press(page, details.getByRole('button', { name: '申请售后' }))
  await press(page, details.getByRole('dialog').getByRole('button', { name: '下一步' }))
  const form = pageOf(page, 'pages/order/after_sales/commit')
  await press(page, form.getByRole('button', { name: /申请原因/ }))
  await press(page, form.getByRole('radio', { name: '商品有瑕疵' }))
  await press(page, form.getByRole('dialog').getByRole('button', { name: '确定' }))
  await focusByTab(page, form.getByLabel('问题描述'))
  await page.keyboard.type('盖子有一处磕碰')
  const chooser = page.waitForEvent('filechooser')
  await press(page, form.getByRole('button', { name: '添加图片' }))
  await (await chooser).setFiles('public/logo.jpg')
  await expect(form.getByRole('button', { name: '图片1' })).toBeVisible()
  await press(page, form.getByRole('button', { name: '立即提交' }))
  await expect(page.getByRole('button', { name: '查看详情' })).toBeVisible()
})
