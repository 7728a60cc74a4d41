import type { Page } from '@playwright/test'
import { expect, goBack, pageOf, setHidden, test } from './phone'

const MINUTE = 60_000
/** Seconds. The test starts in the early afternoon. */
const UNTIL_NIGHT = 10 * 3600

const player = (page: Page) => pageOf(page, 'pages-live/zhibo/video_detail')
const films = '/#/pages-live/zhibo/video_detail?clear_cache=1&openPage=live_list&type=videos&id=1'

async function typeDigits(page: Page, route: string, digits: string) {
  const field = pageOf(page, route).getByLabel('四位监护密码')
  await field.fill('')
  await field.pressSequentially(digits)
}

test('youth mode stops films after forty minutes until a guardian allows more, and always at night', async ({
  page,
  backend,
}) => {
  await page.clock.install()
  await backend.signIn(page)
  await page.goto('/#/pages-live/zhibo/adolescent')
  const rules = pageOf(page, 'pages-live/zhibo/adolescent')
  await rules.getByRole('button', { name: '开启青少年模式' }).click()
  const password = 'pages-live/zhibo/adolescent_password'
  await typeDigits(page, password, '2468')
  await expect(pageOf(page, password)).toContainText('确认密码')
  await typeDigits(page, password, '2469')
  await expect(page.getByText('密码不一致')).toBeVisible()
  await typeDigits(page, password, '2468')
  await expect(rules).toContainText('青少年模式已开启')

  await page.goto(films)
  await expect(player(page).locator('video')).not.toHaveCount(0)
  await expect(player(page).getByLabel('点赞')).toHaveCount(0)
  const lock = player(page).getByRole('region', { name: '防沉迷提示' })
  const watch = async () => {
    const told = page.waitForResponse((reply) => reply.url().includes('screen_usage_time'))
    await page.clock.runFor(MINUTE)
    return (await told).request()
  }
  // The user has also watched on another phone.
  const here = await watch()
  await page.request.post(here.url(), { data: { ...here.postDataJSON(), minute: 38 } })
  await watch()
  await expect(lock).toHaveCount(0)
  await watch()
  await expect(lock).toContainText('不超过40分钟')
  await expect
    .poll(() =>
      player(page)
        .locator('video')
        .evaluateAll((all) => all.every((video) => (video as HTMLVideoElement).paused)),
    )
    .toBe(true)
  await page.reload()
  await expect(lock).toBeVisible()
  await typeDigits(page, 'pages-live/zhibo/video_detail', '1357')
  await expect(page.getByText('监护密码错误')).toBeVisible()
  await expect(lock).toBeVisible()
  await typeDigits(page, 'pages-live/zhibo/video_detail', '2468')
  await expect(lock).toHaveCount(0)

  await page.goto('/#/pages-live/zhibo/live_player?id=706')
  const room = pageOf(page, 'pages-live/zhibo/live_player').getByRole('region').first()
  await expect(room).toHaveAccessibleName(/./)
  await expect(room, 'the next one').not.toContainText('内容限制')
  await page.goto(films)

  // Changes both clocks, because the app uses the phone's if the server does not send its time.
  await page.clock.setSystemTime(Date.now() + UNTIL_NIGHT * 1000)
  await backend.post('/dev/time', { seconds: UNTIL_NIGHT })
  await expect(async () => {
    await page.clock.runFor(MINUTE)
    await expect(lock).toContainText('每日22时至次日6时', { timeout: 1000 })
  }).toPass()
  await expect(lock.getByLabel('四位监护密码')).toHaveCount(0)
  await page.goto('/#/pages-live/zhibo/live_player?id=701')
  await expect(
    pageOf(page, 'pages-live/zhibo/live_player').getByRole('region', { name: '防沉迷提示' }),
  ).toBeVisible()
  await goBack(page)
})

test('an open film follows when another phone turns youth mode on or off', async ({ page, backend }) => {
  await backend.signIn(page)
  await page.goto(films)
  const like = player(page).getByLabel('点赞').first()
  await expect(like).toBeVisible()
  for (const op of [1, 0]) {
    const mode = { op, pass: '2468', re_pass: '2468' }
    await backend.post('/api?method=user.adolescent_model&token=journey_login', mode)
    await setHidden(page, true)
    await setHidden(page, false)
    await expect(like).toBeVisible({ visible: !op })
  }
})

test('a user whose login has ended can watch films', async ({ page, backend }) => {
  await backend.signIn(page)
  await page.addInitScript(() => localStorage.setItem('app.token', '"long gone"'))
  const refusal = page.waitForResponse((reply) => reply.url().includes('user.info'))
  await page.goto(films)
  await (await refusal).finished()
  // A login page would open at once.
  await page.waitForTimeout(500)
  await expect(player(page).getByLabel('点赞').first()).toBeVisible()
})
