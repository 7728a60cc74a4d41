import type { Page } from '@playwright/test'
import { expect, pageOf, skipTapGuards, test } from './phone'

interface Kind {
  address: string
  /** Buttons that lead to the checkout. Those in `submit` lead from there to the payment. */
  choose: (string | RegExp)[]
  submit: (string | RegExp)[]
  /** Message for users who have already bought one. */
  limit?: string
  fill?(page: Page): Promise<unknown>
}

const goods = (id: number) => `pages/shangpin/shangpin_details?id=${id}`
const DISH = 'pages/food/dish_detail?id=2010002&merchant_id=201'

const kinds = {
  goods: { address: goods(1605), choose: ['立即购买', '确定'], submit: ['提交订单', '支付'] },
  deposit: { address: goods(2308), choose: ['支付定金', '确定'], submit: ['提交订单', '同意下单'] },
  team: { address: goods(1005), choose: [/发起拼团/, '确定'], submit: ['提交订单', '支付'] },
  meal: { address: `${DISH}&ship_method=5`, choose: ['立即购买'], submit: ['去支付', '支付'] },
  'meal at a point': {
    address: `${DISH}&ship_method=9&fixed_set=1&fpid=1&_version=v2`,
    choose: ['立即购买'],
    submit: [/^(去支付|提交订单)$/, '确认并提交'],
  },
  room: {
    address: 'pages/hotel/home?s_id=301',
    choose: [/^听雨大床房 1张/, '订'],
    submit: ['立即支付', '支付'],
    async fill(page) {
      await page.getByLabel('入住人').fill('沈知微')
      await page.getByLabel('联系电话').fill('13800000001')
      await tap(page, [/预计到店/])
      await page.getByRole('radio', { name: '18:00 前' }).click()
    },
  },
  'coupon pack': {
    address: 'pages/package/detail?id=2',
    choose: [],
    submit: [/立即购买/, '微信支付'],
    limit: '可在我的订单中查看',
  },
} satisfies Record<string, Kind>

const sheet = (page: Page) => page.locator('.phone-sheet.pay')
const result = (page: Page) => pageOf(page, 'pages/order/pay_result')

async function tap(page: Page, names: Kind['choose']) {
  for (const name of names) {
    await skipTapGuards(page)
    const buttons = page.getByRole('button', { name, exact: true }).and(page.locator(':not([inert] *)'))
    await (name === '订' ? buttons.first() : buttons.last()).click()
  }
}

async function order(page: Page, { address, choose, fill, submit }: Kind, refusal?: string) {
  // Another query restarts the app.
  await page.goto(`/?at=${Date.now()}#/${address}`)
  await tap(page, choose)
  await fill?.(page)
  await tap(page, submit)
  await expect(refusal ? page.getByText(refusal) : sheet(page)).toBeVisible()
}

async function payWithoutReply(page: Page) {
  await new Promise((paid) => {
    void page
      .route(/\/pay\/[^/]+$/, (report) => report.fetch().then(paid), { times: 1 })
      .then(() => tap(page, ['确认支付']))
  })
}

test.beforeEach(({ page, backend }) => backend.signIn(page))

for (const [name, kind] of Object.entries<Kind>(kinds))
  test(`${name}: a reload during the payment shows its result, and the purchase is then complete`, async ({
    page,
  }) => {
    await order(page, kind)
    await payWithoutReply(page)
    await page.reload()
    if (name === 'team') {
      // The result is a dialog over the checkout, which a reload opens again.
      const told = page.getByRole('alertdialog', { name: '支付成功' })
      await expect(told).toBeVisible()
      await page.reload()
      await expect(told).toContainText('实付￥198.00')
      await tap(page, ['拼团详情'])
      await expect(pageOf(page, 'pages-boost/spell_group/spell_group_detail')).toContainText('还差')
    } else await expect(result(page)).toContainText('支付成功')
    await order(page, kind, kind.limit)
  })

for (const name of ['goods', 'coupon pack'] as const)
  test(`${name}: an earlier order does not block a new one after it was paid or has expired`, async ({
    page,
    backend,
  }) => {
    const kind: Kind = kinds[name]
    await order(page, kind)
    await backend.post('/dev/time', { seconds: 86400 })
    await order(page, kind)
    await payWithoutReply(page)
    await order(page, kind, kind.limit)
  })

for (const name of ['goods', 'deposit', 'team'] as const)
  test(`${name}: the result page waits until the server has confirmed the payment`, async ({
    page,
    backend,
  }) => {
    await order(page, kinds[name])
    const release = await backend.hold('notice')
    await tap(page, ['确认支付'])
    await expect(result(page)).toContainText('处理中')
    await release()
    await expect(result(page)).toContainText('支付成功')
  })

test('a payment that arrives after its order has expired is said to be returned', async ({
  page,
  backend,
}) => {
  await order(page, kinds.meal)
  await backend.post('/dev/time', { seconds: 3600 })
  await tap(page, ['确认支付'])
  await expect(result(page)).toContainText('刚付的款项将原路退回')
})

