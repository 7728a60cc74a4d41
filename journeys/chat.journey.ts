import type { Page, WebSocketRoute } from '@playwright/test'
import { expect, goBack, pageOf, signInByCode, test } from './phone'

const PICTURE = Buffer.from(
  'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNkYPhfDwAChwGA60e6kgAAAABJRU5ErkJggg==',
  'base64',
)

/**
 * Controls the socket to customer service: `isDead` drops the next message of the phone and all later ones in both
 * directions, and `cut` closes the socket.
 */
async function controlSocket(page: Page) {
  const socket = { isDead: false, cut: () => {} }
  await page.routeWebSocket(/ws\/service/, (phone: WebSocketRoute) => {
    const server = phone.connectToServer()
    let isLost = false
    phone.onMessage((text) => {
      isLost ||= socket.isDead
      if (!isLost) server.send(text)
    })
    server.onMessage((text) => !isLost && phone.send(text))
    socket.cut = () => void phone.close()
  })
  return socket
}

test('every message arrives once, in order and marked as read, although the connection fails', async ({
  page,
  backend,
}) => {
  await backend.post('/dev/settings', { agents: 1 })
  await backend.signIn(page)
  const socket = await controlSocket(page)
  await page.goto('/#/pages/shangpin/shangpin_details?id=1001')
  await page.getByRole('button', { name: '客服' }).click()
  const chat = pageOf(page, 'b2b/customer_service/customer_service_chat')
  await expect(chat.getByText('猜你想问')).toBeVisible()
  const send = async (text: string) => {
    await chat.getByLabel('消息', { exact: true }).fill(text)
    await page.keyboard.press('Enter')
  }

  await chat.getByRole('button', { name: '发送商品' }).click()
  await expect(chat.getByText('听山青釉提梁壶有现货')).toBeVisible()

  socket.isDead = true
  await send('有几种颜色？')
  const choosing = page.waitForEvent('filechooser')
  await chat.getByRole('button', { name: '图片', exact: true }).click()
  await (await choosing).setFiles({ name: 'cup.png', mimeType: 'image/png', buffer: PICTURE })
  await expect(chat.getByRole('button', { name: '重新发送' })).toHaveCount(2)

  // The phone is online again, and opens a new socket that works.
  socket.isDead = false
  await page.evaluate(() => window.dispatchEvent(new Event('online')))
  await expect(chat.getByText('釉色：')).toBeVisible()
  socket.cut()
  await send('谢谢')
  // The first one is from an earlier day.
  await expect(chat.getByText('不客气')).toHaveCount(2)

  // This time there is no `online` event: the phone has to notice by itself that the socket is dead.
  socket.isDead = true
  await send('发票可以开吗')
  const again = chat.getByRole('button', { name: '重新发送' })
  await expect(again).toBeVisible()
  socket.isDead = false
  await again.click()
  await expect(chat.getByText('电子发票')).toBeVisible()

  /** Returns what the user has sent since the greeting. */
  const sentMessages = () =>
    chat.locator('.questions ~ .message-row:has(.own)').evaluateAll((rows) =>
      rows.map((row) => {
        const bubble = row.querySelector('.bubble')!
        const kind = ['goods', 'photo'].find((one) => bubble.classList.contains(one))
        return [kind ?? bubble.textContent, row.querySelector('.mark')!.textContent]
      }),
    )
  const all = [
    ['goods', '已读'],
    ['有几种颜色？', '已读'],
    ['photo', '已读'],
    ['谢谢', '已读'],
    ['发票可以开吗', '已读'],
  ]
  await expect.poll(sentMessages).toEqual(all)
  await page.reload()
  await expect(chat.getByText('在线')).toBeVisible()
  expect(await sentMessages()).toEqual(all)
})

test('a chat shows a loading indicator at first, and its saved messages after a reload', async ({
  page,
  backend,
}) => {
  await backend.post('/dev/settings', { agents: 1 })
  await backend.signIn(page)
  const release = await backend.hold('chat.history_message')
  await page.goto('/#/b2b/customer_service/customer_service_chat?id=101')
  const chat = pageOf(page, 'b2b/customer_service/customer_service_chat')
  const waiting = chat.getByRole('status', { name: '加载中' })
  await expect(waiting).toBeVisible()
  await release()
  await expect(chat.getByText('猜你想问')).toBeVisible()
  await expect(waiting).toBeHidden()

  await backend.hold('chat.history_message')
  await page.reload()
  await expect(chat.getByText('猜你想问')).toBeVisible()
  await expect(waiting).toBeHidden()
})

test('the message centre shows a late answer of the agent until it is read', async ({ page, backend }) => {
  await backend.post('/dev/settings', { agents: 0 })
  await backend.signIn(page)
  await page.goto('/#/b2b/customer_service/customer_service')
  const centre = pageOf(page, 'b2b/customer_service/customer_service')
  const chat = pageOf(page, 'b2b/customer_service/customer_service_chat')
  const row = centre.getByRole('button', { name: '一间茶事' })
  await row.click()
  await expect(chat.getByText('（离线）')).toBeVisible()
  await chat.getByLabel('消息', { exact: true }).fill('运费怎么算')
  await page.keyboard.press('Enter')
  await expect(chat.getByText('已收到您的留言')).toBeVisible()
  await expect(chat.getByText('未读')).toBeVisible()

  await goBack(page)
  await expect(centre.locator('.chats .inbox-row').first()).toContainText('运费怎么算')
  // The app is closed when the agent comes back.
  await page.goto('about:blank')
  await backend.post('/dev/settings', { agents: 1 })
  await page.goto('/#/b2b/customer_service/customer_service')
  await expect(row).toContainText('未读1条')
  await expect(row).toContainText('包邮')
  await row.click()
  await expect(chat.getByText('包邮')).toBeVisible()
  await goBack(page)
  await expect(row).not.toContainText('未读')
})

test('unsent messages are not sent by the next user who signs in', async ({ page, backend }) => {
  await backend.post('/dev/settings', { agents: 1 })
  await backend.signIn(page)
  const socket = await controlSocket(page)
  await page.goto('/#/b2b/customer_service/customer_service_chat?id=103')
  const chat = pageOf(page, 'b2b/customer_service/customer_service_chat')
  await expect(chat.getByText('猜你想问')).toBeVisible()
  const send = async (text: string) => {
    await chat.getByLabel('消息', { exact: true }).fill(text)
    await page.keyboard.press('Enter')
  }
  socket.isDead = true
  await send('我的手机号是多少')
  const again = chat.getByRole('button', { name: '重新发送' })
  await expect(again).toBeVisible()

  await backend.post('/dev/reset')
  await backend.post('/dev/settings', { agents: 1 })
  socket.isDead = false
  await again.click()
  await signInByCode(page, backend, '13912345678')
  await send('您好')
  await expect(chat.getByText('在的，请讲')).toBeVisible()
  await expect(chat.getByText('我的手机号是多少')).toHaveCount(0)
})
