/*
 * Drives the live room with one or two phones against a backend whose draws, faults and clock the
 * tests change through its `/dev` addresses. The small helpers find the parts of a room on a given
 * phone, so the same call serves `page` and `friend`. What one phone does is usually checked on
 * the other, which proves that it went through the backend. Waiters for requests and replies are
 * created before the step that causes them, because the event could otherwise pass unnoticed.
 */
import type { Page } from '@playwright/test'
import { expect, goBack, pageOf, skipTapGuards, test } from './phone'

const POTTERY = 701
const REPLAY = 705

const openRoom = (page: Page, query: string) => page.goto(`/#/pages-live/zhibo/live_player?${query}`)
const room = (page: Page) => pageOf(page, 'pages-live/zhibo/live_player')
const chatOf = (page: Page) => room(page).getByRole('log')
const film = (page: Page) => room(page).locator('video')
const playbackTime = (page: Page) => film(page).evaluate((video: HTMLVideoElement) => video.currentTime)
/** The timeout is long, because a backend that has just started creates the film's music first. */
const expectPlaying = (page: Page) =>
  expect.poll(() => playbackTime(page), { timeout: 30_000 }).toBeGreaterThan(0)

/**
 * Playwright's `click` and `fill` wait for their elements. The call can therefore be started while
 * the room is still loading and awaited later.
 */
async function sendMessage(page: Page, text: string) {
  await room(page).getByText('有什么想问主播的吗').click()
  await room(page).getByPlaceholder('来和主播说些什么吧').fill(text)
  await page.keyboard.press('Enter')
}

test("two friends in a live room see the same moment and each other's messages, and leaving closes all connections", async ({
  page,
  friend,
  backend,
}) => {
  await backend.signIn(page)
  // The script runs before the app's own code in each document loaded from now on, so the app's
  // sockets come from the replacement class. Opening the rooms below changes just the hash, which
  // keeps the document and with it the set.
  await page.addInitScript(() => {
    const open = new Set<WebSocket>()
    const Real = WebSocket
    Object.assign(window, {
      rooms: open,
      WebSocket: class extends Real {
        constructor(url: string) {
          super(url)
          // Sockets to other addresses work as usual but are not counted. A room's socket stays in
          // the set from its construction to its `close` event, so a size of 0 means that the
          // connections of the rooms have ended.
          if (!url.endsWith('/ws/live')) return
          open.add(this)
          this.addEventListener('close', () => open.delete(this))
        }
      },
    })
  })
  // This page lies beneath both rooms in the history, and is where the way back ends.
  await page.goto('/#/pages/order/my_order')
  await expect(pageOf(page, 'pages/order/my_order')).toBeVisible()
  await openRoom(page, `id=${POTTERY}`)
  await expectPlaying(page)
  // The friend enters later, and still sees the notice.
  await backend.post('/dev/live', { live_id: POTTERY, notice: '请理性消费' })
  await openRoom(friend, `id=${POTTERY}`)
  await expect(room(friend).getByRole('status')).toHaveText('请理性消费')
  await expectPlaying(friend)
  const length = await film(page).evaluate((video: HTMLVideoElement) => video.duration)
  await expect
    .poll(async () => {
      // Distance is measured both ways round the film, since one phone may have started again from
      // the beginning. With a length of 60, positions 59.5 and 0.3 are 59.2 apart, and 60 - 59.2 =
      // 0.8 still counts as the same moment.
      const [one, other] = await Promise.all([playbackTime(page), playbackTime(friend)])
      const apart = Math.abs(one - other)
      return Math.min(apart, length - apart)
    })
    .toBeLessThan(1)

  await sendMessage(friend, '今晚开窑吗')
  await expect(chatOf(page)).toContainText('陆听禾：今晚开窑吗')
  await sendMessage(page, '一起等')
  await expect(chatOf(friend)).toContainText('沈知微：一起等')

  // No other viewers like a recording.
  await openRoom(page, `isShare=true&id=${REPLAY}`)
  await openRoom(friend, `isShare=true&id=${REPLAY}`)
  const likes = (one: Page) => room(one).locator('.likes')
  for (const one of [page, friend]) await expect(likes(one)).toHaveText('12.04w')
  // The label counts in units of ten thousand, so its last digit stands for 100 likes. Twenty taps
  // change it because the count starts just below the next step.
  for (let tap = 0; tap < 20; tap++) await room(friend).getByRole('button', { name: '点赞' }).click()
  await expect(likes(page)).toHaveText('12.05w')

  // Replies that arrive after she has left the room restart nothing.
  const asks = page.waitForRequest(/live\.alive/)
  const release = await backend.hold('live.alive')
  await asks
  // Two rooms were opened on top of the orders page, hence two steps back. They are taken while
  // the reply is held, so that it arrives when the rooms are gone.
  for (let rooms = 0; rooms < 2; rooms++) await goBack(page)
  await release()
  await expect(pageOf(page, 'pages/order/my_order')).toBeVisible()
  await expect(page.locator('video')).toHaveCount(0)
  const left = () => page.evaluate(() => (window as unknown as { rooms: Set<WebSocket> }).rooms.size)
  await expect.poll(left).toBe(0)
  const asked: string[] = []
  page.on('request', (request) => asked.push(request.url()))
  // No event reports that a request was not sent, so the addresses are collected for a fixed time.
  // Polling that outlived the room would leave a `live.` address in the list.
  await page.waitForTimeout(2500)
  expect(asked.filter((url) => url.includes('live.'))).toEqual([])
})

