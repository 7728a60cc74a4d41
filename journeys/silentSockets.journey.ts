import type { Page } from '@playwright/test'
import { expect, withCamera, pageOf, test } from './phone'

test.use(withCamera)

const SILENCE = 60_000
/** Three phones reconnect slowly on a busy machine. */
const RECONNECT_TIMEOUT = { timeout: 60_000 }

/** Returns a switch that silences all sockets of a phone without closing them, as a tunnel does. */
async function silenceSwitch(phone: Page) {
  let silences = 0
  let isSilent = false
  await phone.routeWebSocket(/\/ws\//, (line) => {
    const server = line.connectToServer()
    const before = silences
    const isAlive = () => !isSilent && before === silences
    line.onMessage((message) => isAlive() && server.send(message))
    server.onMessage((message) => isAlive() && line.send(message))
    line.onClose((code, reason) => void (isAlive() && server.close({ code, reason })))
    server.onClose((code, reason) => void (isAlive() && line.close({ code, reason })))
  })
  return (silent: boolean) => {
    isSilent = silent
    if (!silent) silences++
  }
}

test('live streams, chats and push messages continue after all sockets were silent for a minute', async ({
  page,
  friend,
  browser,
  backend,
}) => {
  test.slow()
  await backend.post('/dev/settings', { agents: 1 })
  await backend.signIn(page)
  const shopper = await (await browser.newContext()).newPage()
  await backend.signInAs(shopper, '13800000015')
  const phones = [page, friend, shopper]
  const switches = await Promise.all(phones.map(silenceSwitch))

  await page.goto('/#/pages-live/zhibo/live_pusher?id=700')
  const studio = pageOf(page, 'pages-live/zhibo/live_pusher')
  await studio.getByRole('button', { name: '开始直播' }).click()
  await expect(studio.getByRole('timer')).toBeVisible({ timeout: 20_000 })
  await friend.goto('/#/pages-live/zhibo/live_player?isShare=true&id=700')
  const room = pageOf(friend, 'pages-live/zhibo/live_player')
  const countFrames = () =>
    room
      .locator('video')
      .evaluate((film: HTMLVideoElement) => film.getVideoPlaybackQuality().totalVideoFrames)
  const countNewFrames = async () => {
    const before = await countFrames()
    await friend.waitForTimeout(500)
    return (await countFrames()) - before
  }
  await expect.poll(countNewFrames, { timeout: 20_000 }).toBeGreaterThan(0)
  await shopper.goto('/#/b2b/customer_service/customer_service_chat?id=101')
  const chat = pageOf(shopper, 'b2b/customer_service/customer_service_chat')
  await expect(chat.getByText('猜你想问')).toBeVisible()

  const expectPush = () =>
    expect(async () => {
      await backend.post('/dev/push', { payload: { title: '新窑', content: '今晚开窑' } })
      await expect(shopper.getByText('今晚开窑').first()).toBeVisible({ timeout: 500 })
    }).toPass(RECONNECT_TIMEOUT)
  await expectPush()

  for (const setSilent of switches) setSilent(true)
  await room.getByText('有什么想问主播的吗').click()
  await room.getByPlaceholder('来和主播说些什么吧').fill('杯子有链接吗')
  await friend.keyboard.press('Enter')
  await chat.getByLabel('消息', { exact: true }).fill('运费怎么算')
  await shopper.keyboard.press('Enter')
  await friend.waitForTimeout(SILENCE)
  for (const one of [studio, room, chat]) await expect(one.getByText('正在重新连接')).toBeVisible()
  await expect(room.getByRole('button', { name: '重新发送' })).toBeVisible()
  await expect(chat.getByRole('button', { name: '重新发送' })).toBeVisible()

  for (const setSilent of switches) setSilent(false)
  await Promise.all([
    expect(studio.getByRole('log').getByText('杯子有链接吗')).toHaveCount(1, RECONNECT_TIMEOUT),
    expect(chat.getByText('包邮')).toHaveCount(1, RECONNECT_TIMEOUT),
    expect.poll(countNewFrames, RECONNECT_TIMEOUT).toBeGreaterThan(0),
    expectPush(),
  ])
  for (const one of [studio, room, chat]) await expect(one.getByText('正在重新连接')).toHaveCount(0)
  await expect(room.getByRole('button', { name: '重新发送' })).toHaveCount(0)
  await shopper.context().close()
})
