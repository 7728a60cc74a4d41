import type { Browser, Page } from '@playwright/test'
import { scriptMemory, median, newPhone, slowDown } from './phone'

const GOODS = 1001
/** Routes, each with the selector of an element that can be used once the page is ready. */
const PAGES = [
  [`pages/shangpin/shangpin_details?id=${GOODS}`, '.buy-bar'],
  ['pages/order/edit_order', '.submit-bar .btn:enabled'],
  ['pages/home/category_list', 'nav button'],
  ['pages/search/search', '.chips button'],
  ['pages/shangpin/shangpin?id=1', '.goods-card'],
] as const
const ROUNDS = 5
const VISITS = 50

/** Opens a page within the running app, and returns the time until it can be used, in ms. */
async function open(page: Page, [route, usable]: (typeof PAGES)[number]) {
  const started = Date.now()
  await page.evaluate((target) => (location.hash = `/${target}`), route)
  const name = route.split('?')[0]!
  await page.waitForFunction(
    // Returns a boolean and not the element: a reference to it would keep the page in memory.
    (wanted) => document.querySelector(wanted) !== null,
    `.page[data-route="${name}"].is-open :is(${usable})`,
    { polling: 'raf' },
  )
  return Date.now() - started
}

/** Signs in a user with an address and puts one item into the order, so that the checkout can open. */
async function prepareOrder(page: Page, url: string) {
  const post = async (path: string, fields: object) => {
    const headers = { 'Content-Type': 'application/json' }
    return (await fetch(url + path, { method: 'POST', headers, body: JSON.stringify(fields) })).json()
  }
  await post('/dev/session', { token: 'bench', mobile: '13800000001' })
  const { data } = (await post('/api?method=goods.getdetial', { id: GOODS })) as { data: object }
  await page.addInitScript((goods) => {
    localStorage.setItem('app.token', '"bench"')
    localStorage.setItem('app.orderList', JSON.stringify([{ ...goods, nums: 1 }]))
  }, data)
}

async function visit(browser: Browser, url: string) {
  const phone = await newPhone(browser)
  await prepareOrder(phone.page, url)
  await slowDown(phone)
  await phone.page.goto(`${url}/#/pages/tab/tab`)
  await phone.page.waitForTimeout(5000)
  return phone
}

/** Time from opening each page until it can be used, in ms. Each phone opens a page only once. */
export async function measureOpening(browser: Browser, url: string) {
  const times = PAGES.map((): number[] => [])
  for (let round = 0; round < ROUNDS; round++) {
    const phone = await visit(browser, url)
    for (const [index, wanted] of PAGES.entries()) {
      times[index]!.push(await open(phone.page, wanted))
      await phone.page.waitForTimeout(1000)
      await phone.page.goBack()
      await phone.page.waitForTimeout(1000)
    }
    await phone.close()
  }
  return PAGES.map(([route], index) => ({ page: route.split('?')[0]!, ms: median(times[index]!) }))
}

/** Script memory that is not released after opening and leaving a page fifty times, in MB. */
export async function measurePageMemory(browser: Browser, url: string) {
  const phone = await visit(browser, url)
  await slowDown(phone, false)
  const openAndLeave = async () => {
    await open(phone.page, PAGES[0])
    await phone.page.waitForTimeout(350)
    await phone.page.goBack()
    await phone.page.waitForTimeout(350)
  }
  await openAndLeave()
  const before = await scriptMemory(phone)
  for (let count = 0; count < VISITS; count++) await openAndLeave()
  const after = await scriptMemory(phone)
  await phone.close()
  return after - before
}
