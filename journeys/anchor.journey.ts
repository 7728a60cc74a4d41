/*
 * Follows the money of one sale from the checkout to the settled bill of an anchor, and checks
 * that the tabs of the bill page load. A friend buys from the anchor's window, and the amount
 * shown at the checkout is the basis for the later comparisons. All amounts are compared in whole
 * cents. The backend's time is moved forward twice: before the bill is read and before the
 * settlement must be complete.
 */
import type { Locator, Page } from '@playwright/test'
import { expect, pageOf, skipTapGuards, test } from './phone'

const ANCHOR = '13800000018'
const WINDOW = '/#/pages-live/record-video/user_goods?user_id=18'
const DAY = 86400

async function readCents(places: Locator) {
  // Reads what is on the page now, without waiting, so callers first wait for the content. No
  // match gives an empty list, whose total is 0.
  const texts = await places.allInnerTexts()
  // Keeps only digits and points, so ¥329.20 becomes 32920. Rounding is needed because 0.29 * 100
  // gives 28.999999999999996.
  return texts.map((text) => Math.round(Number(text.replace(/[^\d.]/g, '')) * 100))
}
const total = (amounts: number[]) => amounts.reduce((sum, amount) => sum + amount, 0)

async function buyFromWindow(page: Page, name: string) {
  await page.goto(WINDOW)
  await page.getByText(name).click()
  const goods = pageOf(page, 'pages-live/live/goods_details')
  await goods.getByRole('button', { name: '立即购买' }).last().click()
  await goods.getByRole('button', { name: '确定' }).click()
  const order = pageOf(page, 'pages/order/edit_order')
  // The price is read only when the order can be submitted.
  await expect(order.getByRole('button', { name: '提交订单' })).toBeEnabled()
  const [paid] = await readCents(order.locator('.submit-bar .price .read-out'))
  await order.getByRole('button', { name: '提交订单' }).click()
  await page.getByRole('alertdialog', { name: '确认支付' }).getByRole('button', { name: '支付' }).click()
  await page.getByRole('dialog', { name: '微信支付' }).getByRole('button', { name: '确认支付' }).click()
  await expect(page.getByText('支付成功')).toBeVisible()
  return paid!
}

test('the payout of an anchor matches the orders to the cent', async ({ page, friend, backend }) => {
  const paid = await buyFromWindow(friend, '清欢茶礼盒')
  await backend.post('/dev/time', { seconds: 32 * DAY })
  await backend.signInAs(page, ANCHOR)
  await page.goto('/#/pages-live/live/bill?type=1')
  const bill = pageOf(page, 'pages-live/live/bill')
  const bought = bill.locator('.card', { hasText: '清欢茶礼盒' })
  await expect(bought).toContainText('橱窗订单')
  // The card shows the amount paid and then the anchor's share of 12 %, rounded to a whole cent.
  expect(await readCents(bought.locator('.sums .read-out'))).toEqual([paid, Math.round(paid * 0.12)])

  // The shares of all listed orders must add up to the footer.
  const earned = total(await readCents(bill.locator('.sums > .price .read-out')))
  expect(await readCents(bill.locator('footer .read-out'))).toEqual([earned])
  await skipTapGuards(page)
  await bill.getByRole('button', { name: '发起结算' }).click()
  await page.getByRole('button', { name: '确定' }).click()
  await expect(bill.locator('.settlement-card').first()).toContainText('待审核')

  await skipTapGuards(page)
  await bill.getByRole('button', { name: '查看详情' }).first().click()
  const details = pageOf(page, 'pages-live/live/bill_detail')
  await expect(details.getByText('清欢茶礼盒')).toBeVisible()
  expect(total(await readCents(details.locator('.sums > .price .read-out')))).toBe(earned)
  const [before, tax] = await readCents(details.locator('.parts .read-out'))
  expect(before).toBe(earned)
  // What the anchor receives is the sum of the shares less the tax.
  expect(await readCents(details.locator('.received .read-out'))).toEqual([earned - tax!])

  await backend.post('/dev/time', { seconds: 9 * DAY })
  await backend.signInAs(page, ANCHOR)
  await page.reload()
  await expect(details).toContainText('已结算')
})

test('the bill page loads each tab when it is opened', async ({ page, backend }) => {
  await backend.signInAs(page, ANCHOR)
  await page.goto('/#/pages-live/live/bill')
  const bill = pageOf(page, 'pages-live/live/bill')
  await expect(bill.getByText('创建时间').first()).toBeVisible()
  await bill.getByRole('tab', { name: '结算订单记录' }).tap()
  await expect(bill.locator('.settlement-card').first()).toBeVisible()
  await page.goto('/#/pages-live/live/bill?type=2')
  // Only the part after the # has changed, which does not load the document again. The reload
  // makes the app start on this tab.
  await page.reload()
  await bill.getByRole('tab', { name: '全部订单' }).tap()
  await expect(bill.getByText('创建时间').first()).toBeVisible()
})
