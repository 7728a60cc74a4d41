import type { Page } from '@playwright/test'
import { expect, goBack, isContractOnly, pageOf, test } from './phone'

const HOME = 'pages/food/dish_home'
const CHECKOUT = 'pages/food/dish_edit_order'
const TABLE = 'pages/food/dish_history'

test.beforeEach(({ backend, page }) => backend.signIn(page))

/**
 * Adds dishes without options to the cart of the open restaurant, and goes on to the last confirmation for the table.
 */
async function chooseDishes(page: Page, ...dishes: string[]) {
  const home = pageOf(page, HOME)
  for (const dish of dishes) {
    await home.getByRole('button', { name: `${dish} 加入购物车` }).click()
    await expect(page.getByText('加入成功')).toBeVisible()
  }
  await home.getByRole('button', { name: '提交', exact: true }).click()
  const checkout = pageOf(page, CHECKOUT)
  await expect(checkout.getByText('桌号：A3')).toBeVisible()
  await checkout.getByRole('button', { name: '提交', exact: true }).click()
  return page.getByRole('alertdialog', { name: '确认提交' })
}

async function orderDishes(page: Page, ...dishes: string[]) {
  const question = await chooseDishes(page, ...dishes)
  await question.getByRole('button', { name: '提交' }).click()
}

test('a table orders by its code, orders more, even during the payment, and pays for everything at the end', async ({
  page,
  context,
}) => {
  const code = `/#/${HOME}?s_id=203&row_no=A3`
  await page.goto(code)
  await orderDishes(page, '葱油拌面', '糖藕')
  const table = pageOf(page, TABLE)
  await expect(table.getByText(/第一批/)).toBeVisible()
  await expect(table.getByText('26.00').last()).toBeVisible()

  await table.getByRole('button', { name: '继续加餐' }).click()
  await orderDishes(page, '卤豆腐')
  await expect(table.getByText(/第二批/)).toBeVisible()

  // Scanning the code again opens the order of the table.
  await page.goto('/#/pages/tab/tab')
  await page.goto(code)
  await expect(table.getByText('34.00').last()).toBeVisible()

  await page.goto('/#/pages/order/my_order?from=food')
  const card = page.locator('.order-card').filter({ hasText: '桥头面馆' })
  await expect(card.getByText('34.00').first()).toBeVisible()
  await card.getByRole('button', { name: '去支付' }).click()
  await pageOf(page, 'pages/food/order_details').getByRole('button', { name: '去支付' }).click()
  await page.getByRole('button', { name: '微信支付' }).click()
  const payment = page.getByRole('dialog', { name: '微信支付' })
  await expect(payment.getByText('34.00').first()).toBeVisible()
  const other = await context.newPage()
  await other.goto(code)
  await pageOf(other, TABLE).getByRole('button', { name: '继续加餐' }).click()
  await orderDishes(other, '糖藕')
  await expect(pageOf(other, TABLE).getByText(/第三批/)).toBeVisible()
  await other.close()
  await payment.getByRole('button', { name: '确认支付' }).click()
  const question = page.getByRole('alertdialog', { name: '订单金额有变化' })
  await expect(question).toContainText('刚付的款项将原路退回，现在需支付￥46.00')
  await question.getByRole('button', { name: '继续支付' }).click()
  await expect(payment.getByText('46.00').first()).toBeVisible()
  await payment.getByRole('button', { name: '确认支付' }).click()
  await expect(pageOf(page, 'pages/order/pay_result').getByText('支付成功')).toBeVisible()
})

test('a table sees when the kitchen has accepted its dishes', async ({ page, backend }) => {
  await page.clock.install()
  await page.goto(`/#/${HOME}?s_id=203&row_no=A3`)
  await orderDishes(page, '葱油拌面')
  const batch = pageOf(page, TABLE).getByRole('heading', { name: /第一批/ })
  await expect(batch).toContainText('未接单')
  await backend.post('/dev/time', { seconds: 15 })
  await page.clock.runFor(15_000)
  await expect(batch).toContainText('已接单')
})

