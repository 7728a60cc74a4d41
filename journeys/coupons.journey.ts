/*
 * Follows coupons from the claim to their use: one from the coupon centre that is spent on an
 * order, one claimed on the page of an item, and some that come in a paid package. Locators are
 * bound to a route, because pages below the current one can remain in the document. Payments end
 * in one helper, which expects that a payment sheet is about to open and leaves the app on the
 * result page. Double taps check that a claim or a payment happens once.
 */
import type { Page } from '@playwright/test'
import { expect, goBack, pageOf, skipTapGuards, test } from './phone'

const centre = (page: Page) => pageOf(page, 'pages-boost/coupon/coupon_center')
const cardOf = (page: Page, route: string, name: RegExp) =>
  pageOf(page, route).locator('.kx-coupon-cell', { hasText: name })

/** For one category of one shop. */
const COUPON = /15\s*满150可用/

/**
 * The name has to end in 支付, which fits 微信支付 but not 支付方式, the dialog where the method is chosen.
 * The question 确认支付 is an alertdialog, a different role, and does not match either.
 */
async function payBySheet(page: Page) {
  await page.getByRole('dialog', { name: /支付$/ }).getByRole('button', { name: '确认支付' }).click()
  await expect(pageOf(page, 'pages/order/pay_result').getByText('支付成功')).toBeVisible()
}

test('a coupon is claimed once, opens its goods, reduces their price and is listed as used', async ({
  page,
  backend,
}) => {
  await backend.signIn(page)
  await page.goto('/#/pages-boost/coupon/coupon_center')
  const coupon = cardOf(page, 'pages-boost/coupon/coupon_center', COUPON)
  const claims: string[] = []
  // Listens before the double tap, so that a request from either tap is counted.
  page.on('request', (request) => request.url().includes('v2coupon.getcoupon') && claims.push(request.url()))
  await coupon.getByRole('button', { name: '领取' }).dblclick()
  await expect(page.getByText('领取成功')).toBeVisible()
  await expect(coupon.getByText('已领')).toBeVisible()
  await expect(centre(page)).toBeVisible()
  // Counted after the success message and the new state of the card, when a second tap has had
  // time to send its request.
  expect(claims).toHaveLength(1)

  await page.waitForTimeout(600)
  await coupon.getByRole('button', { name: '去使用' }).click()
  await pageOf(page, 'pages/shangpin/shangpin_coupon').getByText('歙砚小圆砚').first().click()
  const goods = pageOf(page, 'pages/shangpin/shangpin_details')
  await goods.getByRole('button', { name: '立即购买' }).last().click()
  await goods.getByRole('button', { name: '确定' }).click()
  const confirmation = pageOf(page, 'pages/order/edit_order')
  // The reduction must be the 15 that the card of the coupon promised, and it must show before the
  // order is submitted.
  await expect(confirmation.getByRole('button', { name: /^店铺优惠 - ¥15/ })).toBeVisible()
  await confirmation.getByRole('button', { name: '提交订单' }).click()
  await page.getByRole('alertdialog', { name: '确认支付' }).getByRole('button', { name: '支付' }).click()
  await payBySheet(page)

  await page.goto('/#/pages/my/coupon_history')
  await expect(cardOf(page, 'pages/my/coupon_history', COUPON).getByText('已使用')).toBeVisible()
})

test('a first-generation coupon is claimed on the page of an item and can be used for it', async ({
  page,
  backend,
}) => {
  await backend.signIn(page)
  await page.goto('/#/pages/shangpin/shangpin_preview?id=1001')
  await page.getByRole('button', { name: /可领取优惠券/ }).click()
  const sheet = page.getByRole('dialog', { name: '可领取优惠券' })
  await sheet.getByRole('button', { name: '领取' }).click()
  await expect(sheet.getByText('已领取')).toHaveCount(2)

  await page.goto('/#/pages/my/coupon_selete?id=101&type=shop')
  await expect(pageOf(page, 'pages/my/coupon_selete').getByText('提梁壶老客九折')).toBeVisible()
})

test('a coupon package is paid once, and its coupons are in the wallet', async ({ page, backend }) => {
  await backend.signIn(page)
  await page.goto('/#/pages/package/list')
  await pageOf(page, 'pages/package/list')
    .getByRole('button', { name: /茶席券包/ })
    .click()
  const pack = pageOf(page, 'pages/package/detail')
  await pack.getByRole('button', { name: /立即购买/ }).click()
  // If the double tap opened two payment sheets, the locator in payBySheet would match both, and
  // Playwright refuses to click when there is more than one match.
  await page.getByRole('dialog', { name: '支付方式' }).getByRole('button', { name: '微信支付' }).dblclick()
  await payBySheet(page)
  await goBack(page)
  // Going back from the result skips the detail page of the package and lands on the list.
  await expect(pageOf(page, 'pages/package/list')).toBeVisible()

  await skipTapGuards(page)
  await page.goto('/#/pages/my/coupon')
  const wallet = pageOf(page, 'pages/my/coupon')
  // The coupon is in a folded group, so its text is visible only after this tap.
  await wallet
    .getByRole('button', { name: /展开剩余的/ })
    .first()
    .click()
  await expect(wallet.getByText('满299可用')).toBeVisible()

  // The group is still open when the user returns from the coupon's page.
  await cardOf(page, 'pages/my/coupon', /满299可用/)
    .getByRole('button', { name: '去使用' })
    .click()
  await expect(pageOf(page, 'pages/shangpin/shangpin_coupon')).toBeVisible()
  // Registered before going back, so that a quick reply is not missed. Without waiting for the
  // reply, the last check could pass on the old list, before new data had a chance to fold the
  // group.
  const isLoaded = page.waitForResponse(/v2coupon\.usercoupon/)
  await goBack(page)
  await isLoaded
  await expect(wallet.getByText('满299可用')).toBeVisible()
})
