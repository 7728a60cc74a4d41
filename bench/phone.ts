import { execSync } from 'node:child_process'
import { chromium, type Browser, type CDPSession, type Page } from '@playwright/test'

/** Lighthouse's phone: a slow mobile network and a processor four times slower than this one. */
const NETWORK = {
  offline: false,
  latency: 150,
  downloadThroughput: (1.6 * 1024 * 1024) / 8,
  uploadThroughput: (750 * 1024) / 8,
}
const CPU_SLOWDOWN = 4
/** A single visit says more of what else the machine did than of the app. */
const VISITS = 5
const GOODS = 1001
/** Pages, and what can be used of them once they are there. */
const OPENED = {
  [`pages/shangpin/shangpin_details?id=${GOODS}`]: '.buy-bar',
  'pages/order/edit_order': '.submit-bar .btn:enabled',
  'pages/search/search': 'button',
}

async function slow(cdp: CDPSession) {
  await cdp.send('Network.enable')
  await cdp.send('Network.emulateNetworkConditions', NETWORK)
  await cdp.send('Emulation.setCPUThrottlingRate', { rate: CPU_SLOWDOWN })
}

/** The app's own way to open a page, so that the figure holds what a tap costs. */
async function open(page: Page, [route, usable]: [string, string]) {
  const started = Date.now()
  await page.evaluate((target) => (location.hash = `/${target}`), route)
  const name = route.split('?')[0]!
  await page.waitForFunction(
    // Not the element itself: the browser would keep it, and the page with it.
    (wanted) => document.querySelector(wanted) !== null,
    `.page[data-route="${name}"].is-open ${usable}`,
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

/** Scrolls as a thumb does. A mouse would have the browser look for what lies under it at each step. */
async function swipeUp(cdp: CDPSession) {
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', y?: number) =>
    cdp.send('Input.dispatchTouchEvent', { type, touchPoints: y === undefined ? [] : [{ x: 195, y }] })
  await touch('touchStart', 700)
  for (let y = 650; y >= 200; y -= 50) {
    await touch('touchMove', y)
    await new Promise((done) => setTimeout(done, 8))
  }
  await touch('touchEnd')
}

interface Seen {
  largest: number
  picture: number
  /** Only tasks of 50 ms and more are told. */
  longest: number
}

/** A phone that has never been in the shop, on its home page. */
async function visit(browser: Browser, url: string) {
  const page = await browser.newPage({
    viewport: { width: 390, height: 844 },
    deviceScaleFactor: 2,
    hasTouch: true,
    isMobile: true,
  })
  const cdp = await page.context().newCDPSession(page)
  await cdp.send('Performance.enable')
  await slow(cdp)
  await page.addInitScript(() => {
    const seen = { largest: 0, picture: 0, longest: 0 }
    Object.assign(window, { seen })
    new PerformanceObserver((list) => {
      for (const entry of list.getEntries() as (PerformanceEntry & { url?: string })[]) {
        seen.largest = entry.startTime
        if (entry.url && !seen.picture) seen.picture = entry.startTime
      }
    }).observe({ type: 'largest-contentful-paint', buffered: true })
    new PerformanceObserver((list) => {
      for (const entry of list.getEntries()) seen.longest = Math.max(seen.longest, entry.duration)
    }).observe({ type: 'longtask' })
  })
  await prepareOrder(page, url)
  await page.goto(`${url}/#/pages/tab/tab`)
  await page.waitForTimeout(6000)
  const seen = () => page.evaluate(() => ({ ...(window as unknown as { seen: Seen }).seen }))
  const { largest, picture } = await seen()
  await page.evaluate(() => ((window as unknown as { seen: Seen }).seen.longest = 0))
  for (let count = 0; count < 30; count++) await swipeUp(cdp)
  const { longest } = await seen()
  return { page, cdp, figures: { largest, picture, longest } }
}

const median = (values: number[]) => values.sort((one, other) => one - other)[Math.floor(values.length / 2)]!

async function heap(cdp: CDPSession) {
  await cdp.send('HeapProfiler.collectGarbage')
  const { metrics } = await cdp.send('Performance.getMetrics')
  return metrics.find((metric) => metric.name === 'JSHeapUsedSize')!.value / 1024 ** 2
}

export async function measurePhone(url: string) {
  const executablePath =
    process.env.CHROMIUM ?? execSync('command -v chromium || command -v google-chrome').toString().trim()
  const browser = await chromium.launch({ executablePath })
  const visits: Seen[] = []
  for (let count = 1; count < VISITS; count++) {
    const { page, figures } = await visit(browser, url)
    visits.push(figures)
    await page.close()
  }
  const { page, cdp, figures } = await visit(browser, url)
  visits.push(figures)

  const opening: Record<string, number> = {}
  for (const wanted of Object.entries(OPENED)) {
    opening[wanted[0].split('?')[0]!] = await open(page, wanted)
    await page.waitForTimeout(1000)
    await page.goBack()
    await page.waitForTimeout(1000)
  }

  await cdp.send('Emulation.setCPUThrottlingRate', { rate: 1 })
  await cdp.send('Network.emulateNetworkConditions', {
    ...NETWORK,
    latency: 0,
    downloadThroughput: -1,
    uploadThroughput: -1,
  })
  const before = await heap(cdp)
  for (let count = 0; count < 50; count++) {
    await open(page, Object.entries(OPENED)[0]!)
    await page.waitForTimeout(350)
    await page.goBack()
    await page.waitForTimeout(350)
  }
  const memoryKept = (await heap(cdp)) - before
  await browser.close()
  return {
    firstPicture: median(visits.map((one) => one.picture)),
    largestPaint: median(visits.map((one) => one.largest)),
    longestTask: median(visits.map((one) => one.longest)),
    opening,
    memoryKept,
  }
}
