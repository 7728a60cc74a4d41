/*
 * Drives the after-sales flow in a browser: a return with refund, an exchange, a refused refund
 * and a claim on a used ticket. The helpers follow the pages in order: fillInClaim goes from the
 * order details to a completed form, submitClaim from the form to the new claim, and sendBack
 * enters the parcel that returns the goods. The hook before the tests opens the details of an
 * order for the bowl, and the helpers need such a page to be open when they start. Locators are
 * resolved anew at each use, so one for a claim still works after the user has left that page and
 * come back.
 */
import type { Page } from '@playwright/test'
import { OrderStatus } from '../src/contract/codes'
import type { ListedOrder } from '../src/contract/order'
import { expect, goBack, pageOf, test } from './phone'

const DETAILS = 'pages/order/order_details'
const FORM = 'pages/order/after_sales/commit'
const RESULT = 'pages/order/after_sales/result'
const CASES = 'pages/my/sale'
const CASE = 'pages/order/refund_status'
const PARCEL = 'pages/order/after_sales/return_address'

/** The first line of the order has two pieces at ¥39 each. */
const BOWL = '一人食青花饭碗'
const PHOTO =
  'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mP8z8BQDwAEhQGAhKmMIQAAAABJRU5ErkJggg=='

/** Fills in the form for the first line of the order. */
async function fillInClaim(page: Page, kind: string, reason: string, description: string) {
  const details = pageOf(page, DETAILS)
  await details.getByRole('button', { name: '申请售后' }).first().click()
  await details.getByRole('radio', { name: kind, exact: true }).click()
  await details.getByRole('button', { name: '下一步' }).click()

  const form = pageOf(page, FORM)
  // The first tap submits a form without a reason on purpose: the message must appear before the
  // reason is chosen.
  await form.getByRole('button', { name: '立即提交' }).click()
  await expect(page.getByText('请选择申请理由')).toBeVisible()
  await form.getByRole('button', { name: /申请原因/ }).click()
  await form.getByRole('radio', { name: reason }).click()
  await form.getByRole('button', { name: '确定' }).click()
  await form.getByLabel('问题描述').fill(description)
  // Waiting starts before the tap, because an event that fires while nobody listens is lost. The
  // promise is awaited only after the tap.
  const chooser = page.waitForEvent('filechooser')
  await form.getByRole('button', { name: '添加图片' }).click()
  await (
    await chooser
  ).setFiles({ name: 'a.png', mimeType: 'image/png', buffer: Buffer.from(PHOTO, 'base64') })
  // The form is returned only once the picture is listed, so that a caller cannot submit before it
  // has been added.
  await expect(form.getByRole('button', { name: '图片1' })).toBeVisible()
  return form
}

async function submitClaim(page: Page) {
  // The double tap sends two taps in quick succession, and the flow must still go on from the
  // result page.
  await pageOf(page, FORM).getByRole('button', { name: '立即提交' }).dblclick()
  await pageOf(page, RESULT).getByRole('button', { name: '查看详情' }).click()
  // Takes the top card for the claim just made. The test of a refused claim relies on this order:
  // its second claim has to be listed above the first.
  await pageOf(page, CASES).locator('.claim-card').first().click()
  return pageOf(page, CASE)
}

async function makeClaim(page: Page, kind: string, reason: string) {
  await fillInClaim(page, kind, reason, '碗口有一处磕碰')
  return submitClaim(page)
}

async function sendBack(page: Page) {
  await pageOf(page, CASE).getByRole('button', { name: '填写回寄信息' }).click()
  const parcel = pageOf(page, PARCEL)
  // Confirming without a carrier must show the message, so this comes before the choice.
  await parcel.getByRole('button', { name: '确定' }).click()
  await expect(page.getByText('请选择快递公司')).toBeVisible()
  await parcel.getByRole('button', { name: /快递公司/ }).click()
  await parcel.getByRole('radio', { name: '京东快递' }).click()
  // The sheet has a confirm button with the same name as the one of the page. The search is
  // therefore limited to the sheet, and the sheet must be gone before the page's own button is
  // tapped below.
  const sheet = parcel.getByRole('dialog')
  await sheet.getByRole('button', { name: '确定' }).click()
  await expect(sheet).toHaveCount(0)
  await parcel.getByLabel(/快递单号/).fill('JD20261')
  await parcel.getByRole('button', { name: '确定' }).click()
}

test.beforeEach(async ({ backend, page }) => {
  await backend.signIn(page)
  await backend.post('/dev/settings', { shopAnswersIn: 2 })
  // Finds the order by the name of its goods, so that no order number has to be written down here.
  const orders = (await backend.post('/api?method=order.getorderlist&token=journey_login', {
    goods_name: BOWL,
    page: 1,
    limit: 1,
  })) as { data: { list: ListedOrder[] } }
  // The backend must know such an order: with an empty list this line throws, and each test in the
  // file fails.
  const { order_id: id, merchant_id } = orders.data.list[0]!
  await page.goto(`/#/${DETAILS}?id=${id}&merchant_id=${merchant_id}`)
})