test('a live room that loads slowly keeps the message of a viewer, and leads to other rooms later', async ({
  page,
  backend,
}) => {
  await backend.signIn(page)
  const listFault = { method: 'live.list', kind: 'fail' }
  // Each post replaces the whole list of faults. Sending `listFault` alone later lifts the hold on
  // `live.alive` and keeps the other fault, and an empty list ends both.
  await backend.post('/dev/faults', [listFault, { method: 'live.alive', kind: 'hold' }])
  await openRoom(page, `id=${POTTERY}`)
  // Not awaited here, since the message has to be under way while the room still waits for its
  // reply.
  const sent = sendMessage(page, '今晚开窑吗')
  await expect(room(page).getByText('有什么想问主播的吗')).toBeVisible()
  // Time in which the message could be written too early.
  await page.waitForTimeout(500)
  const listFails = page.waitForEvent('requestfailed', (request) => request.url().includes('live.list'))
  await backend.post('/dev/faults', [listFault])
  await sent
  await expect(chatOf(page)).toContainText('沈知微：今晚开窑吗')
  await listFails
  // With the list of rooms failing, the viewer's room stands alone. The second one must appear
  // without a reload once the fault is gone, so the app has to ask for the list again.
  await expect(room(page).locator('.live-room')).toHaveCount(1)
  await backend.post('/dev/faults', [])
  await expect(room(page).locator('.live-room')).toHaveCount(2)
})

test('a draw in a live room is won by a user who sent its word, and the prize is sent to her address', async ({
  page,
  friend,
  backend,
}) => {
  await backend.signIn(page)
  await openRoom(page, `isShare=true&id=${REPLAY}`)
  await openRoom(friend, `isShare=true&id=${REPLAY}`)
  await expect(room(page).getByRole('slider', { name: '播放进度' })).toBeVisible()
  // 0.3 minutes are 18 seconds. Joining has to fit into that time, and the 40 seconds allowed for
  // the list of winners cover the rest of it.
  await backend.post('/dev/live', { live_id: REPLAY, draw: { word: '开窑大吉', minutes: 0.3 } })
  const gift = { name: '直播间抽奖' }
  await room(page).getByRole('button', gift).click()
  await room(page).getByRole('button', { name: '立即参加' }).click()
  await expect(room(page).getByRole('dialog')).toContainText('已参加')
  // Typing the word also counts for followers of the room, as soon as their phone knows of the draw.
  await expect(room(friend).getByRole('button', gift)).toBeVisible()
  await sendMessage(friend, '开窑大吉')
  await expect(friend.getByText('请先关注当前直播间')).toBeVisible()

  const list = room(page).getByRole('dialog', { name: '中奖名单' })
  await expect(list).toContainText('138****0001', { timeout: 40_000 })
  await room(friend).getByRole('button', gift).click()
  await expect(room(friend).getByRole('dialog', { name: '中奖名单' })).toContainText('未参加')
  await skipTapGuards(page)
  await list.getByRole('button', { name: '查看我的奖品' }).click()
  await expect(pageOf(page, 'pages/my/exchange_list')).toContainText('第十二窑，开窑')

  await skipTapGuards(page)
  await page.getByRole('button', { name: '第十二窑，开窑' }).click()
  const prize = pageOf(page, 'pages-live/zhibo/edit_order')
  await prize.getByRole('button', { name: '+添加新地址' }).click()
  await skipTapGuards(page)
  await pageOf(page, 'topic/setting/address_sel').getByText('澜园路 36 弄').click()
  await expect(prize).toContainText('上海市 上海市 徐汇区 澜园路 36 弄 8 号 602 室')
  // Moves the backend's clock on by ten minutes, after which the prize counts as sent and has a
  // parcel number to copy.
  await backend.post('/dev/time', { seconds: 600 })
  await goBack(page)
  await expect(page.getByRole('button', { name: '第十二窑，开窑' })).toContainText('已发奖')
  await skipTapGuards(page)
  await page.getByRole('button', { name: '第十二窑，开窑' }).click()
  await expect(prize.getByRole('button', { name: '复制单号' })).toBeVisible()
})

test('a draw does not close a live room after the login has ended, and leads to the login', async ({
  page,
  backend,
}) => {
  await backend.signIn(page)
  await openRoom(page, `isShare=true&id=${REPLAY}`)
  await expect(room(page).getByRole('slider', { name: '播放进度' })).toBeVisible()
  // The login ends on the server alone. The phone still holds its token and learns of the end from
  // the refused `live.draw`.
  await backend.post('/api?method=user.logout&token=journey_login')
  const refused = page.waitForResponse(/method=live\.draw&/)
  await backend.post('/dev/live', { live_id: REPLAY, draw: {} })
  await refused
  await room(page).getByRole('button', { name: '直播间抽奖' }).click()
  await expect(pageOf(page, 'pages/login/login')).toBeVisible()
  // `count()` looks once and does not wait, so it has to come after the login page has appeared.
  expect(await page.getByText('获取活动信息失败').count()).toBe(0)
})
