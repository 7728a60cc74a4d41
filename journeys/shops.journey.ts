import { expect, goBack, isContractOnly, pageOf, setHidden, test } from './phone'

test('the home page of a shop opens its goods, and keeps its position', async ({ page, backend }) => {
  await backend.signIn(page)
  await page.goto('/#/pages/home/pinpaijie_list')
  await page.getByRole('button', { name: /听山窑.*更多/ }).click()
  const shop = pageOf(page, 'pages/home/pinpaijie')
  await shop.getByRole('button', { name: '关注' }).click()
  await expect(shop.getByRole('button', { name: '已关注' })).toBeVisible()

  const sorted = page.waitForResponse(/v2merdeco\.rec_goods/)
  await shop.getByRole('button', { name: '价格' }).click()
  expect((await sorted).request().postData()).toContain('price desc')
  const dearest = shop.locator('.all-goods .goods-card').first()
  await expect(dearest).toContainText('368')
  await dearest.click()
  await expect(pageOf(page, 'pages/shangpin/shangpin_details')).toBeVisible()
  await goBack(page)
  await expect(dearest).toBeInViewport()

  await shop.getByRole('button', { name: '分类' }).click()
  await shop.getByRole('button', { name: '盖碗', exact: true }).click()
  await shop.getByRole('button', { name: '手绘盖碗' }).click()
  const category = pageOf(page, 'topic/shangpin/shop_cats_goods')
  await expect(category.getByText('锦鲤小盖碗')).toBeVisible()
  await expect(category.locator('.goods-card')).toHaveCount(2)
  await goBack(page)
  await shop.getByRole('button', { name: '首页' }).click()
  await expect(dearest).toBeInViewport()
})

test('a shop loads although the user returns too early, and offers a retry for its missing home page', async ({
  page,
  backend,
}) => {
  const missing = { method: 'v2merdeco.index', kind: 'fail' }
  await backend.post('/dev/faults', [{ method: 'merchant.getdetail', kind: 'hold', times: 1 }, missing])
  await page.goto('/#/pages/home/pinpaijie?id=101')
  const shop = pageOf(page, 'pages/home/pinpaijie')
  await expect(shop).toBeVisible()
  await setHidden(page, true)
  await setHidden(page, false)
  await backend.post('/dev/faults', [missing])
  const retry = shop.getByRole('button', { name: '重新加载' })
  await expect(retry).toBeVisible()
  await expect(shop.locator('.all-goods .goods-card').first()).toBeVisible()
  await backend.post('/dev/faults', [])
  await retry.click()
  await expect(shop.locator('.shop-block').first()).toBeVisible()
})

test('goods that load while another tab of the shop is open are shown afterwards', async ({
  page,
  backend,
}) => {
  await page.goto('/#/pages/home/pinpaijie?id=101')
  const shop = pageOf(page, 'pages/home/pinpaijie')
  const release = await backend.hold('goods.getlist')
  await shop.getByRole('tab', { name: '商品' }).tap()
  await shop.getByRole('button', { name: '分类' }).tap()
  await expect(shop.locator('.all-goods')).toBeHidden()
  await release()
  const cards = shop.locator('.all-goods .waterfalls-card')
  await expect(cards.first()).toBeAttached()
  // Gives the cards time for their layout, which must wait until the tab is visible.
  await page.evaluate(async () => {
    for (let frame = 0; frame < 30; frame++) await new Promise(requestAnimationFrame)
  })
  await shop.getByRole('button', { name: '首页' }).last().tap()
  await expect(cards.first()).toBeVisible()
  await expect(cards.nth(9)).toBeVisible()
})

test("the filters of a shop's category work offline", async ({ page, context }) => {
  await page.goto('/#/pages/home/pinpaijie_cats?id=101&cat_id=10103')
  const goods = page.locator('.goods-card')
  await expect(goods).toHaveCount(6)
  await context.setOffline(true)
  await page.getByRole('button', { name: '手绘盖碗' }).click()
  await expect(goods).toHaveCount(2)
  await page.getByRole('button', { name: '手绘盖碗' }).click()
  await expect(goods).toHaveCount(6)
})

