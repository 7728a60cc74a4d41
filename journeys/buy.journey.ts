/*
 * Covers buying from the item page to the paid order, with the failures that can occur on the way:
 * lost replies, double taps, no network, an ended login and sold-out goods. Most tests go through
 * buyNow, which ends at a checkout ready to submit, then submitOrder and paySheet. The number of
 * orders at the backend, fetched by separate requests, shows whether an order was placed twice.
 * Other tests check what the checkout remembers, and for which user and window.
 */
import type { Locator, Page } from '@playwright/test'
import { expect, goBack, isContractOnly, pageOf, signInByCode, test } from './phone'

const TEAPOT = 1001
const INCENSE = 1605
const goodsPage = (id: number) => `/#/pages/shangpin/shangpin_details?id=${id}`
const GOODS = goodsPage(TEAPOT)

const checkout = (page: Page) => pageOf(page, 'pages/order/edit_order')
const submitButton = (page: Page) => checkout(page).getByRole('button', { name: '提交订单' })
/**
 * Removes all white space, since the parts of an amount may be laid out separately. It reads once,
 * so an amount that may still change has to be polled.
 */
const amount = async (place: Locator) => (await place.innerText()).replace(/\s/g, '')

async function confirmSku(page: Page) {
  const goods = pageOf(page, 'pages/shangpin/shangpin_details')
  await goods.getByRole('button', { name: '立即购买' }).last().click()
  await goods.getByRole('button', { name: '确定' }).click()
}

async function buyNow(page: Page, goods = TEAPOT) {
  await page.goto(goodsPage(goods))
  await confirmSku(page)
  // Callers can read the price or submit at once, because the checkout is ready when this returns.
  await expect(submitButton(page)).toBeEnabled()
}

/**
 * Only asks for payment. Whether the payment sheet opens is left to the caller, since some tests
 * expect an error instead.
 */
async function submitOrder(page: Page) {
  await submitButton(page).click()
  await page.getByRole('alertdialog', { name: '确认支付' }).getByRole('button', { name: '支付' }).click()
}

async function paySheet(page: Page) {
  const sheet = page.getByRole('dialog', { name: '微信支付' })
  await expect(sheet).toBeVisible()
  return sheet
}

/**
 * The part of the backend fixture that the helpers below need.
 */
interface Api {
  post(path: string, body?: unknown): Promise<unknown>
}

/** Submits an order, and loses all replies, also those to the browser's own retries. */
async function submitWithoutReply(page: Page, backend: Api, tap: () => Promise<void>) {
  await backend.post('/dev/faults', [{ method: 'v2order.create', kind: 'lose' }])
  // The check starts together with the tap, so a message that is shown only briefly is not missed.
  await Promise.all([expect(page.getByText('网络错误,请重试')).toBeVisible(), tap()])
  // An empty list removes the fault. Otherwise the next order would lose its replies, too.
  await backend.post('/dev/faults', [])
}

/**
 * Unwraps the data of a reply. The type is only asserted, not checked, and without a token the
 * request is sent as a guest.
 */
async function sendRequest<Data>(backend: Api, method: string, fields: object, token = '') {
  return ((await backend.post(`/api?method=${method}&token=${token}`, fields)) as { data: Data }).data
}

const fetchOrders = (backend: Api, token = 'journey_login') =>
  sendRequest<{ count: number }>(backend, 'order.getorderlist', { status: 1, page: 1, limit: 50 }, token)

