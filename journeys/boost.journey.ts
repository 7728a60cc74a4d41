/*
 * Plays a boost with three separate users: one starts it, two friends help through its link, and
 * the first then buys at the lower price. The steps build on each other, as the purchase is
 * possible only after both friends have helped.
 */
import type { Page } from '@playwright/test'
import { expect, pageOf, test } from './phone'

/** Two friends have to help. They need not be new users. */
const JAM = 2314

const boostPage = (page: Page) => pageOf(page, 'pages-boost/boost/boost_details')

test('friends complete a boost, each helping once, and the item is bought at the lower price', async ({
  page,
  friend,
  backend,
  browser,
}) => {
  await backend.signIn(page)
  await page.goto(`/#/pages/shangpin/shangpin_details?id=${JAM}`)
  await pageOf(page, 'pages/shangpin/shangpin_details').getByRole('button', { name: '立即购买' }).click()
  await expect(boostPage(page).getByRole('heading', { name: /还差\s*2\s*位好友助力/ })).toBeVisible()

  // The address of the first user's page identifies the boost, so opening it is the same as
  // following a shared link.
  await friend.goto(page.url())
  await boostPage(friend).getByRole('button', { name: '为他助力' }).click()
  const thanks = friend.getByRole('dialog', { name: '答谢券' })
  await expect(thanks).toContainText('满199可用')
  await thanks.getByRole('button', { name: '关闭' }).click()
  await expect(boostPage(friend).getByRole('button', { name: '已助力' })).toBeDisabled()

  // A context of its own keeps this login apart from those of the other two users.
  const third = await (await browser.newContext()).newPage()
  await backend.signInAs(third, '13800000003')
  await third.goto(page.url())
  // The help counts although the reply is lost.
  await backend.post('/dev/faults', [{ method: 'helpingactivities.help', kind: 'lose', times: 1 }])
  await boostPage(third).getByRole('button', { name: '为他助力' }).click()
  // The heading must show the boost as full, even though the page got no answer to the first
  // request.
  await expect(boostPage(third).getByRole('heading', { name: /人数已满/ })).toBeVisible()
  await third.context().close()

  // The page of the first user was loaded before anyone helped, so it is loaded again.
  await page.reload()
  await boostPage(page).getByRole('button', { name: '前往支付' }).click()
  await page.getByRole('dialog').getByRole('button', { name: '立即购买' }).click()
  const order = pageOf(page, 'pages/order/edit_order')
  // 19.00 and 10.00 for shipping.
  await expect(order.getByText('小计：¥29.00')).toBeVisible()
  await order.getByRole('button', { name: '提交订单' }).click()
  await page.getByRole('alertdialog', { name: '确认支付' }).getByRole('button', { name: '支付' }).click()
  await page.getByRole('dialog', { name: '微信支付' }).getByRole('button', { name: '确认支付' }).click()
  await expect(pageOf(page, 'pages/order/pay_result').getByText('支付成功')).toBeVisible()
  await page.goto('/#/pages-boost/boost/boost_order')
  await expect(pageOf(page, 'pages-boost/boost/boost_order').getByText('完成支付')).toBeVisible()
})
