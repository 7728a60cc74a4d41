import type { Locator, Page } from '@playwright/test'
import { expect, isContractOnly, skipTapGuards, test } from './phone'

const topPage = (page: Page) => page.locator('.page.is-open:not([inert], :has(~ .is-entering))')
const button = (within: Page | Locator, name: string | RegExp) =>
  within.getByRole('button', { name, exact: true }).first()

interface Checkout {
  from: string
  /** The last tap opens the page to test. */
  taps: (string | RegExp)[]
  fields?: Record<string, string>
  /** Text that is shown when everything has loaded. */
  shows: string
}

const DISH = 'id=2010002&merchant_id=201&ship_method'
const buyNow = { taps: ['立即购买'], shows: '¥62.80' }
const checkouts = {
  meal: { ...buyNow, from: `pages/food/dish_detail?${DISH}=5` },
  'old meal': { ...buyNow, from: `pages/food/shangpin_detail?${DISH}=5` },
  point: {
    ...buyNow,
    from: `pages/food/dish_detail?${DISH}=9&fixed_set=1&fpid=1&_version=v2`,
    shows: '¥63.80',
  },
  delivery: {
    from: 'pages/food/dish_home?s_id=201&selectShipMethod=9',
    taps: ['荷叶东坡肉 加入购物车', '去结算'],
    shows: '¥39.30',
  },
  room: { from: 'pages/hotel/home?s_id=301', taps: [/^听雨大床房 1张/, '订'], shows: '支付宝' },
  card: {
    from: 'b2b/my_exchange/my_exchange',
    fields: { 卡号: 'DY26010101', 卡密: '26010101' },
    taps: ['确认兑换'],
    shows: '沈知微',
  },
  cart: { from: 'pages/tab/tab', taps: ['购物车'], shows: '¥1060.00' },
} satisfies Record<string, Checkout>
type Name = keyof typeof checkouts

async function open(page: Page, { from, fields = {}, taps }: Checkout, beforeLast?: () => Promise<unknown>) {
  await page.goto(`/#/${from}`)
  for (const [label, text] of Object.entries(fields)) await topPage(page).getByLabel(label).fill(text)
  for (const name of taps) {
    await expect(button(topPage(page), name)).toBeEnabled()
    if (name === taps.at(-1)) await beforeLast?.()
    await skipTapGuards(page)
    await button(topPage(page), name).click()
  }
}

test.beforeEach(({ backend, page }) => backend.signIn(page))

/**
 * `words`: the error message on the page. Without it, the page has none, because the phone still has the data from an
 * earlier request.
 */
const failures: [Name, method: string, words?: string][] = [
  ['meal', 'v2coupon.usercoupon', '优惠券加载失败'],
  ['point', 'v2coupon.usercoupon', '优惠券加载失败'],
  ['cart', 'v2coupon.usercoupon', '优惠券加载失败'],
  ['meal', 'user.info'],
  ['point', 'user.info'],
  ['delivery', 'user.getusership', '收货地址加载失败'],
  ['card', 'user.getusership', '收货地址加载失败'],
  ['room', 'payments.getlist', '支付方式加载失败'],
]
for (const [name, method, words] of failures)
  test(`${name}: an error of ${method} is not treated as an empty list`, async ({ page, backend }) => {
    await open(page, checkouts[name], () => backend.post('/dev/faults', [{ method, kind: 'refuse' }]))
    if (words) {
      await expect(topPage(page).getByText(words)).toBeVisible()
      await backend.post('/dev/faults', [])
      await button(topPage(page), '重试').click()
      await expect(topPage(page).getByText(words)).toBeHidden()
    }
    await expect(topPage(page)).toContainText(checkouts[name].shows)
  })

/** `next`: what the user does after the lost reply. By default they reload. */
const lostReplies: [
  Name,
  method: string,
  submit: string,
  confirm: string,
  next?: 'chosen again' | 'changed',
][] = [
  ['delivery', 'foodsorder.create', '去支付', '支付'],
  // The lost order has emptied the cart: the user fills it again.
  ['delivery', 'foodsorder.create', '去支付', '支付', 'chosen again'],
  ['old meal', 'v2order.create', '去支付', '支付'],
  ['point', 'foodsorder.create', '提交订单', '确认并提交'],
  // The user orders before the server has replied to the pre-order that cancels the lost order.
  ['meal', 'foodsorder.create', '去支付', '支付', 'changed'],
]
for (const [name, method, submit, confirm, next] of lostReplies)
  test(`${name}${next ? `, ${next}` : ''}: an order whose reply was lost is placed again at the same price`, async ({
    page,
    backend,
  }) => {
    test.skip(isContractOnly, 'Only the trial backend knows to which purchase an order belongs.')
    const { shows } = checkouts[name]
    const order = async () => {
      await expect(topPage(page).locator('.submit-bar')).toContainText(shows)
      await button(topPage(page), submit).click()
      await button(page.getByRole('alertdialog'), confirm).click()
    }
    await open(page, checkouts[name])
    await backend.post('/dev/faults', [{ method, kind: 'lose' }])
    await order()
    await expect(page.getByText('网络错误,请重试')).toBeVisible()
    await backend.post('/dev/faults', next === 'changed' ? [{ method: 'foodsorder.pre', kind: 'slow' }] : [])
    const preOrderReply = page.waitForResponse(/order\.pre/)
    if (next === 'chosen again') {
      await page.goto('about:blank')
      await open(page, checkouts[name])
    } else if (next === 'changed') {
      for (const way of ['堂食', '自提']) await page.getByRole('radio', { name: way }).click()
    } else await page.reload()
    await order()
    const payment = page.getByRole('dialog', { name: '微信支付' })
    await expect(payment).toContainText(shows.slice(1))
    await preOrderReply
    await button(payment, '确认支付').click()
    await expect(page.getByRole('heading', { name: '支付成功' })).toBeVisible()
  })
