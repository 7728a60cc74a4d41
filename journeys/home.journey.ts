import type { Page } from '@playwright/test'
import { expect, goBack, tapTab, test, pageOf } from './phone'

const HOME = '/#/pages/tab/tab'

const feed = (page: Page) => page.locator('.home-v4 .feed-view')
const cards = (page: Page) => page.locator('.home-v4 .waterfalls-card')
const slot = (page: Page, name: string) => page.getByRole('button', { name, exact: true })
const scrollTop = (page: Page) => feed(page).evaluate((area) => area.scrollTop)

async function scrollUntil(page: Page, isThere: () => Promise<boolean>) {
  while (!(await isThere())) await feed(page).evaluate((area) => area.scrollBy(0, 600))
}

test('the feed loads more while scrolling, and keeps its position while an item is open', async ({
  page,
}) => {
  await page.goto(HOME)
  // Scrolls beyond the first page of cards. Only cards near the screen are rendered.
  await scrollUntil(page, async () => (await scrollTop(page)) > 8000)
  // Waits until all loaded cards have their places.
  await expect(feed(page).locator('.waterfalls .waiting')).toHaveCount(0)
  const place = await scrollTop(page)
  const drawn = await cards(page).count()
  const card = cards(page).filter({ hasText: '¥' })
  const visibleIndex = await card.evaluateAll((all) =>
    all.findIndex((one) => one.getBoundingClientRect().top > 100 && one.getBoundingClientRect().top < 500),
  )
  await card.nth(visibleIndex).click()
  await expect(pageOf(page, 'pages/shangpin/shangpin_details')).toBeVisible()
  const asked: string[] = []
  page.on('request', (request) => asked.push(request.url()))
  const looked = page.waitForResponse(/v4homepage\.index/)
  await goBack(page)
  await looked
  expect(await scrollTop(page)).toBe(place)
  expect(await cards(page).count()).toBe(drawn)
  expect(asked.filter((url) => url.includes('get_tab_goods'))).toEqual([])
})

test('the feed still shows cards when the phone is turned far down the page', async ({ page }) => {
  await page.goto(HOME)
  await scrollUntil(page, async () => (await scrollTop(page)) > 20_000)
  await expect(feed(page).locator('.waterfalls .waiting')).toHaveCount(0)
  await page.setViewportSize({ width: 844, height: 390 })
  const countVisible = () =>
    cards(page).evaluateAll(
      (all) =>
        all.map((one) => one.getBoundingClientRect()).filter(({ top, bottom }) => bottom > 0 && top < 390)
          .length,
    )
  await expect.poll(async () => (await feed(page).boundingBox())!.width).toBeGreaterThan(390)
  await expect.poll(countVisible).toBeGreaterThan(0)
})

test('each tab keeps its state while others are open', async ({ page }) => {
  await page.goto(HOME)
  await scrollUntil(page, async () => (await scrollTop(page)) > 1000)
  const place = await scrollTop(page)
  await tapTab(page, '我的')
  await expect(feed(page)).toBeHidden()
  await tapTab(page, '首页')
  await expect(feed(page)).toBeVisible()
  expect(await scrollTop(page)).toBe(place)
  await slot(page, '回到顶部').click()
  await expect.poll(() => scrollTop(page)).toBe(0)
  await expect(slot(page, '首页')).toBeVisible()
})

test('the mall opens from the home feed, and the tab bar returns to it', async ({ page }) => {
  await page.goto(HOME)
  const more = slot(page, '更多')
  await scrollUntil(page, async () => (await more.count()) > 0)
  await more.first().click()
  const mall = page.locator('.mall')
  await expect(mall.getByText('限时抢购')).toBeVisible()
  // A tab of the mall that is opened again starts at the top.
  const shown = mall.locator('.feed-view').filter({ visible: true })
  await shown.evaluate((feed) => (feed.scrollTop = 300))
  for (const name of ['陶瓷茶器', '推荐']) await mall.getByRole('tab', { name, exact: true }).click()
  await expect(mall.getByText('限时抢购')).toBeVisible()
  await expect.poll(() => shown.evaluate((feed) => feed.scrollTop)).toBe(0)
  await tapTab(page, '首页')
  await expect(feed(page)).toBeVisible()
})

