import type { Route } from '@playwright/test'
import { expect, goBack, isContractOnly, pageOf, test } from './phone'

const CLERK = '13800000021'

test('a clerk accepts one piece of a voucher, undoes it, and then accepts all pieces once', async ({
  page,
  backend,
  browser,
}) => {
  await backend.signIn(page)
  await page.goto('/#/pages/e_voucher/my_ver_record')
  const own = pageOf(page, 'pages/e_voucher/my_ver_record')
  await own
    .locator('section')
    .filter({ hasText: '部分核销' })
    .getByRole('button', { name: '核销码', exact: true })
    .click()
  const details = pageOf(page, 'pages/order/order_details')
  const code = await details.locator('.verification .line .num').innerText()
  const left = details.locator('.verification .pieces')
  await expect(left).toContainText('（2）次')

  const clerk = await (await browser.newContext()).newPage()
  await backend.signInAs(clerk, CLERK)
  const start = pageOf(clerk, 'pages/e_voucher/b_scan_verification')
  const typed = pageOf(clerk, 'pages/e_voucher/b_m_verification')
  const check = pageOf(clerk, 'pages/e_voucher/e_voucher_check')

  // Collects one of two pieces after a scan, although the reply is lost.
  await clerk.goto(`/#/pages/e_voucher/e_voucher_check?verify_type=1&verify_code=${code}`)
  const loseReply = (request: Route) => request.fetch().then(() => request.abort())
  await clerk.route(/method=order\.verify&/, loseReply, { times: 1 })
  await check.getByRole('button', { name: '核验', exact: true }).click()
  await clerk.getByRole('dialog', { name: '核验次数' }).getByRole('button', { name: '提交' }).click()
  await expect(left).toContainText('（1）次')
  await clerk.goto('/#/pages/e_voucher/b_scan_verification')
  await start.getByRole('button', { name: '手动核验' }).click()
  await typed.getByLabel('核销码').fill(code)
  // Only the trial backend recognises a repeated request.
  if (!isContractOnly) {
    await typed.getByRole('button', { name: '确认' }).click()
    await check.getByRole('button', { name: '核验', exact: true }).click()
    await expect(clerk.getByText('核验成功，剩余1次')).toBeVisible()
    await expect(typed).toBeVisible()
  }

  await goBack(clerk)
  await expect(start.getByText('今日核验：1笔')).toBeVisible()
  await start.getByRole('button', { name: '撤回' }).click()
  await clerk.getByRole('alertdialog').getByRole('button', { name: '确认' }).click()
  await expect(start.getByText('已撤回')).toBeVisible()
  await expect(left).toContainText('（2）次')

  await start.getByRole('button', { name: '手动核验' }).click()
  await typed.getByLabel('核销码').fill(code)
  await typed.getByRole('button', { name: '确认' }).click()
  await check.getByRole('button', { name: '核验', exact: true }).click()
  const count = clerk.getByRole('dialog', { name: '核验次数' })
  await count.getByRole('button', { name: '全部' }).click()
  await count.getByRole('button', { name: '提交' }).click()
  await expect(clerk.getByText('核验成功')).toBeVisible()
  await expect(details.getByText('核销完毕').first()).toBeVisible()
  await expect(typed).toBeVisible()
  await typed.getByRole('button', { name: '确认' }).click()
  await expect(check.getByRole('button', { name: '关闭' })).toBeVisible()
  await expect(check.getByRole('button', { name: '核验', exact: true })).toHaveCount(0)
  await clerk.context().close()
})
