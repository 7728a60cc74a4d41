import type { Browser } from '@playwright/test'
import { addressesOf, visits } from '../journeys/addresses'
import { newPhone } from './phone'

/** Delay of every reply, in ms: content without reserved space then visibly moves the page. */
const LATE = 200
const SETTLED = 2500
/** Number of phones that visit pages at the same time. */
const PHONES = 4

interface Shifted {
  page: string
  /** Share of the screen that moved, times the distance: 1 if the whole screen moved by its own height. */
  shift: number
}

/** Runs in the page. Keeps the largest burst of layout shifts that did not follow a tap. */
const watch = () => {
  let burst = { value: 0, from: 0, until: 0 }
  Object.assign(window, { shift: 0 })
  new PerformanceObserver((list) => {
    for (const entry of list.getEntries() as (PerformanceEntry & {
      value: number
      hadRecentInput: boolean
    })[]) {
      if (entry.hadRecentInput) continue
      const { startTime: at } = entry
      const goesOn = at - burst.until < 1000 && at - burst.from < 5000
      burst = goesOn
        ? { ...burst, value: burst.value + entry.value, until: at }
        : { value: entry.value, from: at, until: at }
      const page = window as unknown as { shift: number }
      page.shift = Math.max(page.shift, burst.value)
    }
  }).observe({ type: 'layout-shift', buffered: true })
}

/** Opens every page and returns how far its content moved, the largest shift first. */
export async function shifts(browser: Browser, url: string): Promise<Shifted[]> {
  const post = (path: string, body: unknown) =>
    fetch(url + path, {
      method: 'POST',
      headers: { 'Content-Type': 'application/json' },
      body: JSON.stringify(body),
    })
  const found: Shifted[] = []
  for (const { mobile } of visits) {
    await post('/dev/session', { token: mobile, mobile })
    const addresses = await addressesOf(url, mobile, mobile)
    await post('/dev/faults', [{ method: '*', kind: 'slow', ms: LATE }])
    const visit = async () => {
      const phone = await newPhone(browser)
      await phone.page.addInitScript(
        (token) => localStorage.setItem('app.token', JSON.stringify(token)),
        mobile,
      )
      await phone.page.addInitScript(watch)
      for (let address = addresses.shift(); address; address = addresses.shift()) {
        await phone.page.goto(`${url}/?${found.length}#/${address}`)
        await phone.page.waitForTimeout(SETTLED)
        const shift = await phone.page.evaluate(() => (window as unknown as { shift: number }).shift)
        found.push({ page: address, shift })
      }
      await phone.close()
    }
    await Promise.all(Array.from({ length: PHONES }, visit))
    await post('/dev/faults', [])
  }
  return found.sort((a, b) => b.shift - a.shift)
}
