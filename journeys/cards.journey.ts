import type { Page } from '@playwright/test'
import { expect, pageOf, skipTapGuards, test } from './phone'

const ENTRY = 'b2b/my_exchange/my_exchange'
const RECORDS = 'b2b/my_exchange/my_exchange_list'
const DAY = 86400

async function enterCard(page: Page, code: string, pwd: string) {
  // Another query before the hash restarts the app, without the previous card.
  await page.goto(`/?${code}#/${ENTRY}`)
  const entry = pageOf(page, ENTRY)
  await entry.getByLabel('卡号').fill(code)
  await entry.getByLabel('卡密').fill(pwd)
  return entry.getByRole('button', { name: '确认兑换' })
}

test('a double tap redeems a card once, and its delivery can be tracked', async ({ page, backend }) => {
  await backend.signIn(page)
  await (await enterCard(page, 'LHB260101001', '88882026')).dblclick()
  const told = page.getByRole('alertdialog')
  await expect(told).toHaveCount(1)
  await expect(told).toContainText('存入66.00元')
  await told.getByRole('button', { name: '确认' }).click()

  await (await enterCard(page, 'LH2509180326', '26031809')).dblclick()
  const goods = pageOf(page, 'b2b/my_exchange/my_exchange_confirm')
  await goods.getByText('澜园路 36 弄 8 号').click()
  await page.getByText('龙井路').click()
  await expect(goods.getByText('龙井路')).toBeVisible()
  // A reload does not replace the chosen address by the default one.
  await page.reload()
  await expect(goods.getByText('龙井路')).toBeVisible()
  // The address is saved, but the reply is lost. The second attempt finds it.
  await backend.post('/dev/faults', [{ method: 'exchange.confirm', kind: 'lose', times: 1 }])
  const done = page.getByRole('alertdialog', { name: '提示' })
  await expect(async () => {
    if (!(await done.isVisible()))
      await goods.getByRole('button', { name: '确认兑换' }).dblclick({ timeout: 500 })
    await expect(done).toBeVisible({ timeout: 500 })
  }).toPass()
  await done.getByRole('button', { name: '查看列表' }).click()

  await backend.post('/dev/time', { seconds: 7200 })
  await skipTapGuards(page)
  const records = pageOf(page, RECORDS)
  await records.getByRole('tab', { name: '兑换码' }).click()
  await expect(records.getByText('红包使用额度')).toHaveCount(1)
  await records.getByRole('button', { name: '查看物流' }).click()
  await expect(page.getByRole('dialog').getByText('已揽收')).toBeVisible()
})

test('a subscription card is given to a friend, who gets its monthly deliveries', async ({
  page,
  friend,
  backend,
}) => {
  await backend.signInAs(page, '13800000020')
  await page.addInitScript(() => {
    navigator.clipboard.writeText = async (text) => void Object.assign(window, { copied: text })
  })
  await page.goto('/#/pages/order/my_order')
  await pageOf(page, 'pages/order/my_order').getByRole('button', { name: '查看订阅卡' }).first().click()
  const cards = pageOf(page, 'b2b/my_exchange/sub_unused_virtual_card')
  await expect(cards.getByText('未兑换')).toHaveCount(3)
  await cards.getByRole('button', { name: '复制卡密' }).first().click()
  await page.getByRole('alertdialog').getByRole('button', { name: '我知道了' }).click()
  await page.waitForFunction(() => 'copied' in window)
  const text = await page.evaluate(() => (window as unknown as { copied: string }).copied)

  await friend.goto(/链接：(\S+)/.exec(text)![1]!)
  await friend.getByRole('link', { name: '打开澜禾汇' }).click()
  await pageOf(friend, ENTRY).getByRole('button', { name: '确认兑换' }).click()
  const activation = pageOf(friend, 'b2b/my_exchange/sub_card')
  await expect(activation.getByText('北山街 24 号')).toBeVisible()
  await activation.getByRole('button', { name: '提交并激活订阅' }).dblclick()
  await friend.getByRole('alertdialog').getByRole('button', { name: '我知道了' }).click()

  await backend.post('/dev/time', { seconds: 50 * DAY })
  await backend.signInAs(friend, '13800000002')
  await friend.goto(`/#/${RECORDS}`)
  await friend.reload()
  const records = pageOf(friend, RECORDS)
  // The number of deliveries depends on the day of the month.
  await expect(records.getByText(/^[23]\/6$/)).toBeVisible()
  await records.getByText('查看配送信息').click()
  const deliveries = pageOf(friend, 'b2b/my_exchange/sub_card_delivery_info')
  await expect(deliveries.getByText('待配送').first()).toBeVisible()
  await deliveries.getByRole('cell').getByRole('button').first().click()
  await expect(pageOf(friend, 'pages/order/order_details').getByText('三坑两涧肉桂')).toBeVisible()

  await page.reload()
  await expect(cards.getByText('未兑换')).toHaveCount(2)
})
