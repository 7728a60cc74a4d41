import { expect, goBack, pageOf, test } from './phone'

test.beforeEach(({ backend, page }) => backend.signIn(page))

test('a search with a typing error finds the goods, sorts them by price and keeps its position', async ({
  page,
}) => {
  await page.goto('/#/pages/tab/tab')
  await page.getByRole('button', { name: '搜索', exact: true }).first().click()
  const search = pageOf(page, 'pages/search/search')
  const box = search.getByRole('searchbox')
  await expect(box).toBeFocused()
  await box.fill('礼核')
  await search.getByRole('button', { name: '礼盒', exact: true }).click()
  await expect(box).toHaveValue('礼盒')

  const prices = search.locator('article .now .price .read-out')
  await expect(prices.nth(5)).toBeVisible()
  await search.getByRole('button', { name: '价格' }).click()
  await search.getByRole('button', { name: '价格' }).click()
  const numbers = async () =>
    (await prices.allTextContents()).slice(0, 6).map((text) => Number(text.replace(/[^\d.]/g, '')))
  await expect
    .poll(async () => {
      const shown = await numbers()
      return shown.length === 6 && shown.every((price, n) => !n || price >= shown[n - 1]!)
    })
    .toBe(true)

  // Cards are hidden until they have their positions.
  await expect(search.locator('.waterfalls-card.is-placed').nth(7)).toBeVisible()
  const goods = search.locator('article').nth(7)
  await goods.scrollIntoViewIfNeeded()
  const place = await goods.boundingBox()
  const name = await goods.getByRole('heading').textContent()
  await goods.click()
  await expect(pageOf(page, 'pages/shangpin/shangpin_details')).toBeVisible()
  await goBack(page)
  await expect(box).toHaveValue('礼盒')
  await expect(search.locator('article').nth(7)).toHaveText(new RegExp(name!.slice(0, 6)))
  // The page can be read before its slide animation has ended.
  await expect.poll(() => search.locator('article').nth(7).boundingBox()).toEqual(place)
})

test('a late reply does not replace the results of a newer search', async ({ page, backend }) => {
  await page.goto('/#/pages/search/search_shop?id=101')
  const box = page.getByRole('searchbox')
  const release = await backend.hold('goods.getlist', 1)
  await box.fill('盖碗')
  await box.press('Enter')
  await box.fill('提梁壶')
  await box.press('Enter')
  await expect(page.locator('article').first()).toContainText('提梁壶')
  const late = page.waitForResponse(/goods\.getlist/)
  await release()
  await late
  await expect(page.locator('article').first()).toContainText('提梁壶')
  // The page remembers both searches.
  await box.fill('')
  await expect(page.locator('.chips button')).toHaveText(['提梁壶', '盖碗'])
})

test('a search without results offers a word for its own text, not for the one before', async ({
  page,
  backend,
}) => {
  await page.goto('/#/pages/search/search')
  const box = page.getByRole('searchbox')
  const offer = page.getByRole('button', { name: /^搜索“/ })
  await box.fill('礼核')
  await box.press('Enter')
  await expect(offer).toHaveText('搜索“礼盒”')
  const release = await backend.hold('user.prekeyword')
  const none = page.waitForResponse(/goods\.getlist/)
  await box.fill('雨散')
  await box.press('Enter')
  await none
  await expect(page.getByText('未找到相关的商品')).toBeVisible()
  await expect(offer).toBeHidden()
  await release()
  await expect(offer).toHaveText('搜索“雨伞”')
})

test('a tapped suggestion or word replaces Chinese input that is not finished', async ({ page, context }) => {
  const keyboard = await context.newCDPSession(page)
  const compose = (text: string) =>
    keyboard.send('Input.imeSetComposition', { text, selectionStart: text.length, selectionEnd: text.length })
  await page.goto('/#/pages/search/search_shop?id=101')
  const box = page.getByRole('searchbox')
  const suggestion = page.locator('.proposal').nth(1)
  await box.fill('茶')
  const word = await suggestion.locator('.grow').innerText()
  await compose('b')
  await expect(box).toHaveValue('茶b')
  await suggestion.click()
  await expect(box).toHaveValue(word)
  await expect(suggestion).toBeHidden()

  await box.fill('')
  await compose('ch')
  await page.locator('.chips button').click()
  await expect(box).toHaveValue(word)
  await expect(suggestion).toBeHidden()
})