test('the sign-in result is shown only when the user returns to the tab', async ({ page, backend }) => {
  await backend.signIn(page)
  /** Opens the hot tab by `mineId`, as other pages open a tab. */
  const openHot = async () => {
    await page.goto('/#/pages/msg/msg_list')
    await expect(pageOf(page, 'pages/msg/msg_list')).toBeVisible()
    await page.evaluate(() => localStorage.setItem('app.mineId', JSON.stringify({ value: 5, num: 5 })))
    await goBack(page)
  }
  await page.goto(HOME)
  await expect(slot(page, '我的')).toBeVisible()
  const answer = await backend.hold('v2point.sign')
  const asked = page.waitForRequest(/v2point\.sign\b/, { timeout: 20_000 })
  const answered = page.waitForResponse(/v2point\.sign\b/)
  await openHot()
  await asked
  await tapTab(page, '我的')
  await answer()
  await answered
  // Nothing covers the current tab.
  await tapTab(page, '购物车')
  await tapTab(page, '我的')
  await openHot()
  await expect(page.getByRole('dialog', { name: '签到成功' })).toBeVisible()
})

test('a feed that could not be loaded shows an error and can be loaded again', async ({ page, backend }) => {
  await backend.post('/dev/faults', [{ method: 'v4homepage.index', kind: 'refuse', times: 1 }])
  await page.goto(HOME)
  await page.getByRole('button', { name: '重新加载' }).click()
  await expect(page.getByText('陶瓷茶器')).toBeVisible()
})

test('the first picture is shown before the app has loaded, and does not move', async ({ page }) => {
  let arrive = () => {}
  const arrival = new Promise<void>((done) => (arrive = done))
  await page.route('**/assets/index-*.js', (route) => arrival.then(() => route.continue()))
  await page.goto(HOME, { waitUntil: 'commit' })
  const picture = page.locator('#phone img').first()
  const seen = async () => [await picture.getAttribute('src'), await picture.boundingBox()]
  await expect(picture).toBeVisible()
  const before = await seen()
  arrive()
  await expect(slot(page, '我的')).toBeVisible()
  expect(await seen()).toEqual(before)
})

test('the hot page starts with its picture, with the first goods over it', async ({ page }) => {
  await page.goto('/#/pages/tab/hot?id=1')
  const top = pageOf(page, 'pages/tab/hot')
  const above = async (selector: string) => (await top.locator(selector).first().boundingBox())!.y
  await expect(top.getByText('限时抢购')).toBeVisible()
  expect(await above('.top-picture')).toBeLessThan(60)
  expect(await above(':text("限时抢购")')).toBeLessThan(300)
})

test('the feed stops while another page covers it, and continues afterwards', async ({ page, backend }) => {
  const release = await backend.hold('v4homepage.get_tab_goods')
  let isAsked = false
  page.on('request', (request) => (isAsked ||= request.url().includes('get_tab_goods')))
  await page.goto(HOME)
  await scrollUntil(page, async () => isAsked)
  const placed = feed(page).locator('.waterfalls-card.is-placed')
  let before = 0
  // A slow phone still places cards that loaded earlier.
  const isSettled = async () => before === (before = await placed.count()) && before > 0
  await expect.poll(isSettled, { intervals: [500] }).toBe(true)
  await page.getByRole('button', { name: '搜索' }).first().click()
  await expect(pageOf(page, 'pages/search/search')).toBeVisible()
  const answered = page.waitForResponse(/get_tab_goods/)
  await release()
  await answered
  await page.waitForTimeout(500)
  expect(await placed.count()).toBe(before)
  await goBack(page)
  await expect.poll(() => placed.count()).toBeGreaterThan(before)
})

test('ignores a second tap on another link while a page is loading', async ({ page }) => {
  await page.goto(HOME)
  const middle = async (text: string) => {
    const box = (await feed(page).getByText(text, { exact: true }).first().boundingBox())!
    return [box.x + box.width / 2, box.y + box.height / 2] as const
  }
  await expect(feed(page).getByText('签到有礼')).toBeVisible()
  const [first, second] = [await middle('签到有礼'), await middle('新人礼')]
  let release = () => {}
  const held = new Promise<void>((done) => (release = done))
  await page.route(/assets\/.*\.js/, async (code) => {
    await held
    await code.continue()
  })
  await page.mouse.click(...first)
  await page.mouse.click(...second)
  release()
  await expect(pageOf(page, 'pages-live/integral/integral')).toBeVisible()
  await goBack(page)
  await expect(page).toHaveURL(/tab\/tab/)
})

test('a popup waits until its page is on top, and does not block the back button of the page above it', async ({
  page,
  backend,
}) => {
  await backend.post('/dev/settings', { popup: true })
  const release = await backend.hold('v3advert.getAdvertList')
  const asked = page.waitForRequest(/v3advert\.getAdvertList/)
  await page.goto(HOME)
  await asked
  await page.evaluate(() => (location.hash = '/pages/shangpin/shangpin_details?id=1005'))
  await expect(pageOf(page, 'pages/shangpin/shangpin_details')).toBeVisible()
  await release()
  await expect(page.locator('.home-model')).toBeAttached()
  await goBack(page)
  await expect(pageOf(page, 'pages/tab/tab').locator('.home-model')).toBeVisible()
})
