import { expect, pageOf, skipTapGuards, test } from './phone'

const BADGE = '山月珐琅徽章'

test('points are earned, spent on an item, and refunded together with the money', async ({
  page,
  backend,
}) => {
  await backend.signIn(page)
  await page.goto('/#/pages-live/integral/integral')
  const centre = pageOf(page, 'pages-live/integral/integral')
  const balance = async () => {
    const text = await centre.getByRole('button', { name: /当前积分/ }).innerText()
    return Number(text.replace(/\D/g, ''))
  }
  await expect(centre.getByText('已连续签到4天')).toBeVisible()
  const before = await balance()

  // The sign-in counts although the reply is lost: the page reloads its data.
  await backend.post('/dev/faults', [{ method: 'v2point.sign', kind: 'lose', times: 1 }])
  await centre.getByRole('button', { name: '签到', exact: true }).click()
  await expect(centre.getByText('已连续签到5天')).toBeVisible()
  await expect(centre.getByRole('button', { name: '已签' })).toBeDisabled()
  expect(await balance()).toBe(before + 15)

  await centre.getByRole('button', { name: new RegExp(BADGE) }).click()
  await pageOf(page, 'pages-live/integral/shangpin_detail').getByRole('button', { name: '立即兑换' }).click()
  const order = pageOf(page, 'pages/order/edit_order')
  await expect(order.getByText('澜禾汇积分抵扣')).toBeVisible()
  await order.getByRole('button', { name: '提交订单' }).click()
  await page.getByRole('alertdialog', { name: '确认支付' }).getByRole('button', { name: '支付' }).click()
  await page.getByRole('dialog', { name: '微信支付' }).getByRole('button', { name: '确认支付' }).click()
  await expect(pageOf(page, 'pages/order/pay_result').getByText('支付成功')).toBeVisible()
  await page.goto('/#/pages-live/integral/integral')
  await expect.poll(balance).toBe(before + 15 - 280)

  await backend.post('/dev/settings', { shopAnswersIn: 0 })
  await page.goto('/#/pages/order/my_order?type=2')
  await pageOf(page, 'pages/order/my_order').getByText(new RegExp(BADGE)).first().click()
  const details = pageOf(page, 'pages/order/order_details')
  await expect(details.getByText('-280积分')).toBeVisible()
  await skipTapGuards(page)
  await details.getByRole('button', { name: '取消订单' }).click()
  await page.getByRole('dialog').getByRole('radio').first().click()
  await page
    .getByRole('dialog')
    .getByRole('button', { name: /确[定认]|提交/ })
    .click()
  await expect(details.getByRole('button', { name: '取消订单' })).toHaveCount(0)
  await page.goto('/#/pages-live/integral/integral_log')
  const log = pageOf(page, 'pages-live/integral/integral_log')
  await expect(log.getByText('+280').first()).toBeVisible()
})
