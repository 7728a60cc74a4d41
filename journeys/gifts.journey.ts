import type { Page } from '@playwright/test'
import { expect, pageOf, shareWithFriend, skipTapGuards, test } from './phone'

const TEA_BOX = 1701

const giftBox = (page: Page) => pageOf(page, 'pages-boost/present/gift_box')
const giftPage = (page: Page) => pageOf(page, 'pages-boost/present/receive')

/** Returns the link for the receiver. */
async function buyGift(page: Page) {
  await page.goto(`/#/pages/shangpin/shangpin_details?id=${TEA_BOX}`)
  const goods = pageOf(page, 'pages/shangpin/shangpin_details')
  await goods.getByRole('button', { name: '送礼' }).click()
  await goods
    .getByRole('dialog')
    .getByRole('button', { name: /立即购买|确定/ })
    .click()
  const order = pageOf(page, 'pages/order/edit_order')
  // The note about expired gifts does not cover the back button.
  await order.getByRole('button', { name: '返回' }).click({ trial: true })
  await order.getByRole('textbox').fill('好好喝一杯热茶')
  await order.getByRole('button', { name: '提交订单' }).click()
  await page.getByRole('alertdialog', { name: '确认支付' }).getByRole('button', { name: '支付' }).click()
  await page.getByRole('dialog', { name: '微信支付' }).getByRole('button', { name: '确认支付' }).click()
  await expect(pageOf(page, 'pages/order/pay_result').getByText('支付成功')).toBeVisible()

  await page.goto('/#/pages-boost/present/gift_box')
  await giftBox(page).getByRole('button', { name: '去送礼' }).first().click()
  return shareWithFriend(page, false)
}

async function openGift(friend: Page, link: string) {
  await friend.goto(link)
  await friend.getByRole('link', { name: '打开澜禾汇' }).click()
  await expect(giftPage(friend).getByText('好好喝一杯热茶')).toBeVisible()
}

test('a friend accepts a gift with an address, and can track the parcel', async ({
  page,
  friend,
  backend,
}) => {
  await backend.signIn(page)
  await openGift(friend, await buyGift(page))
  await giftPage(friend).getByRole('button', { name: '领取礼物' }).click()
  const claim = pageOf(friend, 'pages-boost/present/edit_order')
  await expect(claim.getByText('北山街 24 号')).toBeVisible()
  // Neither a double tap nor a lost reply accepts the gift twice.
  await backend.post('/dev/faults', [{ method: 'gift.receive', kind: 'lose', times: 1 }])
  await claim.getByRole('button', { name: '确认领取' }).dblclick()
  const taken = friend.getByRole('dialog', { name: '领取成功' })
  await expect(async () => {
    if (!(await taken.isVisible()))
      await claim.getByRole('button', { name: '确认领取' }).click({ timeout: 500 })
    await expect(taken).toBeVisible({ timeout: 500 })
  }).toPass()
  await skipTapGuards(friend)
  await taken.getByRole('button', { name: '查看我的礼物' }).click()
  await expect(giftBox(friend).getByText('待发货')).toBeVisible()

  await backend.post('/dev/time', { seconds: 7200 })
  await friend.reload()
  await giftBox(friend).getByRole('button', { name: '查看物流' }).click()
  await expect(pageOf(friend, 'pages/order/logistics_details').getByText('已揽收')).toBeVisible()
  await page.reload()
  await expect(giftBox(page).getByText('已领取')).toBeVisible()
})

test('a gift that nobody accepts is refunded', async ({ page, friend, backend }) => {
  await backend.signIn(page)
  const link = await buyGift(page)
  await backend.post('/dev/time', { seconds: 4 * 86400 })
  await openGift(friend, link)
  await expect(friend.getByText('商品已失效')).toBeVisible()
  await page.reload()
  await expect(giftBox(page).getByText('已退款').first()).toBeVisible()
  await expect(giftBox(page).getByRole('button', { name: '去送礼' })).toHaveCount(0)
})