test('a category with a thousand items renders only those near the screen', async ({ page }) => {
  await page.route(/goods\.getlist/, async (route) => {
    const reply = (await (await route.fetch()).json()) as { data: { list: object[] } }
    const [row] = reply.data.list
    reply.data.list = Array.from({ length: 1000 }, (_, n) => ({ ...row, id: n + 1, name: `第${n + 1}只` }))
    await route.fulfill({ json: reply })
  })
  await page.goto('/#/pages/home/pinpaijie_cats?id=101')
  const goods = page.locator('.goods-card')
  await expect(goods.getByText('第1只')).toBeVisible()
  expect(await goods.count()).toBeLessThan(40)
  await goods.first().evaluate((card) => card.closest('.list')!.scrollTo(0, 1e6))
  await expect(goods.getByText('第1000只')).toBeInViewport()
})

test('a late reply does not show the goods of another tab', async ({ page, backend }) => {
  await page.goto('/#/pages/shangpin/themepage?id=2')
  await expect(page.getByText('听山青釉提梁壶')).toBeVisible()
  const release = await backend.hold('v2themepage.get_tab_goods', 1)
  await page.getByRole('tab', { name: '杯', exact: true }).click()
  const late = page.waitForResponse(/get_tab_goods.*tab_id%22%3A2|get_tab_goods.*tab_id=2/)
  await page.getByRole('tab', { name: '茶', exact: true }).click()
  await expect(page.getByText('三坑两涧肉桂')).toBeVisible()
  await release()
  await late
  await page.waitForTimeout(200)
  await expect(page.getByText('三坑两涧肉桂')).toBeVisible()
  await expect(page.getByText('粉青斗笠主人杯')).toBeHidden()
})

test('a list loads its next page only near its end', async ({ page }) => {
  let asked = 0
  page.on('request', (request) => (asked += Number(request.url().includes('goods.getlist'))))
  await page.goto('/#/pages/shangpin/shangpin_songli')
  await expect(page.locator('.goods-card').first()).toBeInViewport()
  await expect(page.locator('.waterfalls .waiting')).toHaveCount(0)
  expect(asked).toBe(1)
  await page.getByRole('button', { name: '点击加载更多' }).scrollIntoViewIfNeeded()
  await expect.poll(() => asked).toBeGreaterThan(1)
})

test('sorting scrolls to the first item, and the back button closes only the category panel', async ({
  page,
}) => {
  await page.goto('/#/pages/home/category_list')
  await page.goto('/#/pages/shangpin/shangpin?id=1')
  const list = pageOf(page, 'pages/shangpin/shangpin')
  const cards = list.locator('.goods-card')
  await cards.nth(12).scrollIntoViewIfNeeded()
  await list.getByRole('button', { name: '价格' }).click()
  await expect(cards.filter({ hasText: '1980' })).toBeInViewport()

  await list.getByRole('button', { name: '全部分类' }).click()
  const panel = list.getByRole('dialog', { name: '全部分类' })
  const chip = await panel.getByRole('button', { name: '花器' }).boundingBox()
  expect(chip!.width).toBeGreaterThan(chip!.height)
  await page.goBack()
  await expect(panel).toBeHidden()
  await expect(cards.first()).toBeVisible()
})

test('a restaurant in a list of shops opens its menu', async ({ page }) => {
  await page.goto('/#/pages/search/search?type=2&word=桥头面馆&time=now')
  await pageOf(page, 'pages/search/search').getByText('前往').click()
  const menu = pageOf(page, 'pages/food/dish_home')
  await expect(menu.getByText('片儿川').first()).toBeVisible()
  test.skip(isContractOnly, 'The replies do not say that the shop is a restaurant.')
  await page.goto('/#/pages/home/pinpaijie?id=203')
  await expect(menu.getByText('片儿川').first()).toBeVisible()
})
