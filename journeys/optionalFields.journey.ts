import type { Page } from '@playwright/test'
import { fetchAddresses, areasByUser, pagesByTaps } from './pageAddresses'
import { expect, pageOf, skipTapGuards, test } from './phone'

/** "重新加载" is the button of a page that could not load its data. */
const PROBLEMS = /NaN|undefined|\[object|Infinity|Invalid Date|重新加载/

/** Another query before the hash restarts the app. */
const open = (page: Page, address: string) => page.goto(`/?${Math.random()}#/${address}`)

async function findProblems(page: Page, address: string) {
  const errors: string[] = []
  const top = page.locator('.page.is-open:not([inert])').last()
  await top.waitFor()
  const waiting = top.locator('.skeleton:visible, .page-wait')
  await expect(waiting)
    .toHaveCount(0, { timeout: 6000 })
    .catch(() => errors.push('waits for ever'))
  const textOf = async () => (await top.innerText()).trim()
  const shows = async () =>
    (await textOf()) || (await top.locator('img, canvas, iframe, video, input').count())
  await expect
    .poll(shows, { timeout: 6000 })
    .toBeTruthy()
    .catch(() => errors.push('blank'))
  const text = await textOf()
  const problem = PROBLEMS.exec(text)
  if (problem)
    errors.push(text.slice(Math.max(0, problem.index - 30), problem.index + 30).replace(/\s+/g, ' '))
  return errors.map((error) => `${address}: ${error}`)
}

for (const { mobile, areas } of areasByUser)
  for (const area of areas)
    test(`${area} works for ${mobile} without the optional fields of replies`, async ({ page, backend }) => {
      await backend.signInAs(page, mobile)
      const pages = await fetchAddresses(backend.url, `login_of_${mobile}`, mobile, area)
      await backend.post('/dev/sparing', { leaves: 'optional' })
      const problems: string[] = []
      for (const address of pages) {
        await open(page, address)
        problems.push(...(await findProblems(page, address)))
      }
      expect(problems).toEqual([])
    })

for (const { from, card, taps, to, shows } of pagesByTaps)
  test(`${to} works after a reload without the optional fields of replies`, async ({ page, backend }) => {
    await backend.signIn(page)
    await open(page, from)
    const place = card ? page.locator('.order-card', { hasText: card }) : page
    for (const name of taps) {
      await skipTapGuards(page)
      await place.getByRole('button', { name, exact: true }).first().click()
    }
    // The snapshot includes the names of pictures.
    const content = () => pageOf(page, to).ariaSnapshot()
    await expect.poll(content).toContain(shows)
    // Removes the optional fields only now: without stock and menus, some buttons that lead to these pages would be
    // missing.
    await backend.post('/dev/sparing', { leaves: 'optional' })
    await page.reload()
    await expect.poll(content).toContain(shows)
    expect(await findProblems(page, to)).toEqual([])
  })
