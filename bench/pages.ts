import type { Browser, Page } from '@playwright/test'
import { heap, median, newPhone, slowDown } from './phone'

const GOODS = 1001
/** Pages, and what can be used of them once they are there. */
const OPENED = [
  [`pages/shangpin/shangpin_details?id=${GOODS}`, '.buy-bar'],
  ['pages/order/edit_order', '.submit-bar .btn:enabled'],
  ['pages/home/category_list', 'nav button'],
  ['pages/search/search', '.chips button'],
  ['pages/shangpin/shangpin?id=1', '.goods-card'],
] as const
const ROUNDS = 5
const VISITS = 50

/** The app's own way to open a page, so that the figure holds what a tap costs. */
async function open(page: Page, [route, usable]: (typeof OPENED)[number]) {
  const started = Date.now()
  await page.evaluate((target) => (location.hash = `/${target}`), route)
  const name = route.split('?')[0]!
  await page.waitForFunction(
    // Not the element itself: the browser would keep it, and the page with it.
    (wanted) => document.querySelector(wanted) !== null,
    `.page[data-route="${name}"].is-open :is(${usable})`,
    { polling: 'raf' },
  )
  return Date.now() - started
}

/** Somebody with an address and one goods in hand. */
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

/** How long it takes from a tap until a page can be used, in ms, each for the first time. */
export async function opening(browser: Browser, url: string) {
  const times = OPENED.map((): number[] => [])
  for (let round = 0; round < ROUNDS; round++) {
    const phone = await visit(browser, url)
    for (const [index, wanted] of OPENED.entries()) {
      times[index]!.push(await open(phone.page, wanted))
      await phone.page.waitForTimeout(1000)
      await phone.page.goBack()
      await phone.page.waitForTimeout(1000)
    }
    await phone.close()
  }
  return OPENED.map(([route], index) => ({ page: route.split('?')[0]!, ms: median(times[index]!) }))
}

/** Script memory that opening and leaving a page leaves behind, in MB after fifty times. */
export async function memoryKept(browser: Browser, url: string) {
  const phone = await visit(browser, url)
  await slowDown(phone, false)
  const turn = async () => {
    await open(phone.page, OPENED[0])
    await phone.page.waitForTimeout(350)
    await phone.page.goBack()
    await phone.page.waitForTimeout(350)
  }
  await turn()
  const before = await heap(phone)
  for (let count = 0; count < VISITS; count++) await turn()
  const after = await heap(phone)
  await phone.close()
  return after - before
}
