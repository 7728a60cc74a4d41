import { expect, test } from './phone'

test('the customer service socket reconnects after a restart of the backend', async ({ page, backend }) => {
  await backend.signIn(page)
  let greetings = 0
  page.on('websocket', (socket) =>
    socket.on('framereceived', ({ payload }) => void (payload === '{"type":"connect"}' && greetings++)),
  )
  await page.goto('/#/pages/tab/tab')
  await expect.poll(() => greetings).toBe(1)
  // Parts of the page that are still loading would fail without the backend.
  await page.waitForLoadState('networkidle')

  await backend.stop()
  await backend.start()
  await backend.signIn()
  await expect.poll(() => greetings).toBe(2)
})
