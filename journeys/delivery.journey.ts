/*
 * Orders meals to an address and to a fixed delivery point, and edits the addresses they go to.
 * Amounts and arrival times are read from the checkout before payment and then compared with the
 * payment sheet and the order, so no price is written into the tests. The delivery journey starts
 * with an address outside the area, must be turned away, and goes on with a new one. After payment
 * the server's clock is moved forward to bring the order through its states.
 */
import { expect, goBack, pageOf, skipTapGuards, test } from './phone'
import type { Page } from '@playwright/test'

const POINT = 1
/**
 * Takes the first amount after a ¥ sign: "配送费 ¥6.50" gives 6.5. A text without an amount throws,
 * so a missing price fails the test instead of counting as zero.
 */
const yuan = (text: string | null) => Number(/¥\s*([\d.]+)/.exec(text ?? '')![1])

/** Matches the times, or times one minute later: the restaurant counts from the minute of the payment. */
function orAMinuteLater(times: string) {
  // 11:59~12:29 becomes 12:00~12:30: 11 * 60 + 59 + 1 is 720 minutes, which is 12 hours and 0
  // minutes. The hours are a fraction for most times, 750 / 60 being 12.5, hence the rounding
  // down.
  const later = times.replace(/(\d\d):(\d\d)/g, (time) => {
    const minutes = Number(time.slice(0, 2)) * 60 + Number(time.slice(3)) + 1
    return [minutes / 60, minutes % 60].map((part) => String(Math.floor(part)).padStart(2, '0')).join(':')
  })
  // The times hold only digits, colons and a tilde, none of which has a special meaning here, so
  // they need no escaping.
  return new RegExp(`${times}|${later}`)
}

/**
 * Needs the address editor to be open. The map is in an iframe, so its fields are out of reach for
 * locators of the page itself. The last check waits until the editor has taken over the place;
 * saving earlier could store the old one.
 */
async function pickPlace(page: Page, name: string) {
  await skipTapGuards(page)
  await pageOf(page, 'pages/food/add_address').getByRole('button', { name: /^地址/ }).click()
  const map = page.frameLocator('iframe')
  await map.getByPlaceholder(/搜索小区/).fill(name)
  await map.getByRole('radio', { name }).first().click()
  await map.getByRole('button', { name: '确认地址' }).click()
  await expect(pageOf(page, 'pages/food/add_address').getByRole('button', { name: /^地址/ })).toContainText(
    name,
  )
}

test.beforeEach(async ({ context }) => {
  // Pages that ask for the position get the same one in each run, without a permission prompt.
  await context.grantPermissions(['geolocation'])
  await context.setGeolocation({ latitude: 31.19, longitude: 121.433 })
})

test('an edited meal address is updated after a reload, not added again', async ({ page, backend }) => {
  await backend.signIn(page)
  await page.goto('/#/pages/food/addressList')
  const book = pageOf(page, 'pages/food/addressList')
  const addresses = book.getByRole('listitem')
  const edit = addresses.filter({ hasText: '听雨里' }).getByRole('button', { name: '编辑' })
  await expect(edit).toBeVisible()
  // The count does not wait for anything, so it is taken after a button of the list has appeared.
  // On an empty list it would be 0.
  const before = await addresses.count()
  await edit.click()
  await skipTapGuards(page)
  // The reload drops what the page held in memory. The editor must still know which address it is
  // changing, or saving would add a second one.
  await page.reload()
  const editor = pageOf(page, 'pages/food/add_address')
  await expect(editor.getByRole('button', { name: /^地址/ })).toContainText('听雨里')
  await editor.getByLabel('联系人').fill('沈小满')
  await editor.getByRole('button', { name: '保存' }).click()
  // The new name shows that the list is up to date. Only then does an unchanged count prove that
  // nothing was added.
  await expect(addresses.filter({ hasText: '听雨里' })).toContainText('沈小满')
  await expect(addresses).toHaveCount(before)
})

