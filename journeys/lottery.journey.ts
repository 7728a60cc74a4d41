/*
 * Plays two lotteries whose winning place is set in the backend beforehand, so the tests can name
 * the prize. The first test loses the reply to a draw, repeats it and follows the prize to the
 * address form. The second measures where the reel comes to rest.
 */
import { expect, isContractOnly, pageOf, skipTapGuards, test } from './phone'

test('a draw whose reply was lost is repeated free of charge, and its prize is listed and sent to an address', async ({
  page,
  backend,
}) => {
  await backend.signIn(page)
  await backend.post('/dev/settings', { lotteryPlace: 1 })
  await page.goto('/#/topic/lottery/slot_game')
  const lottery = pageOf(page, 'topic/lottery/slot_game')
  const left = lottery.getByText(/今日还有\d+次抽奖机会/)
  // Read before the first attempt, so that the lost draw and its repetition together may cost one
  // chance. Starting from 3, the page has to show 2 at the end.
  const before = Number(/\d+/.exec((await left.textContent())!))
  const prize = page.getByRole('dialog', { name: '抽奖结果' })

  // Only the trial backend recognises a repeated draw.
  if (!isContractOnly) {
    await backend.post('/dev/faults', [{ method: 'addonsturntable.do', kind: 'lose' }])
    await lottery.getByRole('button', { name: '点击抽奖' }).click()
    await expect(page.getByText('网络错误,请重试')).toBeVisible()
    // Without this the reply to the repeated draw would be lost too.
    await backend.post('/dev/faults', [])
    // A new draw would win another prize. The repeated one has to return the first prize.
    await backend.post('/dev/settings', { lotteryPlace: 8 })
    await page.reload()
  }
  // The second tap must not start another draw: one chance is used, and the prize is listed once.
  await lottery.getByRole('button', { name: '点击抽奖' }).dblclick()
  await expect(prize).toContainText('听山青釉提梁壶', { timeout: 15_000 })
  // Cells count from 0, so place 1 is cell 0.
  await expect(lottery.locator('[data-cell="0"]')).toHaveClass(/lit/)
  await expect(page.getByText(`今日还有${before - 1}次抽奖机会`)).toBeAttached()

  await prize.getByRole('button', { name: '领取并前往' }).click()
  const list = pageOf(page, 'pages/my/exchange_list')
  await expect(list.getByText(/听山青釉提梁壶/)).toHaveCount(1)
  await skipTapGuards(page)
  await list.getByRole('button', { name: '填写地址' }).first().click()
  const form = pageOf(page, 'pages/order/lottery_order')
  await expect(form.getByRole('button', { name: /沈知微/ })).toBeVisible()
  await form.getByRole('button', { name: '提交信息' }).click()
  await expect(list.getByText('等待发货')).toBeVisible()
})

test('the older lottery opens from the same link, and its reel stops at the prize', async ({
  page,
  backend,
}) => {
  await backend.signIn(page)
  await backend.post('/dev/settings', { lotteryPlace: 5 })
  await page.goto('/#/topic/lottery/slot_game?id=2')
  const lottery = pageOf(page, 'topic/lottery/slot_game_old')
  await expect(lottery.locator('[data-award="5"]').first()).toBeAttached()
  await lottery.getByRole('button', { name: '开始抽奖' }).click()
  const prize = page.getByRole('dialog', { name: '抽奖结果' })
  await expect(prize).toContainText('竹骨手绘纸灯笼', { timeout: 15_000 })
  // Several cells of the reel may show the same prize, so the nearest one counts. If the window's
  // middle is at 150 and a cell reaches from 100 to 200, their distance is 0. Less than one pixel
  // is accepted.
  const distances = await lottery.locator('.reel-window').evaluate((frame) => {
    const middle = (box: DOMRect) => box.left + box.width / 2
    const window = middle(frame.getBoundingClientRect())
    return [...frame.querySelectorAll('[data-award="5"]')].map((cell) =>
      Math.abs(middle(cell.getBoundingClientRect()) - window),
    )
  })
  expect(Math.min(...distances)).toBeLessThan(1)
})
