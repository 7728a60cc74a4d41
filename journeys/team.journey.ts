import type { Page } from '@playwright/test'
import { expect, pageOf, skipTapGuards, test } from './phone'

/** Sold in teams of 2 and of 5. */
const CUPS = 1005

const teamPage = (page: Page) => pageOf(page, 'pages-boost/spell_group/spell_group_detail')

/** Returns the button that pays. */
async function placeOrder(page: Page) {
  const order = pageOf(page, 'pages-boost/spell_group/edit_order')
  await expect(order.getByText('有效期未拼团成功,系统将自动退款')).toBeVisible()
  await order.getByRole('button', { name: '提交订单' }).click()
  await page.getByRole('alertdialog', { name: '确认支付' }).getByRole('button', { name: '支付' }).click()
  return page.getByRole('dialog', { name: '微信支付' }).getByRole('button', { name: '确认支付' })
}

/** Orders, pays and opens the team. */
async function pay(page: Page) {
  await (await placeOrder(page)).click()
  const done = page.getByRole('alertdialog', { name: '支付成功' })
  await expect(done.getByText('实付￥198.00')).toBeVisible()
  await done.getByRole('button', { name: '拼团详情' }).click()
}

async function join(friend: Page, team: string) {
  await friend.goto(team)
  await teamPage(friend).getByRole('button', { name: '我要参团' }).click()
  await friend.getByRole('button', { name: '确定' }).click()
}

async function openTeam(page: Page) {
  await page.goto(`/#/pages/shangpin/shangpin_details?id=${CUPS}`)
  const goods = pageOf(page, 'pages/shangpin/shangpin_details')
  await goods.getByRole('button', { name: '发起拼团' }).click()
  await goods.getByRole('button', { name: '确定' }).click()
  await pay(page)
  await expect(teamPage(page).getByRole('heading', { name: /还差\s*1\s*人好物到手/ })).toBeVisible()
}

const expectOrderStatus = async (page: Page, tab: string) => {
  await page.goto('/#/pages/order/my_order?type=0')
  await page.reload()
  return expect(pageOf(page, 'pages/order/my_order').locator('.order-card').first()).toContainText(tab)
}

test('a friend completes the team from the shared link, and both orders are accepted', async ({
  page,
  friend,
  backend,
}) => {
  await backend.signIn(page)
  await openTeam(page)
  await join(friend, page.url())
  await pay(friend)
  await expect(teamPage(friend).getByText('恭喜你拼团成功')).toBeVisible()

  await page.reload()
  await expect(teamPage(page).getByText('恭喜你拼团成功')).toBeVisible()
  await backend.post('/dev/time', { seconds: 7200 })
  for (const phone of [page, friend]) await expectOrderStatus(phone, '待收货')
})

test("the button below the team's poster saves it", async ({ page, backend }) => {
  await backend.signIn(page)
  await openTeam(page)
  await teamPage(page).getByRole('button', { name: '邀请好友拼团' }).tap()
  await page.getByRole('button', { name: '保存图片' }).tap({ timeout: 10_000 })
  await expect(page.getByText('图片保存成功～')).toBeVisible()
  await expect(page.getByRole('img', { name: '拼团海报' })).toHaveCount(0)
})

test('an incomplete team expires, and its payment is refunded', async ({ page, friend, backend }) => {
  await backend.signIn(page)
  await openTeam(page)
  const team = page.url()
  await backend.post('/dev/time', { seconds: 86400 })
  await friend.goto(team)
  await expect(teamPage(friend).getByText('该拼团已失效')).toBeVisible()
  await skipTapGuards(friend)
  await teamPage(friend).getByRole('button', { name: '发起我的拼团' }).click()
  await expect(pageOf(friend, 'pages/shangpin/shangpin_details')).toBeVisible()
  await expectOrderStatus(page, '拼团失败')
})

test('a payment for a team that has just expired is not charged', async ({ page, friend, backend }) => {
  await backend.signIn(page)
  await openTeam(page)
  await backend.post('/dev/time', { seconds: 86400 - 600 })
  await join(friend, page.url())
  const confirm = await placeOrder(friend)
  await expect(confirm).toBeVisible()
  await backend.post('/dev/time', { seconds: 900 })
  await confirm.click()
  await expect(friend.getByRole('alertdialog', { name: '未能参团' })).toContainText(
    '如已付款，款项将原路退回',
  )
})

test('a user whose team is full before they pay is not charged, and can start a team', async ({
  page,
  friend,
  backend,
  browser,
}) => {
  await backend.signIn(page)
  await openTeam(page)
  const team = page.url()
  await join(friend, team)
  // The payment request fails, and meanwhile another user joins the team.
  await backend.post('/dev/faults', [{ method: 'user.pay', kind: 'fail' }])
  await pageOf(friend, 'pages-boost/spell_group/edit_order').getByRole('button', { name: '提交订单' }).click()
  await friend.getByRole('alertdialog', { name: '确认支付' }).getByRole('button', { name: '支付' }).click()
  await expect(friend.getByText('网络错误')).toBeVisible()

  await backend.post('/dev/faults', [])
  const third = await (await browser.newContext()).newPage()
  await backend.signInAs(third, '13800000015')
  await join(third, team)
  await pay(third)
  await third.context().close()

  await pageOf(friend, 'pages-boost/spell_group/edit_order').getByRole('button', { name: '提交订单' }).click()
  const told = friend.getByRole('alertdialog', { name: '未能参团' })
  await expect(told).toContainText('如已付款，款项将原路退回')
  await told.getByRole('button', { name: '发起拼团' }).click()
  await expect(pageOf(friend, 'pages/shangpin/shangpin_details')).toBeVisible()
})
