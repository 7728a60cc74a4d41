/*
 * Opens the pages of an area one after another while the server leaves out what is optional, and
 * collects what a user would see go wrong. Errors, endless waiting, blank pages and odd words
 * become lines of text instead of ending the test, so one run reports the faults of many pages.
 */
import type { ConsoleMessage, Page } from '@playwright/test'
import { addressesOf, visits } from './addresses'
import { expect, test } from './phone'

/** The last is what a page offers that has nothing to show. */
const FAULTS = /NaN|undefined|\[object|Infinity|Invalid Date|重新加载/

/** What somebody would see who opens the page, and what is wrong with it. */
async function faultsAt(page: Page, address: string) {
  const errors: string[] = []
  const note = (error: Error) => errors.push(error.message)
  const hear = (message: ConsoleMessage) => {
    // The browser itself logs a failed request this way. That is not an error of the app's code.
    if (message.type() === 'error' && !message.text().startsWith('Failed to load'))
      errors.push(message.text())
  }
  page.on('pageerror', note).on('console', hear)
  // Another address before the hash: the app begins anew.
  await page.goto(`/?${Math.random()}#/${address}`)
  const top = page.locator('.page.is-open:not([inert])').last()
  await top.waitFor()
  // A timeout is caught and noted as a fault, so the checks below still run.
  const waiting = top.locator('.skeleton:visible, .page-wait')
  await expect(waiting)
    .toHaveCount(0, { timeout: 6000 })
    .catch(() => errors.push('waits for ever'))
  const textOf = async () => (await top.innerText()).trim()
  // Without text, a picture or a field also counts as content. An empty text and a count of 0 are
  // both falsy and keep the poll going.
  const shows = async () =>
    (await textOf()) || (await top.locator('img, canvas, iframe, video, input').count())
  await expect
    .poll(shows, { timeout: 6000 })
    .toBeTruthy()
    .catch(() => errors.push('blank'))
  const text = await textOf()
  const odd = FAULTS.exec(text)
  // Shows the surroundings of the first find. At position 10 the start would be -20, which slice
  // counts from the end, hence the lower limit of 0.
  if (odd) errors.push(text.slice(Math.max(0, odd.index - 30), odd.index + 30).replace(/\s+/g, ' '))
  // The page is used again for the next address. Listeners left on it would go on collecting for
  // this one.
  page.off('pageerror', note).off('console', hear)
  return errors.map((error) => `${address}: ${error}`)
}

for (const { mobile, areas } of visits)
  for (const area of areas)
    test(`a server that says no more than it must opens ${area} for ${mobile}`, async ({ page, backend }) => {
      await backend.signInAs(page, mobile)
      // The addresses are gathered before the server becomes sparing, while its replies are still
      // full.
      const pages = await addressesOf(backend.url, `login_of_${mobile}`, mobile, area)
      await backend.post('/dev/sparing', { leaves: 'optional' })
      const faults: string[] = []
      for (const address of pages) faults.push(...(await faultsAt(page, address)))
      expect(faults).toEqual([])
    })