test('a table that has ordered more is not asked to pay again before its payment is confirmed', async ({
  page,
  context,
  backend,
}) => {
  const code = `/#/${HOME}?s_id=203&row_no=A3`
  await page.goto(code)
  await orderDishes(page, '葱油拌面')
  await expect(pageOf(page, TABLE).getByText(/第一批/)).toBeVisible()
  await page.goto('/#/pages/order/my_order?from=food')
  await page
    .locator('.order-card')
    .filter({ hasText: '桥头面馆' })
    .getByRole('button', { name: '去支付' })
    .click()
  await pageOf(page, 'pages/food/order_details').getByRole('button', { name: '去支付' }).click()
  const other = await context.newPage()
  await other.goto(code)
  await pageOf(other, TABLE).getByRole('button', { name: '继续加餐' }).click()
  await orderDishes(other, '糖藕')
  await expect(pageOf(other, TABLE).getByText(/第二批/)).toBeVisible()
  await other.close()

  // Only the payment service can read the amount of such a record.
  await page.route(/user\.pay/, async (route) => {
    const response = await route.fetch()
    const reply = (await response.json()) as { data: object }
    await route.fulfill({ response, json: { ...reply, data: JSON.stringify(reply.data) } })
  })
  const confirmPayment = await backend.hold('notice')
  await page.getByRole('button', { name: '微信支付' }).click()
  await page.getByRole('button', { name: '确认支付' }).click()
  const result = pageOf(page, 'pages/order/pay_result')
  await expect(result).toContainText('处理中')
  await confirmPayment()
  await expect(result).toContainText('支付成功')
})

test('a user who orders again after a lost reply and a reload sees what the table has already ordered', async ({
  page,
  backend,
}) => {
  await page.goto(`/#/${HOME}?s_id=203&row_no=A3`)
  const question = await chooseDishes(page, '葱油拌面')
  await backend.post('/dev/faults', [{ method: 'foodsorder.create', kind: 'lose' }])
  await question.getByRole('button', { name: '提交' }).click()
  await expect(page.getByText('网络错误,请重试')).toBeVisible()
  await backend.post('/dev/faults', [])
  await page.reload()
  await expect(pageOf(page, CHECKOUT).getByText('桌号：A3')).toBeVisible()
  await goBack(page)
  await expect(await chooseDishes(page, '葱油拌面')).toContainText('葱油拌面×1，共￥14.00')
})

test('a table orders the same dish again, although both replies are lost', async ({ page, backend }) => {
  await page.goto('/#/pages/food/dish_detail?id=2030007&merchant_id=203&ship_method=6&row_no=A3')
  const question = page.getByRole('alertdialog', { name: '确认提交' })
  const submit = (route: string) =>
    pageOf(page, route).getByRole('button', { name: '提交', exact: true }).click()
  const loseReply = async (method: string) => {
    await backend.post('/dev/faults', [{ method, kind: 'lose' }])
    const lostRequest = page.waitForEvent('requestfailed', (request) => request.url().includes(method))
    await question.getByRole('button', { name: '提交' }).click()
    // The message of an earlier error may still be visible.
    await lostRequest
    await expect(page.getByText('网络错误,请重试')).toBeVisible()
    await backend.post('/dev/faults', [])
  }
  await submit('pages/food/dish_detail')
  await submit(CHECKOUT)
  await loseReply('foodsorder.create')
  await goBack(page)
  await submit('pages/food/dish_detail')
  await submit(CHECKOUT)
  await expect(question).toContainText('葱油拌面×1，共￥14.00\n本次提交会另外加菜，请留意是否重复')
  await loseReply('foodsorder.add')
  await submit(CHECKOUT)
  // Only the trial backend recognises a repeated request.
  if (isContractOnly) return
  await expect(question).toContainText('共￥28.00')
  await expect(question).not.toContainText('另外加菜')
  await question.getByRole('button', { name: '提交' }).click()
  await expect(pageOf(page, TABLE)).toContainText('第二批')
  await expect(pageOf(page, TABLE)).toContainText('预估总额 ¥28.00')
})

