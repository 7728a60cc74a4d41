/*
 * Broadcasts from one phone's camera while two others watch, chat and buy, then plays the
 * recording on both. `goLive` returns the id with which the viewers open the room, and
 * `cameraSocketSwitch` cuts the connection halfway. Playback is judged by growing counts of frames
 * and bytes, because a visible video element may stand still. The switch has to be set up before
 * the broadcast starts, since it catches just the sockets opened after it.
 */
import type { Page } from '@playwright/test'
import { expect, withCamera, pageOf, skipTapGuards, test } from './phone'

test.use({ ...withCamera, actionTimeout: 20_000 })

/**
 * In milliseconds, as `waitForTimeout` takes it. It is divided by 1000 where it is compared with
 * the length of a video.
 */
const AWAY = 10_000

const studio = (page: Page) => pageOf(page, 'pages-live/live/pusher')
const room = (page: Page) => pageOf(page, 'pages-live/zhibo/live_player')
const film = (page: Page) => room(page).locator('video')

/** Number of frames and of bytes of sound that a viewer has received. */
const receivedMedia = (page: Page) =>
  film(page).evaluate((video: HTMLVideoElement & { webkitAudioDecodedByteCount?: number }) => ({
    pictures: video.getVideoPlaybackQuality().totalVideoFrames,
    sound: video.webkitAudioDecodedByteCount ?? 0,
  }))

/**
 * Compares with the counts at the start of the call, so frames from before an interruption prove
 * nothing. If 300 frames have arrived, the poll passes at 321.
 */
async function expectPlaying(page: Page) {
  await expect(film(page)).toBeVisible()
  const before = await receivedMedia(page)
  await expect
    .poll(async () => (await receivedMedia(page)).pictures, { timeout: 20_000 })
    .toBeGreaterThan(before.pictures + 20)
  // The sound is read once, after the new frames have arrived. In a browser without this counter
  // both values are 0 and the check fails.
  expect((await receivedMedia(page)).sound).toBeGreaterThan(before.sound)
}

/** Returns a function that closes the camera's socket, and keeps it from reconnecting for some time. */
async function cameraSocketSwitch(page: Page) {
  // An entry closes both halves of a connection: the one to the page and the one to the server.
  const sockets = new Set<{ close(): unknown }>()
  let isBroken = false
  await page.routeWebSocket(/\/ws\/film/, (socket) => {
    // During the break a new socket is closed before it reaches the server, so the app's attempts
    // to reconnect fail as well.
    if (isBroken) return void socket.close()
    const server = socket.connectToServer()
    sockets.add({ close: () => Promise.all([socket.close(), server.close()]) })
  })
  return async (ms: number) => {
    // Set before the sockets close, because the app may reconnect at once in answer to the
    // closing. After the wait, the next attempt goes through and is recorded like the first.
    isBroken = true
    for (const socket of sockets) socket.close()
    sockets.clear()
    await page.waitForTimeout(ms)
    isBroken = false
  }
}

async function goLive(page: Page) {
  await page.goto('/#/pages-live/live/anchor')
  await pageOf(page, 'pages-live/live/anchor').getByRole('button', { name: '去开播' }).click()
  const recorder = pageOf(page, 'pages-live/record-video/record')
  await recorder.getByRole('button', { name: '同意' }).click()
  await recorder.getByRole('button', { name: '开始视频直播' }).click()
  const form = pageOf(page, 'pages-live/live/live_state')
  // The chooser opens during the click, so the waiter has to exist before it.
  const choosing = page.waitForEvent('filechooser')
  await form.getByRole('button', { name: '修改封面' }).click()
  await (await choosing).setFiles('public/static/film/potter.750x1624.webp')
  await page.getByRole('dialog', { name: '裁剪图片' }).getByRole('button', { name: '完成' }).click()
  await expect(form.locator('.cover img')).toBeVisible()
  await form.getByRole('textbox').fill('灯下看茶器')
  await form.getByRole('button', { name: '开启直播吧' }).click()
  await studio(page).getByRole('button', { name: '开始直播' }).click()
  await expect(studio(page).getByRole('timer')).toBeVisible({ timeout: 20_000 })
  // Read after the timer has appeared, when the broadcast is running and its record is stored.
  // Without a record, `JSON.parse` gives null and the call throws instead of returning a wrong id.
  return page.evaluate(() => JSON.parse(localStorage.getItem('app.user_pusher')!).id as number)
}

