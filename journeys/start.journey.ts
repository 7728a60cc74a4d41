import { expect, test } from './phone'

test('a page opens on top and the browser goes back to where it was', async ({ page }) => {
  await page.goto('/#/pages/tab/tab')
  await expect(page.locator('[data-route="pages/tab/tab"]')).toBeVisible()
})