test("a meal is delivered only within the restaurant's area, for the fee and at the time shown, and can be tracked", async ({
  page,
  backend,
}) => {
  await backend.signIn(page)
  await page.goto('/#/pages/food/dish_home?s_id=201&selectShipMethod=9')
  const menu = pageOf(page, 'pages/food/dish_home')
  await menu.getByRole('button', { name: '荷叶东坡肉 加入购物车' }).click()
  await menu.getByRole('button', { name: '去结算' }).click()
  const checkout = pageOf(page, 'pages/food/dish_edit_order')
  await checkout.getByRole('button', { name: /听雨里/ }).click()

  const book = pageOf(page, 'pages/food/addressList')
  await book.getByRole('listitem').filter({ hasText: '听雨里' }).getByRole('button', { name: '编辑' }).click()
  await pickPlace(page, '老码头')
  const editor = pageOf(page, 'pages/food/add_address')
  await editor.getByRole('button', { name: '保存' }).click()
  await expect(editor).toHaveCount(0)
  // An address outside the area stays in the book but is no button there, so it cannot be chosen
  // for this order. The address at 桂花苑 is one, further down.
  await expect(book.getByRole('button', { name: /老码头/ })).toHaveCount(0)
  await goBack(page)
  await expect(checkout.getByText('该地址超出配送范围，请重新选择')).toBeVisible()
  await skipTapGuards(page)
  await checkout.getByRole('button', { name: '去支付' }).click()
  const question = page.getByRole('alertdialog').filter({ hasText: '请重新选择地址' })
  // Confirming the question leads to the address book, where the journey continues.
  await question.getByRole('button', { name: '确定' }).click()

  await book.getByRole('button', { name: '新增' }).click()
  await pickPlace(page, '桂花苑')
  await editor.getByLabel('门牌号').fill('2 幢 301')
  await editor.getByLabel('联系人').fill('沈知微')
  await editor.getByLabel('手机号').fill('13800000001')
  await editor.getByRole('button', { name: '保存' }).click()
  await book.getByRole('button', { name: /桂花苑/ }).click()
  const arrival = /\d\d:\d\d~\d\d:\d\d/
  const address = checkout.getByRole('button', { name: /桂花苑 2 幢 301/ })
  await expect(address).toContainText(arrival)
  // Kept for the comparison with the paid order. The check above has already waited for the times,
  // so the expression finds a match.
  const [expected] = arrival.exec(await address.innerText())!
  const fee = yuan(await checkout.getByText(/^配送费/).innerText())
  expect(fee).toBeGreaterThan(4)
  const due = yuan(await checkout.getByText(/^待支付/).innerText())

  await skipTapGuards(page)
  await checkout.getByRole('button', { name: '去支付' }).click()
  await page.getByRole('alertdialog', { name: '确认支付' }).getByRole('button', { name: '支付' }).click()
  const payment = page.getByRole('dialog', { name: '微信支付' })
  // The sheet must ask for the amount that the checkout showed as due.
  expect(yuan(await payment.innerText())).toBe(due)
  await payment.getByRole('button', { name: '确认支付' }).click()
  await expect(pageOf(page, 'pages/order/pay_result')).toBeVisible()

  await page.goto('/#/pages/order/my_order?from=food')
  await pageOf(page, 'pages/order/my_order').getByText('荷叶东坡肉').first().click()
  const order = pageOf(page, 'pages/food/order_details')
  const state = order.getByRole('status')
  await expect(state).toHaveText('制作中')
  await expect(order.getByText(orAMinuteLater(expected))).toBeVisible()
  // The order writes two decimals, while the parsed number has lost its zeros: 58.5 is looked for
  // as 58.50.
  await expect(order.getByText('共1件')).toContainText(due.toFixed(2))
  await backend.post('/dev/time', { seconds: 60 })
  // The page checks the status by itself every 15 seconds.
  await expect(state).toHaveText('配送中', { timeout: 20_000 })
  // The courier's number has eleven digits and starts with 1. It is a button, so it can be tapped.
  await expect(order.getByRole('button', { name: /^1\d{10}$/ })).toBeVisible()
  await backend.post('/dev/time', { seconds: 100 })
  // Loads the state at once instead of waiting for the next check by the page.
  await page.reload()
  await expect(state).toHaveText('已完成')
})

test('meals of two restaurants for one fixed point are paid together', async ({ page, backend }) => {
  await backend.signIn(page)
  await page.goto(`/#/pages/food/fixed_set?fpid=${POINT}`)
  const menu = pageOf(page, 'pages/food/dish_fixed_set')
  // Both dishes go into one cart. The detail page closes by itself after the dish is added, and
  // the next restaurant can be chosen only when it is gone.
  for (const [restaurant, dish] of [
    ['半山灶房', '荷叶东坡肉'],
    ['澜园大食堂', '红烧牛肉盖饭'],
  ] as const) {
    await menu.getByRole('button', { name: restaurant, exact: true }).click()
    await skipTapGuards(page)
    await menu.getByRole('heading', { name: dish }).click()
    const details = pageOf(page, 'pages/food/dish_detail')
    await details.getByRole('button', { name: '加入购物车' }).click()
    await expect(details).toHaveCount(0)
  }
  await skipTapGuards(page)
  await menu.getByRole('button', { name: '去结算' }).click()
  const checkout = pageOf(page, 'pages/food/fixed_edit_order')
  // One arrival time for each restaurant.
  await expect(checkout.getByText(/预计\d\d:\d\d~\d\d:\d\d送达/)).toHaveCount(2)
  const due = yuan(await checkout.getByText(/^合计 /).innerText())
  await checkout.getByRole('button', { name: '提交订单' }).click()
  const question = page.getByRole('alertdialog').filter({ hasText: '货品将送至以下点位' })
  await expect(question).toContainText('澜园 东门')
  await question.getByRole('button', { name: '确认并提交' }).click()
  const payment = page.getByRole('dialog', { name: '微信支付' })
  expect(yuan(await payment.innerText())).toBe(due)
  // Cancelling leaves the order unpaid, so that the rest can find it in the list and pay it from
  // there.
  await payment.getByRole('button', { name: '取消支付' }).click()

  // Both meals are in one unpaid order with the same amount.
  await expect(pageOf(page, 'pages/order/pay_result')).toBeVisible()
  await page.goto(`/#/pages/order/my_order?from=food&fixed_set=1&fpid=${POINT}`)
  await pageOf(page, 'pages/order/my_order').getByText('荷叶东坡肉').first().click()
  const order = pageOf(page, 'pages/food/order_details')
  await expect(order.getByText('当前园区固定配送点信息')).toBeVisible()
  // The label and the amount are separate elements, so the text is checked on the element around
  // both.
  await expect(order.getByText('结算明细').locator('..')).toContainText(`合计支付¥${due.toFixed(2)}`)
  await skipTapGuards(page)
  await order.getByRole('button', { name: '去支付' }).click()
  await page.getByRole('dialog', { name: '支付方式' }).getByRole('button', { name: '微信支付' }).click()
  // The locator is evaluated anew at each use, so it now means the second sheet, not the cancelled
  // one.
  await expect(payment).toContainText(due.toFixed(2))
  await payment.getByRole('button', { name: '确认支付' }).click()
  await expect(pageOf(page, 'pages/order/pay_result').getByText('支付成功')).toBeVisible()
})