test('returning one of two pieces refunds exactly its price', async ({ page }) => {
  const claim = await makeClaim(page, '退货退款', '商品有瑕疵')
  await expect(claim.getByText('请寄回商品')).toBeVisible()
  await sendBack(page)
  await expect(claim.getByText('JD20261')).toBeVisible()
  // One of two pieces at ¥39 is returned, so the refund is 39.00 and not the 78.00 of the whole
  // line.
  await expect(claim.getByText('退款 ¥39.00 已原路退回')).toBeVisible()
  await claim.getByRole('button', { name: /退款完成/ }).click()
  await expect(pageOf(page, 'pages/order/after_sales/history').getByText('退货退款数量：1')).toBeVisible()

  // The list shows the claim, too, and the other piece can still be claimed.
  await goBack(page)
  await goBack(page)
  await expect(pageOf(page, CASES).getByText('退款完成').first()).toBeVisible()
  // This step leads from the list of claims straight to the order details: the form and the result
  // page are no longer in between.
  await goBack(page)
  await pageOf(page, DETAILS).getByRole('button', { name: '申请售后' }).first().click()
  await pageOf(page, DETAILS).getByRole('button', { name: '下一步' }).click()
  // Two pieces less the returned one leave one to claim.
  await expect(pageOf(page, FORM).getByText('可申请数量：1')).toBeVisible()
})

test('an exchanged piece is sent in an order of its own', async ({ page }) => {
  const claim = await makeClaim(page, '换货', '运输中损坏')
  // Nothing checks the shop's consent first: the first tap in sendBack waits until its button
  // appears.
  await sendBack(page)
  await expect(claim.getByText('换货完成')).toBeVisible()
  await expect(claim.getByText('商家回寄物流订单')).toBeVisible()
  await page.goto('/#/pages/order/my_order')
  // The exchanged piece is expected in the topmost order with the bowl, already on its way to the
  // user.
  const order = pageOf(page, 'pages/order/my_order').locator('.order-card').filter({ hasText: BOWL }).first()
  await expect(order.getByText('待收货')).toBeVisible()
  await order.getByText(BOWL).click()
  await expect(pageOf(page, DETAILS).getByText('换货原单号')).toBeVisible()
})

test('a colour that does not suit is exchanged for the one that the user names', async ({
  page,
  backend,
}) => {
  // This test needs goods with named colours, so it leaves the order of the hook aside and creates
  // one of its own.
  const { data } = (await backend.post('/api?method=v2order.create&token=journey_login', {
    uship_id: 1,
    init_ts: 1,
    order_type: 1,
    goodsinfo: { 0: { merchant_id: 101, products: { 0: { product_id: 100301, nums: 1, ship_method: 1 } } } },
  })) as { data: { order_id: string } }
  // The statuses are posted one after the other, so the order is shipped before it is received.
  for (const status of [OrderStatus.toShip, OrderStatus.received])
    await backend.post('/dev/order', { order_id: data.order_id, status })
  await page.goto(`/#/${DETAILS}?id=${data.order_id}`)
  // This description complains about the colour but names no other one, so the form must ask for
  // it instead of submitting.
  const form = await fillInClaim(page, '换货', '规格不合适', '颜色太浅了')
  await form.getByRole('button', { name: '立即提交' }).click()
  await expect(page.getByText('请在问题描述中只写想换的规格，如“豆青”')).toBeVisible()
  // Replaces the whole description. The reason and the picture stay in the form, so it can be
  // submitted right away.
  await form.getByLabel('问题描述').fill('颜色太浅了，想换豆青')
  const claim = await submitClaim(page)
  await expect(claim.getByText('商家已同意换成“豆青”')).toBeVisible()
  await sendBack(page)
  await expect(claim.getByText('换货完成')).toBeVisible()
  await page.goto('/#/pages/order/my_order')
  const order = pageOf(page, 'pages/order/my_order').locator('.order-card').first()
  await expect(order.getByText('规格:豆青')).toBeVisible()
})

test("a refused claim shows the shop's reason, and the user can make another one", async ({ page }) => {
  const claim = await makeClaim(page, '仅退款', '多拍、错拍、不想要')
  await expect(claim.getByText('商家未同意')).toBeVisible()
  await expect(claim.getByText('请申请退货退款')).toBeVisible()
  // An absent button proves something only on a loaded page, which the two checks above ensure.
  await expect(claim.getByRole('button', { name: '取消申请' })).toHaveCount(0)
  await goBack(page)
  await goBack(page)
  await makeClaim(page, '退货退款', '七天无理由退货')
  // The same locator now shows the second claim.
  await expect(claim.getByText('请寄回商品')).toBeVisible()
})

test('a used ticket of three can be claimed by its day of use', async ({ page, backend }) => {
  const orders = (await backend.post('/api?method=order.getorderlist&token=journey_login', {
    goods_name: '匠人开放日通票',
    page: 1,
    limit: 1,
  })) as { data: { list: ListedOrder[] } }
  const { order_id: id, merchant_id } = orders.data.list[0]!
  await page.goto(`/#/${DETAILS}?id=${id}&merchant_id=${merchant_id}`)
  const details = pageOf(page, DETAILS)
  await expect(details.getByText('部分核销')).toBeVisible()
  await details.getByRole('button', { name: '申请售后' }).click()
  await details.getByRole('radio', { name: '已核销' }).click()
  await details.getByRole('button', { name: '下一步' }).click()
  await expect(page.getByText('请选择需退款核销记录').last()).toBeVisible()
  await details.getByRole('radio', { name: /核销时间.*可申请1/ }).click()
  // The same button showed a message above while no record was chosen; with a record it opens the
  // form.
  await details.getByRole('button', { name: '下一步' }).click()
  await expect(pageOf(page, FORM).getByText('可申请数量：1')).toBeVisible()
})
