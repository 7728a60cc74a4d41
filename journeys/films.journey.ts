import type { Page } from '@playwright/test'
import { expect, pageOf, skipTapGuards, test } from './phone'

const LANTERN = { id: 11, title: '陪孩子糊了一盏灯笼' }

const reel = (page: Page) => pageOf(page, 'pages-live/zhibo/video_detail')
const shown = (page: Page) => reel(page).locator('.slide:not([inert]) .film-cell')

async function swipe(page: Page, from: number, to: number) {
  await page.mouse.move(200, from)
  await page.mouse.down()
  await page.mouse.move(200, to, { steps: 5 })
  await page.mouse.up()
}

const players = (page: Page) =>
  reel(page)
    .locator('video')
    .evaluateAll((all: HTMLVideoElement[]) => ({
      alive: all.length,
      playing: all.filter(({ paused, currentTime }) => !paused && currentTime > 0).length,
      heard: all.filter(({ paused, muted }) => !paused && !muted).length,
    }))

test('a friend swipes through films, and the author gets her like and her follow', async ({
  page,
  friend,
  backend,
}) => {
  await friend.goto(
    `/#/pages-live/zhibo/video_detail?clear_cache=1&openPage=live_list&type=videos&id=${LANTERN.id}`,
  )
  await expect(shown(friend)).toContainText(LANTERN.title)
  await expect.poll(() => players(friend)).toMatchObject({ playing: 1 })
  const titles = new Set<string>()
  for (let n = 0; n < 4; n++) {
    await expect(reel(friend).locator('.film-cell')).not.toHaveCount(1)
    await swipe(friend, 500, 200)
    await expect(shown(friend)).not.toContainText(LANTERN.title)
    titles.add(await shown(friend).getByRole('heading').innerText())
    await expect.poll(() => players(friend)).toMatchObject({ playing: 1 })
    expect((await players(friend)).alive).toBeLessThanOrEqual(3)
  }
  expect(titles.size).toBe(4)
  for (let n = 0; n < 4; n++) await swipe(friend, 200, 500)
  await expect(shown(friend)).toContainText(LANTERN.title)

  await shown(friend).getByRole('button', { name: '点赞' }).click()
  await expect(shown(friend).getByRole('button', { name: '点赞' })).toHaveText('317')
  await shown(friend).getByRole('button', { name: '关注' }).click()
  await expect(shown(friend).getByRole('button', { name: '关注' })).toHaveCount(0)

  await backend.signIn(page)
  await page.goto('/#/pages-live/record-video/personalHome')
  const own = pageOf(page, 'pages-live/record-video/personalHome')
  await expect(own.locator('.counts')).toContainText('13粉丝445点赞')
  await own.getByText(LANTERN.title).click()
  await skipTapGuards(page)
  await expect(shown(page).getByRole('button', { name: '点赞' })).toHaveText('317')

  // Deletes the film while a friend is in the list: all other films stay there.
  await reel(page).getByRole('button', { name: '更多' }).click()
  await page.getByRole('button', { name: '删除' }).click()
  await page.getByRole('button', { name: '确认' }).click()
  await expect(own.getByText(LANTERN.title)).toHaveCount(0)
  await swipe(friend, 500, 200)
  await expect.poll(() => players(friend)).toMatchObject({ playing: 1 })
  await swipe(friend, 200, 500)
  await expect(shown(friend)).toHaveText('该视频暂时无法观看其他内容更精彩！')
  await swipe(friend, 500, 200)
  await expect.poll(() => players(friend)).toMatchObject({ playing: 1 })
})
