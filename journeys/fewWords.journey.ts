import type { ConsoleMessage, Page } from '@playwright/test'
import { addresses, type Orders } from './addresses'
import { expect, test } from './phone'

const FAULTS = /NaN|undefined|\[object|Infinity|Invalid Date|没有加载出来/

/** What somebody would see who opens the page, and what is wrong with it. */
async function faultsAt(page: Page, address: string) {
  const errors: string[] = []
  const note = (error: Error) => errors.push(error.message)
  const hear = (message: ConsoleMessage) => {
    if (message.type() === 'error' && !message.text().startsWith('Failed to load'))
      errors.push(message.text())
  }
  page.on('pageerror', note).on('console', hear)
  // Another address before the hash: the app begins anew.
  await page.goto(`/?${Math.random()}#/${address}`)
  const top = page.locator('.page.is-open:not([inert])').last()
  await top.waitFor()
  const waiting = top.locator('.skeleton:visible, .page-wait')
  await expect(waiting)
    .toHaveCount(0, { timeout: 6000 })
    .catch(() => errors.push('waits for ever'))
  const text = (await top.innerText()).trim()
  if (!text && !(await top.locator('img, canvas, iframe, video, input').count())) errors.push('blank')
  const odd = FAULTS.exec(text)
  if (odd) errors.push(text.slice(Math.max(0, odd.index - 30), odd.index + 30).replace(/\s+/g, ' '))
  page.off('pageerror', note).off('console', hear)
  return errors.map((error) => `${address}: ${error}`)
}

/** Whoever asks for an order gets one of his own. */
async function ordersOf(url: string, token: string): Promise<Orders> {
  const reply = await fetch(`${url}/api?method=order.getorderlist&token=${token}&page=1&limit=100`)
  type Row = {
    order_id: string
    merchant_id: number
    order_status_label: string
    products: { name: string }[]
  }
  const rows: Row[] = Object.values(((await reply.json()) as { data: { list: Row[] } }).data.list)
  return (state, name = '') =>
    rows.find(
      (row) => row.order_status_label === state && row.products.some((one) => one.name.includes(name)),
    )!
}

const areaOf = (address: string) => address.split('/').slice(0, 2).join('/')
const anyOrder: Orders = () => ({ order_id: '', merchant_id: 0 })

for (const [mobile, pages] of Object.entries(addresses))
  for (const area of new Set(pages(anyOrder).map(areaOf)))
    test(`a server that says no more than it must opens ${area} for ${mobile}`, async ({ page, backend }) => {
      await backend.signInAs(page, mobile)
      const orders = await ordersOf(backend.url, `login_of_${mobile}`)
      await backend.post('/dev/sparing', { leaves: 'optional' })
      const faults: string[] = []
      for (const address of pages(orders)) {
        if (areaOf(address) === area) faults.push(...(await faultsAt(page, address)))
      }
      expect(faults).toEqual([])
    })