test('choosing another restaurant of a fixed point scrolls to its first dish', async ({ page }) => {
  await page.goto('/#/pages/food/dish_fixed_set?fpid=1')
  const menu = pageOf(page, 'pages/food/dish_fixed_set')
  await expect(menu.locator('.dish-row').nth(20)).toBeAttached()
  // Measures right after the tap: while a reply is slow, the page is too short to keep its position.
  const hidden = await menu.evaluate((page) => {
    page.querySelector('.page-scroll')!.scrollTop = 2000
    page.querySelectorAll<HTMLElement>('nav button')[1]!.click()
    const [name, dish] = ['h2', '.dish-row'].map((part) => page.querySelector(part)!.getBoundingClientRect())
    return name!.bottom - dish!.top
  })
  expect(hidden).toBeCloseTo(0)
})

test('a coupon that expires at the checkout is removed, and the meal can be paid without it', async ({
  page,
  backend,
}) => {
  await page.goto('/#/pages/food/dish_detail?id=2010002&merchant_id=201&_isEntry=0&ship_method=5')
  await pageOf(page, 'pages/food/dish_detail').getByRole('button', { name: '立即购买' }).click()
  const checkout = pageOf(page, CHECKOUT)
  const coupon = checkout.getByRole('button', { name: /平台优惠券/ })
  await expect(coupon).toContainText('10.00')
  await backend.post('/dev/time', { seconds: 30 * 86400 })
  const pay = async () => {
    await checkout.getByRole('button', { name: '去支付' }).click()
    await page.getByRole('alertdialog', { name: '确认支付' }).getByRole('button', { name: '支付' }).click()
  }
  await pay()
  await expect(page.getByText('优惠券不可用，请重新选择')).toBeVisible()
  await expect(coupon).toContainText('无可用')
  await pay()
  await expect(page.getByRole('dialog', { name: '微信支付' }).getByText('72.80').first()).toBeVisible()
})

/** Removes the coupon of the platform at the checkout, and returns its row. */
async function removeCoupon(page: Page) {
  const coupon = pageOf(page, CHECKOUT).getByRole('button', { name: /平台优惠券/ })
  await expect(coupon).toContainText('10.00')
  await coupon.click()
  const coupons = page.getByRole('dialog', { name: '平台优惠' })
  await coupons.getByLabel('推荐优惠').click()
  await coupons.getByRole('button', { name: '确定' }).click()
  await expect(coupon).toContainText('未使用')
  return coupon
}

test('a removed coupon is not used while an order whose reply was lost cannot be cancelled', async ({
  page,
  backend,
}) => {
  await page.goto('/#/pages/food/dish_detail?id=2010002&merchant_id=201&ship_method=5')
  await pageOf(page, 'pages/food/dish_detail').getByRole('button', { name: '立即购买' }).click()
  const coupon = await removeCoupon(page)
  const checkout = pageOf(page, CHECKOUT)
  await backend.post('/dev/faults', [{ method: 'foodsorder.create', kind: 'lose' }])
  await checkout.getByRole('button', { name: '去支付' }).click()
  await page.getByRole('alertdialog', { name: '确认支付' }).getByRole('button', { name: '支付' }).click()
  await expect(page.getByText('网络错误,请重试')).toBeVisible()
  await backend.post('/dev/faults', [{ method: 'foodsorder.pre', kind: 'refuse' }])
  await page.reload()
  const retry = checkout.getByRole('button', { name: '重新加载' })
  await expect(retry).toBeVisible()
  await backend.post('/dev/faults', [])
  await retry.click()
  await expect(checkout.getByText('优惠券加载失败')).toBeVisible()
  await expect(coupon).toContainText('未使用')
  await checkout.getByRole('button', { name: '重试' }).click()
  await expect(checkout.getByText('优惠券加载失败')).toBeHidden()
  await expect(coupon).toContainText('未使用')
})

