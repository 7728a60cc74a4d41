import { dayAfter, dayLabel, todayOf } from '../src/domain/hotel/stay'
import { expect, pageOf, skipTapGuards, test } from './phone'

const RAIN = 30101
const yuan = (text: string | undefined) => Number(/[\d.]+/.exec(text ?? ''))

/** The last day but one of the next month, in the time zone of the server. */
function endOfMonth(now: number, zone: string) {
  const [year, month] = todayOf(
    new Date(new Date(now * 1000).toLocaleString('en', { timeZone: zone })),
  ).split('-')
  return new Date(Date.UTC(Number(year), Number(month) + 1, -1)).toISOString().slice(0, 10)
}

test('three nights across the end of a month are booked at the confirmed price, and refunded', async ({
  page,
  backend,
  timezoneId,
}) => {
  await backend.signIn(page)
  const { now } = (await backend.post('/dev/time', { seconds: 0 })) as { now: number }
  const start = endOfMonth(now, timezoneId!)
  await page.goto('/#/pages/hotel/home?s_id=301')
  const home = pageOf(page, 'pages/hotel/home')
  await home.getByRole('button', { name: /今日入住/ }).click()
  const calendar = page.getByRole('dialog', { name: '日历' })
  await calendar.getByRole('button', { name: dayLabel(start), exact: true }).click()
  await calendar.getByRole('button', { name: dayLabel(dayAfter(start, 3)), exact: true }).click()
  await calendar.getByRole('button', { name: '已选 3 晚' }).click()
  await expect(home.getByText('共 3 晚')).toBeVisible()
  await page.reload()
  await expect(home.getByText('共 3 晚')).toBeVisible()
  await home.getByRole('button', { name: /^听雨大床房 1张/ }).click()
  await home.getByRole('button', { name: '订', exact: true }).first().click()

  const booking = pageOf(page, 'pages/hotel/edit_order')
  await booking.getByRole('button', { name: '费用明细' }).click()
  const fees = page.getByRole('dialog', { name: '费用明细' })
  const nights = await fees.getByText(/（1间）/).allTextContents()
  const prices = nights.map((night) => yuan(night.split('）')[1]))
  expect(new Set(prices).size).toBe(3)
  const total = prices.reduce((sum, price) => sum + price)
  await fees.getByRole('button', { name: '关闭' }).click()
  await expect(booking.locator('footer')).toContainText(`¥${total}.00`)
  await booking.getByLabel('入住人').fill('沈知微')
  await booking.getByLabel('联系电话').fill('13800000001')
  await booking.getByRole('button', { name: '预计到店' }).click()
  await page.getByRole('radio', { name: '18:00 前' }).click()
  // The input survives a reload.
  await page.reload()
  await expect(booking.locator('footer')).toContainText(`¥${total}.00`)

  // The price of the second night has changed: 1060 yuan with two breakfasts.
  await backend.post('/dev/night', { room: RAIN, day: dayAfter(start), price: 100000 })
  const changed = total - prices[1]! + 1060
  await booking.getByRole('button', { name: '立即支付' }).click()
  await page.getByRole('alertdialog', { name: '确认支付' }).getByRole('button', { name: '支付' }).click()
  const question = page.getByRole('alertdialog', { name: '房价有变化' })
  await expect(question).toContainText(`￥${changed}.00`)
  await question.getByRole('button', { name: '继续预订' }).click()
  const payment = page.getByRole('dialog', { name: '微信支付' })
  await expect(payment).toContainText(`${changed}.00`)
  await payment.getByRole('button', { name: '确认支付' }).click()
  await pageOf(page, 'pages/order/pay_result').getByRole('button', { name: '查看订单' }).click()

  await pageOf(page, 'pages/order/my_order').getByText('听雨大床房').click()
  const order = pageOf(page, 'pages/hotel/order_details')
  await expect(order.getByText('预订成功')).toBeVisible()
  await expect(order.getByRole('button', { name: /已在线支付/ })).toContainText(`¥${changed}.00`)
  await order.getByRole('button', { name: '取消预订' }).click()
  await page.getByRole('dialog', { name: '取消预定' }).getByRole('button', { name: '确定' }).click()
  await expect(order).toHaveCount(0)

  await backend.post('/dev/time', { seconds: 60 })
  await skipTapGuards(page)
  await pageOf(page, 'pages/order/my_order').getByText('听雨大床房').click()
  await expect(order.getByRole('heading', { name: '已取消' })).toBeVisible()
  await skipTapGuards(page)
  await order.getByRole('button', { name: '售后记录' }).click()
  await pageOf(page, 'pages/my/sale').getByText('退款完成').click()
  await expect(pageOf(page, 'pages/hotel/after_sales_details')).toContainText(
    `退款 ¥${changed}.00 已原路退回`,
  )
})

test('a booking whose first day is over leads to the hotel, also without a page to go back to', async ({
  page,
  backend,
}) => {
  await backend.signIn(page)
  await page.goto('/#/pages/hotel/home?s_id=301')
  const home = pageOf(page, 'pages/hotel/home')
  await home.getByRole('button', { name: /^听雨大床房 1张/ }).click()
  await home.getByRole('button', { name: '订', exact: true }).first().click()
  await expect(pageOf(page, 'pages/hotel/edit_order').locator('footer')).toContainText('¥')
  const address = page.url()
  await backend.post('/dev/time', { seconds: 86400 })
  await page.goto('about:blank')
  await page.goto(address)
  await page.getByRole('alertdialog').getByRole('button', { name: '确定' }).click()
  await expect(home.getByRole('heading', { name: '枕溪湖山客舍' })).toBeVisible()
})

test('a missing hotel offers the home page instead of a reload', async ({ page }) => {
  await page.goto('/#/pages/hotel/home?s_id=9999')
  await page.getByRole('button', { name: '去首页' }).click()
  await expect(pageOf(page, 'pages/tab/tab')).toBeVisible()
})
