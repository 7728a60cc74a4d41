import { expect, pageOf, setHidden, test } from './phone'

const DAY = 24 * 3600

test('an app that was open overnight shows the sales of the new day as soon as it is online', async ({
  page,
  backend,
}) => {
  await page.clock.install()
  // The last request of the services that start after the first page.
  const started = page.waitForRequest(/checkversion/)
  await page.goto('/#/pages/kill/home')
  await started
  const timer = pageOf(page, 'pages/kill/home').getByRole('timer')
  await expect(timer).toContainText('距结束')

  await setHidden(page, true)
  const { now } = (await backend.post('/dev/time', { seconds: DAY })) as { now: number }
  await page.clock.setSystemTime(now * 1000)
  await page.context().setOffline(true)
  await setHidden(page, false)
  await expect(timer).toContainText('已结束')

  await page.context().setOffline(false)
  await expect(timer).toContainText('距结束')
})
