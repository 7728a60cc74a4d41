/*
 * Leaves pages open while a day passes, and checks that they show the sale of the new day without
 * being loaded again. The backend's clock moves first, and the browser's is then set to the `now`
 * it returns, so that the two agree on which sale has ended. Playwright's clock is installed
 * before the first page loads, so that the app's timers run on it.
 */
import type { Page } from '@playwright/test'
import { expect, goBack, pageOf, setHidden, tapTab, test } from './phone'

/**
 * In seconds, as the backend counts. The browser's clock takes milliseconds, hence the factor of
 * 1000 below.
 */
const DAY = 24 * 3600

/**
 * A change of the hash keeps the document, so the pages opened earlier stay in the app and can go
 * out of date.
 */
const open = (page: Page, address: string) => page.evaluate((to) => (location.hash = `/${to}`), address)

test('an app that was open overnight shows the sales of the new day as soon as it is online', async ({
  page,
  backend,
}) => {
  await page.clock.install()
  // The background services have started when they send this request.
  const started = page.waitForRequest(/checkversion/)
  await page.goto('/#/pages/kill/home')
  await started
  const timer = pageOf(page, 'pages/kill/home').getByRole('timer')
  await expect(timer).toContainText('距结束')

  await setHidden(page, true)
  const { now } = (await backend.post('/dev/time', { seconds: DAY })) as { now: number }
  await page.clock.setSystemTime(now * 1000)
  // The phone goes offline before the app is shown again, so it notices the end of the sale but
  // cannot load the next one until the connection returns.
  await page.context().setOffline(true)
  await setHidden(page, false)
  await expect(timer).toContainText('已结束')

  await page.context().setOffline(false)
  await expect(timer).toContainText('距结束')
})

test('a flash sale whose reload fails at the end of the day loads the next day a little later', async ({
  page,
  backend,
}) => {
  await page.clock.install()
  await page.goto('/#/pages/kill/home')
  const timer = pageOf(page, 'pages/kill/home').getByRole('timer')
  await expect(timer).toContainText('距结束')
  // Refuses one request, so the first reload fails and the next succeeds.
  await backend.post('/dev/faults', [{ method: 'seckill.product_list', kind: 'refuse', times: 1 }])
  const { now } = (await backend.post('/dev/time', { seconds: DAY })) as { now: number }
  await page.clock.setSystemTime(now * 1000)
  await expect(timer).toContainText('已结束')
  // Fires the timers due within ten seconds without waiting for them, among them the one for the
  // second attempt.
  await page.clock.fastForward(10_000)
  await expect(timer).toContainText('距结束')
})

test('the sale of the day is up to date on all pages that were open overnight', async ({ page, backend }) => {
  await page.clock.install()
  await page.goto('/#/pages/tab/tab')
  await tapTab(page, '热门')
  const hot = pageOf(page, 'pages/tab/tab').locator('.hot-view .goods').first()
  await expect(hot).toBeVisible()
  // Some of these goods are in the sale of only one day.
  await open(page, 'pages/search/search?word=灯&time=now')
  const found = pageOf(page, 'pages/search/search').locator('article .price')
  await expect(found.first()).toBeVisible()
  const pricesBefore = await found.allTextContents()
  await open(page, 'pages/home/category?id=1')
  const category = pageOf(page, 'pages/home/category').locator('.flash-sale article').first()
  await expect(category).toBeVisible()
  await open(page, 'topic/page/1212?id=1')
  const topic = pageOf(page, 'topic/page/1212')
  const dates = topic.getByRole('tab')
  await dates.nth(1).click()
  // Read a day early: this second date has to be the first one after the night.
  const tomorrow = await dates.nth(1).innerText()
  const goods = topic.locator('.topic-goods:has([role=tab]) .topic-card').first()
  // One of tomorrow's goods, which the topic, the category and the popular goods all have to show
  // later.
  const name = await goods.locator('.name').innerText()

  await setHidden(page, true)
  const { now } = (await backend.post('/dev/time', { seconds: DAY })) as { now: number }
  await page.clock.setSystemTime(now * 1000)
  await setHidden(page, false)
  await expect(dates.first()).toHaveText(tomorrow)
  await expect(dates.first()).toHaveAttribute('aria-selected', 'true')
  await expect(goods).toContainText(name)
  // Going back uncovers the pages in reverse order: category, search, then the main page. Each was
  // covered when the day changed, and has to be up to date once it is visible.
  await goBack(page)
  await expect(category).toContainText(name)
  await goBack(page)
  await expect.poll(() => found.allTextContents()).not.toEqual(pricesBefore)
  await goBack(page)
  await expect(hot).toContainText(name)
})