const ofSeveralShops: Kind = {
  address: 'pages/tab/gouwuche',
  choose: ['结算'],
  submit: kinds.goods.submit,
  fill: (page) => page.getByLabel('手机号').fill('13800000001'),
}
for (const [name, kind] of Object.entries({ 'several shops': ofSeveralShops, room: kinds.room }))
  test(`${name}: warns before cancelling an order whose payment is not confirmed yet`, async ({
    page,
    backend,
  }) => {
    await order(page, kind)
    await backend.hold('notice')
    await tap(page, ['确认支付'])
    await expect(result(page)).toContainText('处理中')
    await tap(page, ['查看订单'])
    await pageOf(page, 'pages/order/my_order').getByText('待付款').nth(1).click()
    await expect(page.getByRole('heading', { name: '待付款' })).toBeVisible()
    // Nothing is cancelled as long as the status of the payment cannot be loaded. The app repeats the request once.
    await page.route(/method=order\.details/, (request) => request.abort(), { times: 2 })
    await tap(page, ['取消订单', '确定'])
    await expect(page.getByText('网络错误,请重试')).toBeVisible()
    await tap(page, ['取消订单', '确定'])
    await expect(page.getByRole('alertdialog', { name: '付款正在确认' })).toBeVisible()
  })

test('an order whose reply was lost is kept once it is paid, although the same goods are bought again', async ({
  page,
  backend,
}) => {
  const { address, choose, submit } = kinds.goods
  await page.goto(`/#/${address}`)
  await tap(page, choose)
  await backend.post('/dev/faults', [{ method: 'v2order.create', kind: 'lose' }])
  await tap(page, submit)
  await expect(page.getByText('网络错误,请重试')).toBeVisible()
  const release = await backend.hold('notice')
  await page.goto('/#/pages/order/my_order')
  await pageOf(page, 'pages/order/my_order').getByText('待付款').nth(1).click()
  await expect(page.getByRole('heading', { name: '待付款' })).toBeVisible()
  await tap(page, ['立即支付', '微信支付', '确认支付'])
  await expect(result(page)).toContainText('处理中')
  const paid = page.url()
  await order(page, kinds.goods)
  await release()
  await page.goto(paid)
  await expect(result(page)).toContainText('支付成功')
})

test('the same goods can be ordered again after another phone has paid an order whose reply was lost', async ({
  page,
  backend,
}) => {
  const { address, choose, submit } = kinds.deposit
  await page.goto(`/#/${address}`)
  await tap(page, choose)
  let order_id = ''
  await page.route(/method=v2order\.create/, async (route) => {
    order_id = (await (await route.fetch()).json()).data.order_id
    await route.abort()
  })
  await tap(page, submit)
  await expect(page.getByText('网络错误,请重试')).toBeVisible()
  await page.unroute(/method=v2order\.create/)
  await backend.post('/dev/order', { order_id, status: 2 })
  await page.clock.setSystemTime(Date.now() + 2 * 3_600_000)
  await order(page, kinds.deposit)
})

test('a table waits for its payment after a reload, though the phone could not save that it has paid', async ({
  page,
  backend,
}) => {
  await page.addInitScript(() => {
    const save = Storage.prototype.setItem
    Storage.prototype.setItem = function (key, value) {
      if (key === 'app.sentPayments') throw new DOMException('', 'QuotaExceededError')
      save.call(this, key, value)
    }
  })
  await order(page, { ...kinds.meal, address: `${DISH}&ship_method=6&row_no=A3` })
  const confirmPayment = await backend.hold('notice')
  await tap(page, ['确认支付'])
  await expect(result(page)).toContainText('处理中')
  await page.reload()
  await page.waitForResponse(/order\.details/)
  await confirmPayment()
  await expect(result(page)).toContainText('支付成功')
})

/** A request from before the order, whose reply arrives while the order is being placed. */
const lateReplies: [Kind, ask: (page: Page) => Promise<unknown>, late: RegExp][] = [
  [kinds.goods, (page) => tap(page, [/沈知微/, /沈妈妈/, /沈妈妈/, /沈知微/]), /v2order\.pre/],
  [
    { ...kinds.meal, address: `${DISH}&ship_method=6&row_no=A1` },
    (page) => page.getByRole('radio', { name: '自提' }).click(),
    /v2coupon\.usercoupon/,
  ],
]
for (const [{ address, choose, submit }, sendRequest, late] of lateReplies)
  test(`${submit[0]}: a late reply does not cancel the order that is being placed`, async ({ page }) => {
    await page.goto(`/#/${address}`)
    await tap(page, choose)
    await expect(page.getByRole('button', { name: submit[0] })).toBeEnabled()
    let releaseReply = () => {}
    const isOrdered = new Promise<void>((done) => (releaseReply = done))
    await page.route(late, (route) => isOrdered.then(() => route.continue()), { times: 1 })
    await sendRequest(page)
    await page.route(/order\.create/, async (route) => {
      const response = await route.fetch()
      const preOrderReply = page.waitForResponse(/order\.pre/)
      releaseReply()
      await preOrderReply
      await route.fulfill({ response })
    })
    await tap(page, submit)
    await expect(sheet(page)).toBeVisible()
    await tap(page, ['确认支付'])
    await expect(result(page)).toContainText('支付成功')
  })
