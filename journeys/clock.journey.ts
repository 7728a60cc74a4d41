/*
 * Buys and pays through the app's pages while the server's clock and the phone's clock are moved
 * separately. The first journey keeps the phone an hour behind the server, so a page that went by
 * the phone's clock would still refuse the sale or the balance. The second moves both clocks past
 * the deadline under a page that stays open.
 */
import type { Page } from '@playwright/test'
import { expect, isContractOnly, skipTapGuards, test } from './phone'

const HOUR = 3600
const DAY = 24 * HOUR
/** Costs 148 yuan, and 108 from 16:00 to 20:00. The red packet pays 15.20. */
const CANDLE = 2107

async function pay(page: Page, taps: string[], amount: string) {
  // Pages under the current one can stay in the document as inert, and their buttons of the same
  // name must not be tapped.
  const reachable = page.locator(':not([inert] *)')
  for (const name of taps) {
    await skipTapGuards(page)
    await page.getByRole('button', { name, exact: true }).and(reachable).last().click()
  }
  const sheet = page.getByRole('dialog', { name: '微信支付' })
  await expect(sheet.locator('.price .read-out')).toHaveText(amount)
  await sheet.getByRole('button', { name: '确认支付' }).click()
  await expect(page.getByRole('heading', { name: '支付成功' })).toBeVisible()
}

test('a phone whose clock is an hour slow can buy in a sale and pay a balance as soon as they start', async ({
  page,
  backend,
}) => {
  test.skip(isContractOnly, 'The replies do not contain the time.')
  await backend.signIn(page)
  await page.clock.install()
  async function passTime(seconds: number) {
    const { now } = (await backend.post('/dev/time', { seconds })) as { now: number }
    // The server counts in seconds, the browser in milliseconds.
    await page.clock.setSystemTime((now - HOUR) * 1000)
  }
  // Journeys start in the early afternoon.
  await passTime(3 * HOUR)
  await page.goto(`/#/pages/shangpin/shangpin_details?id=${CANDLE}`)
  // The sale price of 108 less the red packet of 15.20 gives 92.80. At the normal price it would
  // be 132.80.
  await pay(page, ['立即购买', '确定', '提交订单', '支付'], '¥92.80')

  // The balance of an earlier order can be paid from 10:00 on the tenth day.
  await passTime(10 * DAY - 6 * HOUR)
  // The changed query forces a full load. A new hash alone would keep the running app.
  await page.goto('/?later#/pages/order/my_order?type=1')
  await pay(page, ['支付尾款', '付尾款', '微信支付'], '¥530.00')
})

test('an order whose balance became overdue while its page was open says so after a tap', async ({
  page,
  backend,
}) => {
  await backend.signIn(page)
  await page.clock.install()
  await page.goto('/#/pages/order/my_order?type=1')
  await page.getByText('待支付尾款').click()
  const payBalance = page.getByRole('button', { name: '付尾款', exact: true })
  await expect(payBalance).toBeVisible()
  const { now } = (await backend.post('/dev/time', { seconds: 20 * DAY })) as { now: number }
  // Setting the system time fires no timers, so the outdated button is still there to tap.
  await page.clock.setSystemTime(now * 1000)
  await payBalance.click()
  await expect(page.getByText('尾款超时未支付，定金不退')).toBeVisible()
})
