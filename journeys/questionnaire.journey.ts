import type { Page } from '@playwright/test'
import { expect, pageOf, test } from './phone'

/** Opens the page as a link does, without other pages below it. */
async function openQuestionnaire(page: Page) {
  await page.goto('about:blank')
  await page.goto('/#/topic/question/index')
}

test('a buyer answers the questionnaire and gets one voucher, even after a lost reply', async ({
  page,
  backend,
}) => {
  await backend.signIn(page)
  await openQuestionnaire(page)
  const goods = pageOf(page, 'pages/shangpin/shangpin_details')
  await goods.getByRole('button', { name: '立即购买' }).last().click()
  await goods.getByRole('button', { name: '确定' }).click()
  await pageOf(page, 'pages/order/edit_order').getByRole('button', { name: '提交订单' }).click()
  await page.getByRole('alertdialog', { name: '确认支付' }).getByRole('button', { name: '支付' }).click()
  await page.getByRole('dialog', { name: '微信支付' }).getByRole('button', { name: '确认支付' }).click()
  await expect(page.getByText('支付成功')).toBeVisible()

  await openQuestionnaire(page)
  const questions = pageOf(page, 'topic/question/question')
  const submit = questions.getByRole('button', { name: '提交' })
  const choices = questions.getByRole('radiogroup')
  await expect(choices).toHaveCount(5)
  for (const choice of await choices.all()) await choice.getByRole('radio').nth(1).click()
  await submit.click()
  await expect(page.getByText('您还有题目未完成！')).toBeVisible()
  await questions.getByLabel('建议和意见').fill('再淡一点')
  await backend.post('/dev/faults', [{ method: 'questionnaire.minglan_add', kind: 'lose' }])
  await submit.click()
  await expect(page.getByText('网络错误,请重试')).toBeVisible()
  await backend.post('/dev/faults', [])
  await submit.dblclick()
  await page.getByRole('dialog').getByRole('button', { name: '立即查看' }).click()
  await expect(pageOf(page, 'pages/my/coupon').getByText('冷泡茶0.1元兑换券')).toHaveCount(1)
})
