import type { Locator, Page } from '@playwright/test'
import { OrderStatus } from '../src/contract/codes'
import { expect, goBack, pageOf, test } from './phone'

const LIST = 'pages/order/my_order'
const DETAILS = 'pages/order/order_details'
const RESULT = 'pages/order/pay_result'

const cardOf = (page: Page, goods: string) =>
  pageOf(page, LIST).locator('.order-card').filter({ hasText: goods })
const button = (place: Locator, name: string) => place.getByRole('button', { name, exact: true })

test.beforeEach(async ({ backend, page }) => {
  await backend.signIn(page)
  await page.goto(`/#/${LIST}`)
})

test('an order with a cancelled payment is paid from the order list', async ({ page }) => {
  const SCARF = '晚霞桑蚕丝渐染长巾'
  await button(cardOf(page, SCARF), '去支付').click()
  const details = pageOf(page, DETAILS)
  await expect(details.getByText(/订单还剩 00:2\d:\d\d 自动关闭/)).toBeVisible()
  await button(details, '立即支付').click()
  await page.getByRole('button', { name: '微信支付' }).click()
  await button(page.getByRole('dialog', { name: '微信支付' }), '取消支付').click()

  const result = pageOf(page, RESULT)
  await expect(result.getByText('支付失败')).toBeVisible()
  await goBack(page)
  await button(cardOf(page, SCARF), '去支付').click()
  await button(details, '立即支付').click()
  await page.getByRole('button', { name: '支付宝' }).dblclick()
  await button(page.getByRole('dialog', { name: '支付宝' }), '确认支付').click()
  await expect(result.getByText('支付成功')).toBeVisible()

  // The list that opened the order shows it as paid.
  await goBack(page)
  await expect(cardOf(page, SCARF).getByText('待发货')).toBeVisible()
  await expect(button(cardOf(page, SCARF), '去支付')).toHaveCount(0)
})

test('an order that was paid on another phone is shown as paid', async ({ page, backend }) => {
  await pageOf(page, LIST).getByRole('tab', { name: '待付款' }).click()
  await button(cardOf(page, '晚霞桑蚕丝渐染长巾'), '去支付').click()
  const details = pageOf(page, DETAILS)
  await button(details, '立即支付').click()
  const ids = new URLSearchParams(page.url().split('?')[1]).get('id')
  const payment = (await backend.post('/api?method=user.pay&token=journey_login', {
    ids,
    payment_code: 'alipay',
  })) as { data: { notify_url: string } }
  await backend.post(new URL(payment.data.notify_url).pathname)

  await page.getByRole('button', { name: '微信支付' }).click()
  await expect(page.getByText('订单已支付')).toBeVisible()
  await expect(details.getByText('待发货')).toBeVisible()
})

test('the terms of a deposit are shown at once, also without a network', async ({
  page,
  backend,
  context,
}) => {
  const { data } = (await backend.post('/api?method=v2order.create&token=journey_login', {
    uship_id: 1,
    init_ts: 1,
    order_type: 1,
    goodsinfo: { 0: { merchant_id: 102, products: { 0: { product_id: 230801, nums: 1, ship_method: 1 } } } },
  })) as { data: { order_id: string } }
  await page.goto(`/#/${DETAILS}?id=${data.order_id}`)
  const payDeposit = button(pageOf(page, DETAILS), '付定金')
  await expect(payDeposit).toBeVisible()
  await context.setOffline(true)
  await payDeposit.click()
  await expect(page.getByRole('alertdialog', { name: '定金不可退' })).toBeVisible()
})

