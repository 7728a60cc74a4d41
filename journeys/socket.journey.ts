import { expect, test } from './phone'

test('the service socket comes back after the backend restarts', async ({ page, backend }) => {
  await backend.signIn(page)
  const greetings: string[] = []
  page.on('websocket', (socket) => {
    if (socket.url().includes('/ws/service'))
      socket.on('framereceived', ({ payload }) => greetings.push(String(payload)))
  })
  await page.clock.install()
  await page.goto('/#/pages/tab/tab')
  await expect.poll(() => greetings).toEqual(['{"type":"connect"}'])
  // Parts of the page that are still on their way would be lost with the backend.
  await page.waitForLoadState('networkidle')

  await backend.stop()
  await backend.start()
  await backend.signIn()
  await expect(async () => {
    await page.clock.runFor(10_000)
    expect(greetings).toHaveLength(2)
  }).toPass()
})
