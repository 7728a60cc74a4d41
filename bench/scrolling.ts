import type { Browser, Page } from '@playwright/test'
import { scriptMemory, median, newPhone, slowDown, swipe, measureWork, type Phone, type Work } from './phone'

const HOME = '#/pages/tab/tab'
const ROUNDS = 7
const SWIPES = 30

async function open(phone: Phone, url: string, hash = HOME) {
  await phone.page.goto(`${url}/${hash}`)
  await phone.page.waitForTimeout(5000)
}

async function scrollFeed(browser: Browser, url: string) {
  const phone = await newPhone(browser)
  await slowDown(phone)
  await open(phone, url)
  const work = await measureWork(browser, phone.page, async () => {
    for (let count = 0; count < SWIPES; count++) await swipe(phone.cdp, 700, 200)
  })
  await phone.close()
  return work
}

function medianWork(works: Work[]): Work {
  return {
    longest: median(works.map((one) => one.longest)),
    busy: median(works.map((one) => one.busy)),
  }
}

/** Work of the main thread while the home page is scrolled, for each build. The builds take turns. */
export async function measureScrolling(browser: Browser, urls: string[]) {
  const works = urls.map((): Work[] => [])
  for (let round = 0; round < ROUNDS; round++)
    for (const [index, url] of urls.entries()) works[index]!.push(await scrollFeed(browser, url))
  return works.map(medianWork)
}

const PAGE_SIZE = 20

/** Long lists: the address, the request for a page of the list, and the element that scrolls. */
const LISTS = {
  home: [HOME, '**/*get_tab_goods*', '.home-v4 .feed-view'],
  goods: ['#/pages/shangpin/shangpin_hot', '**/*goods.getlist*', '.page.is-open .page-scroll'],
} as const

/**
 * Makes a list endless by repeating the first page that is requested. Returns a function that counts the cards. `pages`:
 * number of pages that come with other requests.
 */
async function repeatFirstPage(page: Page, requestPattern: string, pages: number) {
  let reply: object | undefined
  await page.route(requestPattern, async (route) => {
    reply ??= (await (await route.fetch()).json()) as object
    pages++
    await route.fulfill({ json: reply })
  })
  return () => pages * PAGE_SIZE
}

/** Work of a swipe in a list of `cards` cards, and the script memory of the page in MB. */
export async function measureLongList(
  browser: Browser,
  url: string,
  list: keyof typeof LISTS,
  cards: number,
) {
  const phone = await newPhone(browser)
  const { page, cdp } = phone
  const [hash, requestPattern, area] = LISTS[list]
  const count = await repeatFirstPage(page, requestPattern, list === 'home' ? 1 : 0)
  await open(phone, url, hash)
  const scroller = page.locator(area)
  while (count() < cards) {
    await scroller.evaluate((element) => element.scrollTo(0, element.scrollHeight))
    await page.waitForTimeout(100)
    // Waits until the cards are rendered. That work must not be part of the measurement.
    await page.locator(`${area} .waterfalls > .waiting`).waitFor({ state: 'detached' })
  }
  await page.waitForTimeout(2000)
  const memory = await scriptMemory(phone)
  await slowDown(phone)
  const works: Work[] = []
  for (let round = 0; round < ROUNDS; round++)
    works.push(await measureWork(browser, page, () => swipe(cdp, 200, 700)))
  await phone.close()
  return { ...medianWork(works), memory }
}