test('a reload keeps the chosen dish, and where it is delivered without a coupon', async ({
  page,
  backend,
}) => {
  // Nearer to the restaurant than the other addresses, so it is selected at first.
  await backend.post('/api?method=user.saveusership&token=journey_login', {
    tp: '1',
    detail_info: '云栖写字楼',
    door: '8 楼',
    user_name: '沈知微',
    tel_number: '13800000001',
    location: '31.188241,121.442380',
  })
  await page.goto('/#/pages/food/dish_detail?id=2010006&merchant_id=201&ship_method=9')
  const dish = pageOf(page, 'pages/food/dish_detail')
  await dish.getByRole('button', { name: '大碗' }).click()
  await dish.getByRole('button', { name: '手擀宽面' }).click()
  for (let n = 0; n < 2; n++) await dish.getByRole('button', { name: '增加' }).click()
  await page.reload()
  await expect(dish).toContainText('倒笃菜片儿川+大碗¥29+手擀宽面')
  await dish.getByRole('button', { name: '立即购买' }).click()

  const checkout = pageOf(page, CHECKOUT)
  await expect(checkout).toContainText('共3件商品')
  const coupon = await removeCoupon(page)
  await checkout.getByText('云栖写字楼').click()
  await page.getByText('听雨里').click()
  await expect(checkout).toContainText('听雨里')
  await page.reload()
  await expect(checkout.getByRole('button', { name: '去支付' })).toBeEnabled()
  await expect(checkout).toContainText('听雨里')
  await expect(coupon).toContainText('未使用')
})

test('the menu takes over the dining option of the checkout, and keeps it after a reload', async ({
  page,
}) => {
  await page.goto(`/#/${HOME}?s_id=201&row_no=A3`)
  const menu = pageOf(page, HOME)
  await menu.getByRole('button', { name: '荷叶东坡肉 加入购物车' }).click()
  await menu.getByRole('button', { name: '去结算' }).click()
  const checkout = pageOf(page, CHECKOUT)
  await expect(checkout).toContainText('桌号：A3')
  await checkout.getByRole('radio', { name: '自提' }).click()
  await page.reload()
  await expect(checkout.getByRole('radio', { name: '自提' })).toBeChecked()
  await goBack(page)
  await expect(menu.getByRole('tab', { name: '自提菜单' })).toHaveAttribute('aria-selected', 'true')
})

for (const [when, reloadsAgain] of [
  ['after a reload', false],
  ['between two reloads', true],
] as const)
  test(`the menu takes over a dining option that was chosen on the page of a dish ${when}`, async ({
    page,
  }) => {
    await page.clock.install()
    await page.goto(`/#/${HOME}?s_id=201&row_no=A3`)
    const menu = pageOf(page, HOME)
    await expect(menu.getByRole('tab', { name: '堂食菜单' })).toHaveAttribute('aria-selected', 'true')
    await page.goto('/#/pages/food/dish_detail?id=2010022&merchant_id=201')
    await page.reload()
    await page.getByRole('radio', { name: '外卖' }).click()
    await page.getByRole('button', { name: '去点餐' }).click()
    // The menu is told a little later.
    await page.clock.runFor(1000)
    if (reloadsAgain) await page.reload()
    await goBack(page)
    await expect(menu.getByRole('tab', { name: '外卖菜单' })).toHaveAttribute('aria-selected', 'true')
  })

test('the menu does not take over a dining option for which the checkout has no dishes', async ({ page }) => {
  await page.goto(`/#/${HOME}?s_id=204`)
  const menu = pageOf(page, HOME)
  await menu.getByRole('tab', { name: '自提菜单' }).click()
  await menu.getByRole('button', { name: '绿豆糕 加入购物车' }).click()
  await menu.getByRole('button', { name: '去结算' }).click()
  const checkout = pageOf(page, CHECKOUT)
  await checkout.getByRole('radio', { name: '堂食' }).click()
  await expect(checkout).toContainText('不支持堂食')
  await goBack(page)
  await expect(menu.getByText('绿豆糕').first()).toBeVisible()
  await expect(menu.getByRole('tab', { name: '自提菜单' })).toHaveAttribute('aria-selected', 'true')
})