test('a new user signs in, buys with the best coupons, pays and finds the order', async ({
  page,
  backend,
}) => {
  await page.goto(GOODS)
  // A guest is sent to the login here, and must arrive at the checkout with the chosen goods
  // afterwards.
  await confirmSku(page)
  await signInByCode(page, backend, '13912345678')
  await expect(submitButton(page)).toBeEnabled()

  await checkout(page).getByRole('button', { name: '+添加新地址' }).click()
  const editor = pageOf(page, 'topic/setting/add_address')
  await editor.getByLabel('手机号码').fill('139 1234 5678')
  await editor.getByRole('button', { name: '所在地区' }).click()
  await editor.getByRole('option', { name: '浙江省' }).click()
  // The cities must have followed the chosen province before the region is confirmed.
  await expect(editor.getByRole('option', { name: '杭州市' })).toBeVisible()
  await editor.getByRole('button', { name: '确定' }).click()
  await editor.getByLabel('详细地址').fill('龙井路 1 号')
  await editor.getByLabel('收货人').fill('Alexander Montgomery')
  // Holds back the reply to keep the form in the middle of saving while the next key is pressed.
  // Calling the returned function lets the save finish.
  const reply = await backend.hold('user.saveusership')
  await editor.getByLabel('收货人').press('Enter')
  // A change would be shown, but not saved.
  await page.keyboard.press('Backspace')
  await expect(editor.getByLabel('收货人')).toHaveValue('Alexander Montgomery')
  await reply()

  await expect(checkout(page).getByText(/浙江省 杭州市 .*龙井路 1 号/)).toBeVisible()
  await expect(checkout(page).getByText('Alexander Montgomery', { exact: true })).toBeVisible()
  await expect(submitButton(page)).toBeEnabled()
  // 368 less a coupon for new users of 30 and the red packet of 8.80.
  const payable = checkout(page).locator('.submit-bar .price .read-out')
  // Polled, because a single read could catch the total before the coupons are taken off.
  await expect.poll(() => amount(payable)).toBe('¥329.20')

  await submitOrder(page)
  const sheet = await paySheet(page)
  expect(await amount(sheet.locator('.price .read-out'))).toBe('¥329.20')
  await sheet.getByRole('button', { name: '确认支付' }).click()
  await expect(pageOf(page, 'pages/order/pay_result').getByText('支付成功')).toBeVisible()

  await page.getByRole('button', { name: '查看订单' }).click()
  const order = pageOf(page, 'pages/order/my_order').locator('.order-card')
  await expect(order).toContainText('待发货')
  await order.click()
  const details = pageOf(page, 'pages/order/order_details')
  await expect(details.getByText('您的宝贝正在打包中~')).toBeVisible()
  expect(await amount(details.locator('.total dd .read-out'))).toBe('¥329.20')

  // Going back leads to the orders and then to the item, not to the checkout.
  for (const place of ['pages/order/my_order', 'pages/shangpin/shangpin_details']) {
    await goBack(page)
    await expect(pageOf(page, place)).toBeVisible()
  }
})

test('a double tap, a lost reply and a reload place only one order', async ({ page, backend }) => {
  await backend.signIn(page)
  // The tests compare with this number, so it does not matter how many orders the user already
  // has.
  const { count } = await fetchOrders(backend)
  await buyNow(page)
  await submitWithoutReply(page, backend, async () => {
    // Both the submit button and the confirmation are tapped twice, and no reply arrives.
    await submitButton(page).dblclick()
    await page.getByRole('button', { name: '支付', exact: true }).dblclick()
  })
  // This attempt gets its reply and must lead to payment of the order that already exists.
  await submitOrder(page)
  await paySheet(page)
  // Reloading with the payment sheet open must lead to the orders, not back to a checkout that
  // could submit again.
  await page.reload()
  const waiting = pageOf(page, 'pages/order/my_order').locator('.order-card')
  await expect(waiting.filter({ hasText: '听山青釉提梁壶' })).toContainText('待付款')
  expect((await fetchOrders(backend)).count).toBe(count + 1)
})

test('the same purchase replaces an order whose reply was lost; another purchase does not', async ({
  page,
  backend,
}) => {
  await backend.signIn(page)
  const { count } = await fetchOrders(backend)
  await buyNow(page)
  const payable = checkout(page).locator('.submit-bar .price .read-out')
  // The price before any order is placed, to compare with the later attempt.
  const agreed = await amount(payable)
  await submitWithoutReply(page, backend, () => submitOrder(page))
  // Leaves the app, so that the next purchase starts it afresh instead of only changing its route.
  await page.goto('about:blank')
  await buyNow(page, INCENSE)
  // The order exists at the backend although the browser never got the reply. Opening a checkout
  // for other goods must leave it alone.
  expect((await fetchOrders(backend)).count).toBe(count + 1)
  await page.goto('about:blank')
  await buyNow(page)
  // The price must be the same again, even if the unanswered order had used up a coupon.
  expect(await amount(payable)).toBe(agreed)
  await submitOrder(page)
  await paySheet(page)
  // Still only one more than at the start: the new order has taken the place of the unanswered
  // one.
  expect((await fetchOrders(backend)).count).toBe(count + 1)
})

