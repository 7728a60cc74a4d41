import type { Page } from '@playwright/test'
import { expect, goBack, pageOf, setHidden, skipTapGuards, test } from './phone'

const LANTERN = { id: 11, title: '陪孩子糊了一盏灯笼' }

const player = (page: Page) => pageOf(page, 'pages-live/zhibo/video_detail')
const currentFilm = (page: Page) => player(page).locator('.slide:not([inert]) .film-cell')

async function swipe(page: Page, from: number, to: number) {
  await page.mouse.move(200, from)
  await page.mouse.down()
  await page.mouse.move(200, to, { steps: 5 })
  await page.mouse.up()
}

const videoStates = (page: Page) =>
  player(page)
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
  await expect(currentFilm(friend)).toContainText(LANTERN.title)
  await expect.poll(() => videoStates(friend)).toMatchObject({ playing: 1 })
  const titles = new Set<string>()
  for (let n = 0; n < 4; n++) {
    await expect(player(friend).locator('.film-cell')).not.toHaveCount(1)
    await swipe(friend, 500, 200)
    await expect(currentFilm(friend)).not.toContainText(LANTERN.title)
    titles.add(await currentFilm(friend).getByRole('heading').innerText())
    await expect.poll(() => videoStates(friend)).toMatchObject({ playing: 1 })
    expect((await videoStates(friend)).alive).toBeLessThanOrEqual(3)
  }
  expect(titles.size).toBe(4)
  const release = await backend.hold('video.detail')
  const request = friend.waitForRequest(new RegExp(`video.detail.*target_id=${LANTERN.id}`))
  for (let n = 0; n < 4; n++) await swipe(friend, 200, 500)
  await request
  await expect(currentFilm(friend)).toContainText(LANTERN.title)

  await currentFilm(friend).getByRole('button', { name: '点赞' }).click()
  await expect(currentFilm(friend).getByRole('button', { name: '点赞' })).toHaveText('317')
  await currentFilm(friend).getByRole('button', { name: '关注' }).click()
  await expect(currentFilm(friend).getByRole('button', { name: '关注' })).toHaveCount(0)
  // The reply from before these taps changes nothing. After it, the app counts the view.
  const view = friend.waitForRequest(/video\.views/)
  await release()
  await view
  await expect(currentFilm(friend).getByRole('button', { name: '点赞' })).toHaveText('317')
  await expect(currentFilm(friend).getByRole('button', { name: '关注' })).toHaveCount(0)

  await backend.signIn(page)
  await page.goto('/#/pages-live/record-video/personalHome')
  const own = pageOf(page, 'pages-live/record-video/personalHome')
  await expect(own.locator('.counts')).toContainText('13粉丝445点赞')
  await own.getByText(LANTERN.title).click()
  await skipTapGuards(page)
  await expect(currentFilm(page).getByRole('button', { name: '点赞' })).toHaveText('317')

  // Deletes the film while a friend is in the list: all other films stay there.
  await player(page).getByRole('button', { name: '更多' }).click()
  await page.getByRole('button', { name: '删除' }).click()
  await page.getByRole('button', { name: '确认' }).click()
  await expect(own.getByText(LANTERN.title)).toHaveCount(0)
  await swipe(friend, 500, 200)
  await expect.poll(() => videoStates(friend)).toMatchObject({ playing: 1 })
  await swipe(friend, 200, 500)
  await expect(currentFilm(friend)).toHaveText('该视频暂时无法观看，其他内容更精彩！')
  await swipe(friend, 500, 200)
  await expect.poll(() => videoStates(friend)).toMatchObject({ playing: 1 })
})

test('after a film that was removed, the user can go on to others', async ({ page, backend }) => {
  await page.goto('/#/pages/tab/live_list')
  await page.getByRole('dialog', { name: '青少年模式' }).getByRole('button', { name: '知道了' }).click()
  const film = pageOf(page, 'pages/tab/live_list').getByText(LANTERN.title)
  await film.waitFor()
  await backend.post('/dev/content', { id: LANTERN.id, isOnShelf: false })
  await film.click()
  await expect(currentFilm(page)).toHaveText('该视频暂时无法观看，其他内容更精彩！')
  await expect(player(page).locator('.film-cell')).not.toHaveCount(1)
  await swipe(page, 500, 200)
  await expect.poll(() => videoStates(page)).toMatchObject({ playing: 1 })
})

test('a film that could not be loaded at first is not replaced by another one', async ({ page, backend }) => {
  await backend.post('/dev/faults', [{ method: 'video.detail', kind: 'lose' }])
  await page.goto(
    `/#/pages-live/zhibo/video_detail?clear_cache=1&openPage=live_list&type=videos&id=${LANTERN.id}`,
  )
  await expect(player(page).getByRole('button', { name: '重试' })).toBeVisible()
  await backend.post('/dev/faults', [])
  await setHidden(page, true)
  await setHidden(page, false)
  await expect(currentFilm(page)).toContainText(LANTERN.title)
  await expect(player(page).getByRole('button', { name: '重试' })).toHaveCount(0)
})

test('after a reload above it, a film goes on with the list from which it was opened', async ({ page }) => {
  await page.goto('/#/pages-live/record-video/personalHome?user_id=31')
  await pageOf(page, 'pages-live/record-video/personalHome').getByText('守了三天三夜').click()
  await skipTapGuards(page)
  await currentFilm(page).getByText('#柴烧').click()
  await pageOf(page, 'pages-live/found/one_page').getByText('雨过天青').first().click()
  await expect(currentFilm(page)).toContainText('雨过天青')
  await page.reload()
  await goBack(page)
  await goBack(page)
  await expect(currentFilm(page)).toContainText('守了三天三夜')
  await expect(player(page).locator('.film-cell')).not.toHaveCount(1)
  // The closed page covers this one until it has slid away.
  await expect(page.locator('.page.is-leaving')).toHaveCount(0)
  await swipe(page, 500, 200)
  await expect(currentFilm(page)).toContainText('师父说')
})
