import { expect, pageOf, test } from './phone'

test.use({ isMobile: false, hasTouch: false })

test('whoever has only a keyboard reaches the goods and never gets lost behind a sheet', async ({ page }) => {
  await page.goto('/#/pages/tab/tab')
  const card = page.getByRole('link').filter({ hasText: '影青双耳花瓶' }).first()
  do await page.keyboard.press('Tab')
  while (!(await card.evaluate((element) => element === document.activeElement)))
  await page.keyboard.press('Enter')

  const details = pageOf(page, 'pages/shangpin/shangpin_details')
  const add = details.getByRole('button', { name: '加入购物车' })
  await add.focus()
  await page.keyboard.press('Enter')
  const sheet = details.getByRole('dialog')
  await expect(sheet).toBeFocused()
  await page.keyboard.press('Shift+Tab')
  await expect(sheet).toBeFocused()
  await page.keyboard.press('Escape')
  await expect(add).toBeFocused()
})