test('errors at the checkout are shown, and no input is lost', async ({ page, backend }) => {
  await backend.signIn(page)
  await buyNow(page)
  const memo = checkout(page).getByLabel('买家留言：')
  await memo.fill('请轻放')

  await page.context().setOffline(true)
  await Promise.all([expect(page.getByText('网络错误,请重试')).toBeVisible(), submitOrder(page)])
  await page.context().setOffline(false)

  // Ends the login at the backend only. The page learns of it when it submits.
  await sendRequest(backend, 'user.logout', {}, 'journey_login')
  await submitOrder(page)
  await signInByCode(page, backend, '13800000001')
  await expect(submitButton(page)).toBeEnabled()
  // The login must lead back to the same checkout, with the message still filled in.
  await expect(memo).toHaveValue('请轻放')

  // Another user buys the last pieces.
  await backend.post('/dev/stock', { sku: 100101, stock: 0 })
  await submitOrder(page)
  const refusal = page.getByRole('alertdialog', { name: /库存不足/ })
  await refusal.getByRole('button', { name: '确认' }).click()
  // The reason stays on the page after the dialog is closed.
  await expect(checkout(page).getByRole('alert')).toContainText('库存不足')
  // Only the trial backend reports that repeating the request is pointless.
  if (isContractOnly) return
  await checkout(page).getByRole('button', { name: '重新选择' }).click()
  await expect(pageOf(page, 'pages/shangpin/shangpin_details')).toBeVisible()
})

test("the next user of the phone does not see the previous user's purchase", async ({ page, backend }) => {
  await backend.signIn(page)
  await buyNow(page)
  await checkout(page).getByLabel('买家留言：').fill('请轻放')
  await sendRequest(backend, 'user.logout', {}, 'journey_login')
  await submitOrder(page)
  // Signs in with another number than the test above, and here the purchase must be gone.
  await signInByCode(page, backend, '13912345678')
  await expect(checkout(page).getByText('没有待结算的商品')).toBeVisible()
  await buyNow(page)
  // A new purchase must not bring back the message or the address of the previous user.
  await expect(checkout(page).getByLabel('买家留言：')).toHaveValue('')
  await expect(checkout(page).getByText('+添加新地址')).toBeVisible()
})

test('an invoice saved after a reload is used by the checkout, and filled in again after it was cancelled', async ({
  page,
  backend,
}) => {
  await backend.signIn(page)
  await buyNow(page)
  await checkout(page).getByText('发票信息').click()
  const invoice = pageOf(page, 'pages/order/invoice')
  await expect(invoice).toBeVisible()
  // The reload discards the checkout that opened this page, yet the saved invoice has to reach it.
  await page.reload()
  await invoice.getByLabel('个人名称').fill('沈知微')
  await invoice.getByRole('button', { name: '保存' }).click()
  const openInvoice = checkout(page).getByRole('button', { name: '发票信息' })
  await expect(openInvoice).toContainText('沈知微')
  await openInvoice.click()
  await invoice.getByRole('button', { name: '取消开票' }).click()
  await expect(openInvoice).not.toContainText('沈知微')
  await openInvoice.click()
  // Cancelling takes the invoice off the order, but what was typed is kept for the next time.
  await expect(invoice.getByLabel('个人名称')).toHaveValue('沈知微')
})

test('each window keeps the goods of its own checkout', async ({ page, context, backend }) => {
  await backend.signIn(page)
  await buyNow(page)
  // Pages of one context share cookies and local storage. The later checkout of incense must still
  // not replace the teapot in the first window.
  const other = await context.newPage()
  await backend.signIn(other)
  await buyNow(other, INCENSE)
  await page.reload()
  await expect(checkout(page).getByText('提梁壶').first()).toBeVisible()
})
