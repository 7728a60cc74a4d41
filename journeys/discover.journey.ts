import { expect, goBack, pageOf, rest, test } from './phone'

const STORY = '新茶壶的第一个早上'
const discover = 'pages/tab/live_list'
const messages = 'pages-live/record-video/msg'

test('a friend finds a story, likes it and follows its author, who hears of it and follows back', async ({
  page,
  friend,
  backend,
}) => {
  await friend.goto('/#/pages/tab/live_list')
  const found = pageOf(friend, discover)
  await friend.getByRole('button', { name: '知道了' }).click()
  await found.getByText(STORY).click()
  const post = pageOf(friend, 'pages-live/found/cover_detail')
  await post.getByRole('button', { name: '点赞' }).click()
  await expect(post.getByRole('button', { name: '点赞' })).toHaveText('129')
  await post.getByRole('button', { name: '关注' }).click()
  await expect(post.getByRole('button', { name: '关注' })).toHaveCount(0)
  await rest(friend)
  await friend.goBack()
  await found.getByRole('tab', { name: '关注' }).click()
  await expect(found.locator('.follow-card').first()).toContainText(STORY)
  await expect(found.getByRole('button', { name: '点赞' }).first()).toHaveText('129')

  await backend.signIn(page)
  await page.goto('/#/pages-live/record-video/msg')
  const told = pageOf(page, messages).locator('.person-row').first()
  await expect(told).toContainText('陆听禾')
  await expect(told).toContainText('对方赞了你的作品')
  await pageOf(page, messages).getByRole('tab', { name: '关注我的' }).click()
  await expect(told).toContainText('对方关注了你')
  await told.getByRole('button', { name: '回关' }).click()
  await expect(told.getByRole('button', { name: '互相关注' })).toBeVisible()
  await page.goto('/#/pages-live/record-video/focus?user_id=1&type=1&title=我')
  const fan = pageOf(page, 'pages-live/record-video/focus').locator('.person-row').first()
  await expect(fan).toContainText('陆听禾')
  await expect(fan.getByRole('button')).toHaveText('互相关注')

  // Her login ends on the server. A guest can stay, though not with what she followed.
  await backend.post('/dev/reset')
  await found.getByRole('button', { name: '点赞' }).first().click()
  await expect(pageOf(friend, 'pages/login/login')).toBeVisible()
  await goBack(friend)
  await expect(found.getByRole('tab', { name: '推荐' })).toHaveAttribute('aria-selected', 'true')
  await friend.waitForTimeout(1000)
  await expect(found).toBeVisible()
})
