import { expect, goBack, test } from './phone'

test('the category tree opens the goods of a category, and keeps its position', async ({ page }) => {
  await page.goto('/#/pages/home/category_list')
  const names = page.getByRole('navigation')
  await names.getByRole('button', { name: '节令礼盒' }).click()
  await expect(page.getByRole('button', { name: '茶礼' })).toBeInViewport({ ratio: 0.9 })
  await expect(names.locator('[aria-current=true]')).toHaveText('节令礼盒')
  await page.getByRole('button', { name: '茶礼' }).click()
  await expect(page).toHaveURL(/shangpin\/shangpin\?type=fenlei&id=801&titleText=/)
  await goBack(page)
  await expect(page.getByRole('button', { name: '茶礼' })).toBeInViewport({ ratio: 0.9 })
})

test('a late reply does not show the articles of another type', async ({ page, backend }) => {
  const release = await backend.hold('articles.getArticleList', 1)
  await page.goto('/#/pages/home/gong_text')
  const late = page.waitForResponse((reply) => /getArticleList.*type_id=1&/.test(reply.url()))
  await page.getByRole('tab', { name: '茶事' }).click()
  await expect(page.getByText('岩茶的第五泡')).toBeVisible()
  await release()
  await late
  await page.waitForTimeout(200)
  await expect(page.getByText('岩茶的第五泡')).toBeVisible()
  await expect(page.getByText('一把壶的三十六道工序')).toBeHidden()
})

test('a like is shown at once, and undone if the server refuses it', async ({ page, backend }) => {
  await backend.signIn(page)
  await page.goto('/#/pages/home/gong_text_details?id=1')
  const like = page.getByRole('button', { name: '点赞' })
  await expect(like).toHaveText('559 点赞')
  const release = await backend.hold('user.like')
  const liked = page.waitForResponse(/user\.like/)
  await like.click()
  await expect(like).toHaveText('560 点赞')
  await release()
  await liked
  await backend.post('/dev/faults', [{ method: 'user.like', kind: 'refuse', times: 1 }])
  const refused = page.waitForResponse(/user\.like/)
  await like.click()
  await refused
  await expect(like).toHaveText('560 点赞')
})