test('friends watch, chat and buy in a live room, even after a lost connection, and can watch the recording', async ({
  page,
  friend,
  browser,
  backend,
}) => {
  // Three phones that record and play are slow without a graphics card.
  test.slow()
  await backend.signIn(page)
  const disconnectCamera = await cameraSocketSwitch(page)
  const id = await goLive(page)
  await friend.goto(`/#/pages-live/zhibo/live_player?id=${id}`)
  await expectPlaying(friend)
  // A context has its own storage, so this third phone can hold another login than `page` and
  // `friend`. The test made it and has to close it itself.
  const context = await browser.newContext()
  const late = await context.newPage()
  await backend.signInAs(late, '13800000015')
  await late.goto(`/#/pages-live/zhibo/live_player?id=${id}`)
  await expectPlaying(late)

  await room(friend).getByText('有什么想问主播的吗').click()
  await room(friend).getByPlaceholder('来和主播说些什么吧').fill('杯子有链接吗')
  await friend.keyboard.press('Enter')
  for (const one of [studio(page), room(late)])
    await expect(one.getByRole('log')).toContainText('陆听禾：杯子有链接吗')

  await studio(page).getByRole('button', { name: '直播商品' }).click()
  await studio(page).getByRole('button', { name: '新增' }).click()
  const own = studio(page).getByRole('dialog', { name: '我的商品' })
  await own.getByRole('button', { name: '加入直播间', exact: true }).first().click()
  await expect(own.getByRole('button', { name: '已在直播间', exact: true })).toBeVisible()
  await own.getByRole('button', { name: '返回' }).click()
  // The goods presented here get the mark by which the friend finds them in the room's list.
  await studio(page).getByRole('button', { name: '讲解', exact: true }).click()
  await expect(studio(page).getByText('讲解中')).toBeVisible()
  await studio(page).getByRole('dialog').getByRole('button', { name: '关闭' }).click()

  await room(late).getByRole('button', { name: '点赞' }).click()
  await room(friend).getByRole('button', { name: '商品' }).click()
  await room(friend).getByRole('dialog').getByRole('article').filter({ hasText: '讲解中' }).first().click()
  const goods = pageOf(friend, 'pages-live/live/goods_details')
  await goods.getByRole('button', { name: '立即购买' }).last().click()
  await goods.getByRole('button', { name: '确定' }).click()
  await pageOf(friend, 'pages/order/edit_order').getByRole('button', { name: '提交订单' }).click()
  await friend.getByRole('alertdialog', { name: '确认支付' }).getByRole('button', { name: '支付' }).click()
  await friend.getByRole('dialog', { name: '微信支付' }).getByRole('button', { name: '确认支付' }).click()
  await expect(pageOf(friend, 'pages/order/pay_result')).toBeVisible()
  // Paying led away from the room. The friend has to be back in it before the connection breaks,
  // since both viewers are checked afterwards.
  await friend.goto(`/#/pages-live/zhibo/live_player?id=${id}`)
  await expect(studio(page).getByLabel('点赞数')).toHaveText('1')

  // The three run together because both notices belong to the break. Checked after
  // `disconnectCamera` had returned, they could be gone already.
  await Promise.all([
    disconnectCamera(AWAY),
    expect(studio(page).getByText('正在重新连接')).toBeVisible(),
    expect(room(late).getByText('主播暂时离开')).toBeVisible(),
  ])
  await expect(studio(page).getByText('正在重新连接')).toBeHidden()
  await Promise.all([expectPlaying(late), expectPlaying(friend)])

  await skipTapGuards(page)
  // Going back from a running broadcast asks for confirmation first, and the studio closes after
  // the consent.
  await page.goBack()
  await page.getByRole('alertdialog').getByRole('button', { name: '确定' }).click()
  await expect(studio(page)).toHaveCount(0)
  for (const one of [friend, late]) {
    const slider = room(one).getByRole('slider', { name: '播放进度' })
    await expect(slider).toBeVisible()
    const length = () => film(one).evaluate((video: HTMLVideoElement) => video.duration)
    // The recording includes the time without a connection.
    await expect.poll(length).toBeGreaterThan(AWAY / 1000 + 10)
    await expect(slider).not.toHaveValue('0')
    // The slider counts in thousandths of the length. In a recording of 60 seconds, 800 leads to
    // 48 seconds, and the limit of 0.79 is 47.4, which leaves room for an inexact jump.
    await slider.fill('800')
    const place = () => film(one).evaluate((video: HTMLVideoElement) => video.currentTime / video.duration)
    await expect.poll(place).toBeGreaterThan(0.79)
  }
  await context.close()
})
