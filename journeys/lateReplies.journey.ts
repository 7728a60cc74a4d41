import type { Page } from '@playwright/test'
import { expect, goBack, isContractOnly, pageOf, signInByCode, test } from './phone'

const MAIN = 'pages/tab/tab'
const GOODS = 'pages/shangpin/shangpin_details'
const MENU = 'pages/food/dish_home'
const OTHER = 'topic/setting/setting'

const open = (page: Page, address: string) => page.evaluate((to) => (location.hash = `/${to}`), address)

async function buy(page: Page) {
  await pageOf(page, GOODS).getByRole('button', { name: '立即购买' }).click()
  await pageOf(page, GOODS).getByRole('dialog').getByRole('button', { name: '确定' }).click()
  await expect(pageOf(page, GOODS).getByRole('dialog')).toBeHidden()
}

/** `from`: the page that waits. `late`: the method with the late reply. `to`: the page to which `from` redirects. */
const cases = [
  // Only the trial backend marks a shop as a restaurant.
  { from: 'pages/home/pinpaijie?id=201', late: 'merchant.getdetail', to: isContractOnly ? undefined : MENU },
  { from: 'pages-live/live/goods_details?id=2308', late: 'goods.getdetial', to: GOODS },
  { from: `${GOODS}?id=1001`, late: 'user.info', tap: buy },
]

for (const { from, late, tap, to } of cases)
  for (const departure of ['left', 'covered'])
    test(`${from}: a late reply opens no page if the user has ${departure} it`, async ({ page, backend }) => {
      const route = from.split('?')[0]!
      await backend.signIn(page)
      await page.goto(`/#/${MAIN}`)
      await expect(pageOf(page, MAIN)).toBeVisible()
      const release = await backend.hold(late)
      await open(page, from)
      await expect(pageOf(page, route)).toBeVisible()
      await tap?.(page)
      await (departure === 'left' ? goBack(page) : open(page, OTHER))
      const expectedPage = pageOf(page, departure === 'left' ? MAIN : OTHER)
      await expect(expectedPage).toBeVisible()

      const answer = page.waitForResponse((response) => response.url().includes(late))
      await release()
      await (await answer).finished()
      // One more round trip gives the page time to handle its reply.
      await page.evaluate(() => fetch('/').then((reply) => reply.text()))
      await expect(page.locator('.page.is-waiting, .page.is-entering')).toHaveCount(0)
      await expect(expectedPage).toBeVisible()
      if (departure === 'left') return

      // A page that only redirects to another one does so when it is shown again.
      await goBack(page)
      await expect(pageOf(page, to ?? route)).toBeVisible()
      await goBack(page)
      await expect(pageOf(page, MAIN)).toBeVisible()
    })

test('a page that requires a login opens after the guest has signed in', async ({ page, backend }) => {
  await page.goto(`/#/${GOODS}?id=1001`)
  await pageOf(page, GOODS).getByRole('button', { name: '客服' }).click()
  await signInByCode(page, backend, '13800000002')
  await expect(pageOf(page, 'b2b/customer_service/customer_service_chat')).toBeVisible()
})
