import type { Browser } from '@playwright/test'
import { fetchAddresses, areasByUser } from '../journeys/pageAddresses'
import { newPhone } from './phone'

/** Delay of every reply, in ms: content without reserved space then visibly moves the page. */
const REPLY_DELAY = 200
const VISIT_TIME = 2500
const PHONE_COUNT = 4

interface PageShift {
  page: string
  /**
   * Share of the screen that moved, times the distance, added up for a burst of shifts. A single one has 1 if the whole
   * screen moved by its own height.
   */
  shift: number
}

/** Runs in the page. Keeps the largest burst of layout shifts that did not follow a tap. */
const observeShifts = () => {
  let burst = { value: 0, from: 0, until: 0 }
  Object.assign(window, { shift: 0 })
  new PerformanceObserver((list) => {
    for (const entry of list.getEntries() as (PerformanceEntry & {
      value: number
      hadRecentInput: boolean
    })[]) {
      if (entry.hadRecentInput) continue
      const { startTime: at } = entry
      const isSameBurst = at - burst.until < 1000 && at - burst.from < 5000
      burst = isSameBurst
        ? { ...burst, value: burst.value + entry.value, until: at }
        : { value: entry.value, from: at, until: at }
      const page = window as unknown as { shift: number }
      page.shift = Math.max(page.shift, burst.value)
    }
  }).observe({ type: 'layout-shift', buffered: true })
}

/** Returns the largest shift first. */
export async function measureShifts(browser: Browser, url: string): Promise<PageShift[]> {
  const post = (path: string, body: unknown) =>
    fetch(url + path, {
      method: 'POST',
      headers: { 'Content-Type': 'application/json' },
      body: JSON.stringify(body),
    })
  const found: PageShift[] = []
  for (const { mobile } of areasByUser) {
    await post('/dev/session', { token: mobile, mobile })
    const addresses = await fetchAddresses(url, mobile, mobile)
    await post('/dev/faults', [{ method: '*', kind: 'slow', ms: REPLY_DELAY }])
    const visit = async () => {
      const phone = await newPhone(browser)
      await phone.page.addInitScript(
        (token) => localStorage.setItem('app.token', JSON.stringify(token)),
        mobile,
      )
      await phone.page.addInitScript(observeShifts)
      for (let address = addresses.shift(); address; address = addresses.shift()) {
        await phone.page.goto(`${url}/?${found.length}#/${address}`)
        await phone.page.waitForTimeout(VISIT_TIME)
        const shift = await phone.page.evaluate(() => (window as unknown as { shift: number }).shift)
        found.push({ page: address, shift })
      }
      await phone.close()
    }
    await Promise.all(Array.from({ length: PHONE_COUNT }, visit))
    await post('/dev/faults', [])
  }
  return found.sort((a, b) => b.shift - a.shift)
}
