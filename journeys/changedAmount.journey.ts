import type { Page } from '@playwright/test'
import { expect, pageOf, skipTapGuards, test } from './phone'

interface AmountChange {
  address: string
  /** The last tap confirms the amount that the user has seen. */
  taps: [route: string, button: string][]
  /** Requests whose replies have another amount after the last tap. */
  method: RegExp
  field: string
  now: string
}

const ORDER = 'pages/order/edit_order'
const OFFER = 'pages-live/integral/shangpin_detail'
const MENU = 'pages/food/dish_home'
const points = { method: /v2point\.detail/, field: 'point', now: '需使用99999积分' }

const changes: Record<string, AmountChange> = {
  'the rest after a deposit': {
    address: 'pages/shangpin/shangpin_details?id=2308',
    taps: [
      ['pages/shangpin/shangpin_details', '支付定金'],
      ['', '确定'],
      [ORDER, '提交订单'],
      ['', '同意下单'],
    ],
    method: /goods\.getproductinfo/,
    field: 'price',
    now: '尾款￥99',
  },
  'goods for points': {
    ...points,
    address: `${OFFER}?id=101`,
    taps: [
      [OFFER, '立即兑换'],
      [ORDER, '提交订单'],
      ['', '支付'],
    ],
  },
  'a coupon for points': {
    ...points,
    address: `${OFFER}?id=11`,
    taps: [
      [OFFER, '立即兑换'],
      ['', '兑换'],
    ],
  },
  'dishes that are paid later': {
    address: `${MENU}?s_id=203&row_no=A3`,
    taps: [
      [MENU, '葱油拌面 加入购物车'],
      [MENU, '提交'],
      ['pages/food/dish_edit_order', '提交'],
      ['', '提交'],
    ],
    method: /v2foods\.cart\b/,
    field: 'price',
    now: '共￥99999',
  },
}

async function tap(page: Page, [route, name]: AmountChange['taps'][number]) {
  await skipTapGuards(page)
  const place = route ? pageOf(page, route) : page.getByRole('alertdialog').or(page.getByRole('dialog'))
  await place.getByRole('button', { name, exact: true }).click()
}

test.beforeEach(({ page, backend }) => backend.signIn(page))

for (const [name, { address, taps, method, field, now }] of Object.entries(changes))
  test(`${name}: asks the user to confirm an amount that has changed`, async ({ page }) => {
    const ordered: string[] = []
    page.on(
      'request',
      (request) => /\.(create|exchange)\b/.test(request.url()) && ordered.push(request.url()),
    )
    await page.goto(`/#/${address}`)
    for (const one of taps.slice(0, -1)) await tap(page, one)
    await expect(page.getByRole('button', { name: taps.at(-1)![1], exact: true }).last()).toBeEnabled()
    await page.route(method, async (route) => {
      const response = await route.fetch()
      const body = (await response.text()).replace(
        new RegExp(`"${field}":"?[\\d.]+"?`, 'g'),
        `"${field}":99999`,
      )
      await route.fulfill({ response, body })
    })
    await tap(page, taps.at(-1)!)
    const question = page.getByRole('alertdialog', { name: '订单金额有变化' })
    await expect(question).toContainText(now)
    await question.getByRole('button', { name: '再想想' }).click()
    await expect(question).toBeHidden()
    expect(ordered).toEqual([])
  })