for (const [option, ownOption, link] of [
  ['堂食', 'without a dining option', '/pages/food/dish_detail?id=2010022&merchant_id=201'],
  ['自提', 'for takeaway', '/pages/food/dish_detail?id=2010022&merchant_id=201&ship_method=5'],
] as const)
  test(`at a table, an advert ${ownOption} opens its dish for ${option}`, async ({ page }) => {
    await page.route(/v2foods\.index/, async (route) => {
      const response = await route.fetch()
      const json = (await response.json()) as { data: { merchant_advert: { jump_target: string }[] } }
      json.data.merchant_advert[0]!.jump_target = link
      await route.fulfill({ response, json })
    })
    await page.goto(`/#/${HOME}?s_id=201&row_no=A3`)
    await pageOf(page, HOME).getByRole('button', { name: '桂花开了' }).click()
    await pageOf(page, 'pages/food/dish_detail').getByRole('button', { name: '立即购买' }).click()
    const checkout = pageOf(page, CHECKOUT)
    await expect(checkout.getByRole('radio', { name: option })).toBeChecked()
    await checkout.getByRole('radio', { name: '堂食' }).click()
    await expect(checkout).toContainText('桌号：A3')
  })

test('an order and a coupon lead back to the menu of the table', async ({ page }) => {
  const address = `/#/${HOME}?s_id=201&row_no=A3`
  await page.goto(address)
  const menu = pageOf(page, HOME)
  await menu.getByRole('button', { name: '荷叶东坡肉 加入购物车' }).click()
  await menu.getByRole('button', { name: '去结算' }).click()
  await pageOf(page, CHECKOUT).getByRole('button', { name: '去支付' }).click()
  await page.getByRole('alertdialog', { name: '确认支付' }).getByRole('button', { name: '支付' }).click()
  await page.getByRole('button', { name: '取消支付' }).click()
  await pageOf(page, 'pages/order/pay_result').getByRole('button', { name: '查看订单' }).click()
  const orders = pageOf(page, 'pages/order/my_order')
  await orders.getByText('半山灶房').click()
  await expect(page).toHaveURL(address)

  await menu.getByRole('button', { name: '我的订单' }).click()
  await orders.getByText('荷叶东坡肉').click()
  await pageOf(page, 'pages/food/order_details').getByText('荷叶东坡肉').click()
  await expect(page).toHaveURL(address)

  await page.goto('/#/pages/food/coupon_shop_list?id=55')
  await pageOf(page, 'pages/food/coupon_shop_list').getByText('半山灶房').click()
  await expect(page).toHaveURL(address)
})

test('the page of a dish takes over the table and the dining option of the checkout', async ({
  page,
  backend,
}) => {
  await page.goto('/#/pages/food/dish_detail?id=2030007&merchant_id=203&ship_method=6&row_no=B5')
  const dish = pageOf(page, 'pages/food/dish_detail')
  await dish.getByRole('button', { name: '提交', exact: true }).click()
  const checkout = pageOf(page, CHECKOUT)
  await expect(checkout).toContainText('桌号：B5')
  await page.reload()
  await checkout.getByRole('button', { name: '更换' }).click()
  const choosing = page.waitForEvent('filechooser')
  await page.getByRole('dialog', { name: '扫一扫' }).getByRole('button', { name: '相册' }).click()
  const card = await fetch(`${backend.url}/img/code/noodle-table.svg`)
  const buffer = Buffer.from(await card.arrayBuffer())
  await (await choosing).setFiles({ name: 'card.webp', mimeType: 'image/webp', buffer })
  await expect(checkout).toContainText('桌号：A3')
  await checkout.getByRole('radio', { name: '自提' }).click()
  await goBack(page)
  await dish.getByRole('button', { name: '立即购买' }).click()
  await checkout.getByRole('radio', { name: '堂食' }).click()
  await expect(checkout).toContainText('桌号：A3')
})