test('an order is cancelled with a reason that the user has typed', async ({ page, backend }) => {
  const SCARF = '晚霞桑蚕丝渐染长巾'
  await pageOf(page, LIST).getByRole('tab', { name: '待付款' }).click()
  await cardOf(page, SCARF).getByText(SCARF).click()
  const details = pageOf(page, DETAILS)
  await button(details, '取消订单').click()
  const sheet = page.getByRole('dialog', { name: '取消订单' })
  await sheet.getByRole('radio', { name: '其他原因' }).click()
  await button(sheet, '确定').click()
  await expect(page.getByText('请输入取消原因')).toBeVisible()
  await sheet.getByLabel('其他原因').last().fill('想换成蓝色')

  // A refusal does not change the order.
  await backend.post('/dev/faults', [{ method: 'order.cancel', kind: 'refuse', times: 1 }])
  await button(sheet, '确定').click()
  await expect(details.getByText('待付款')).toBeVisible()
  await button(details, '取消订单').click()
  await sheet.getByLabel('其他原因').last().fill('想换成蓝色')
  await button(sheet, '确定').click()

  await expect(cardOf(page, SCARF).getByText('已取消').first()).toBeVisible()
  await cardOf(page, SCARF).getByText(SCARF).click()
  await expect(details.getByText('想换成蓝色')).toBeVisible()
})

test('the right order is cancelled if the user has tapped the wrong one just before', async ({
  page,
  backend,
}) => {
  await backend.post('/api?method=v2order.create&token=journey_login', {
    uship_id: 1,
    init_ts: 1,
    order_type: 1,
    goodsinfo: { 0: { merchant_id: 101, products: { 0: { product_id: 100301, nums: 1, ship_method: 1 } } } },
  })
  await pageOf(page, LIST).getByRole('tab', { name: '待付款' }).click()
  const cancelButtons = button(pageOf(page, LIST), '取消订单')
  await expect(cancelButtons).toHaveCount(2)
  await cancelButtons.evaluateAll((buttons: HTMLElement[]) => buttons.forEach((one) => one.click()))
  await button(page.getByRole('dialog', { name: '取消订单' }), '确定').click()
  await expect(cardOf(page, '晚霞桑蚕丝渐染长巾')).toHaveCount(0)
  await expect(cardOf(page, '月白三才盖碗')).toBeVisible()
})

test('a double tap confirms the receipt of goods once, and the list keeps its position', async ({ page }) => {
  const LETTERS = '见字如面信笺套装'
  const card = cardOf(page, LETTERS)
  const top = async () => (await card.boundingBox())!.y
  await card.scrollIntoViewIfNeeded()

  const confirmations: unknown[] = []
  page.on('request', (request) => {
    if (request.url().includes('order.confirm')) confirmations.push(request)
  })
  const before = await top()
  await button(card, '确认收货').click()
  const question = page.getByRole('alertdialog', { name: '温馨提示' })
  await button(question, '确定').dblclick()
  await expect(question).toHaveCount(0)
  await expect(card.getByText('待评价')).toBeVisible()
  expect(await top()).toBe(before)
  expect(confirmations).toHaveLength(1)

  await card.getByText(LETTERS).click()
  await expect(button(pageOf(page, DETAILS), '评价')).toBeVisible()
  await goBack(page)
  await expect(card).toBeVisible()
  expect(await top()).toBe(before)
})

test('the goods of an old order can be bought again', async ({ page }) => {
  const GOODS = '雨后苔痕藤条香薰'
  await cardOf(page, GOODS).getByText(GOODS).click()
  await pageOf(page, DETAILS).getByText(GOODS).click()
  const goods = pageOf(page, 'pages/shangpin/shangpin_details')
  await button(goods, '立即购买').last().click()
  await button(goods, '确定').click()
  await expect(pageOf(page, 'pages/order/edit_order').getByText(GOODS)).toBeVisible()
})

test('a code is shown as used within seconds after a clerk has scanned it', async ({ page, backend }) => {
  const CLASS = '拉坯体验课'
  await button(cardOf(page, CLASS), '核销码').click()
  const details = pageOf(page, DETAILS)
  await expect(details.getByRole('img', { name: '核销二维码' })).toBeVisible()
  await expect(details.getByText('请凭二维码取货')).toBeVisible()
  const order_id = new URLSearchParams(page.url().split('?')[1]).get('id')
  await backend.post('/dev/order', { order_id, status: OrderStatus.collected })
  await expect(details.getByText('已核销')).toBeVisible()
  await expect(details.getByText('请凭二维码取货')).toHaveCount(0)
})
