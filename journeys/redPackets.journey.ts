import type { Page } from '@playwright/test'
import { expect, pageOf, test } from './phone'

const CAMPAIGN = 'pages/activity/red_packet/home'
const claimIn = (page: Page) => pageOf(page, CAMPAIGN).getByRole('button', { name: '领取红包' })
const BALANCE = 15.2

test('a red packet is paid out once, despite a double tap and a second window', async ({ page, backend }) => {
  await backend.signIn(page)
  const second = await page.context().newPage()
  for (const one of [page, second]) await one.goto(`/#/${CAMPAIGN}?id=1`)
  await expect(claimIn(second)).toBeVisible()
  const claims: string[] = []
  page.on('request', (request) => request.url().includes('redpacket.get') && claims.push(request.url()))

  await claimIn(page).dblclick()
  const result = pageOf(page, 'pages/activity/red_packet/result')
  await expect(result).toContainText('恭喜您获得了')
  const amount = Number((await result.locator('.price .read-out').textContent())!.slice(1))
  expect(amount).toBeGreaterThan(0)
  expect(claims).toHaveLength(1)

  await claimIn(second).click()
  await expect(second.getByRole('status')).toContainText('您已领取过了')
  await expect(pageOf(second, CAMPAIGN).locator('.price .read-out')).toHaveText(`¥${amount.toFixed(2)}`)

  await second.goto('/#/pages/activity/red_packet/details')
  const log = pageOf(second, 'pages/activity/red_packet/details')
  await expect(log.locator('header .price .read-out')).toHaveText(`¥${(BALANCE + amount).toFixed(2)}`)
  // One is from four days ago.
  await expect(log.getByText('岁末红包')).toHaveCount(2)
})

test('a red packet whose reply was lost is shown as claimed, with its amount', async ({ page, backend }) => {
  await backend.signIn(page)
  await page.goto(`/#/${CAMPAIGN}?id=1`)
  await expect(claimIn(page)).toBeVisible()
  await backend.post('/dev/faults', [{ method: 'redpacket.get', kind: 'lose', times: 1 }])
  await claimIn(page).click()
  await expect(pageOf(page, CAMPAIGN).getByText('您已领取过了')).toBeVisible()
  await expect(pageOf(page, CAMPAIGN).getByRole('button', { name: '去使用' })).toBeEnabled()
})

test('a red packet can be opened as soon as its session begins, even if all reloads fail', async ({
  page,
  backend,
}) => {
  await backend.signIn(page)
  let replies = 0
  await page.route(/redpacket\.acts/, async (request) => {
    if (replies++) return request.abort()
    const response = await request.fetch()
    const reply = (await response.json()) as { data: { id: number; start_ts: number; end_ts: number }[] }
    const session = reply.data[0]!
    const now = Math.floor(Date.now() / 1000)
    reply.data.unshift({ ...session, id: 0, end_ts: now + 5 })
    session.start_ts = now + 12
    await request.fulfill({ response, json: reply })
  })
  await page.goto(`/#/${CAMPAIGN}?id=1`)
  const campaign = pageOf(page, CAMPAIGN)
  await expect(campaign).toContainText('当前活动还剩')
  await expect(campaign).toContainText('活动开始还剩', { timeout: 30_000 })
  await expect(campaign).toContainText('当前活动还剩', { timeout: 30_000 })
  await claimIn(page).click()
  await expect(pageOf(page, 'pages/activity/red_packet/result')).toContainText('恭喜您获得了')
})
