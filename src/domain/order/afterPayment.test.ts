import { expect, test } from 'vitest'
import type { AfterPaySetting } from '@/contract/payments'
import { afterPayment } from './afterPayment'

const setting: AfterPaySetting = {
  toast_status: 1,
  toast_rate: 1,
  img: 'landing.png',
  landing_page: [{ id: 2, img: 'a&b.png', page_name: '茶' }],
  landing_page_id: 2,
  merchant_pay_advert: [{ img_url: 'advert.png', jump_type: 2, jump_target: '/pages/a?b=1', name: '春' }],
  food_pop: {
    toast_status: 1,
    toast_rate: 1,
    img: 'food.png',
    jump_target: 0,
    jump_target_url: '/pages/food',
  },
}

test.each([
  ['an advert of the shop, every time', { from: 'food', merchantId: '8' }, {}, 'advert.png'],
  ['no advert of the shop without its id', { merchantId: '0' }, {}, 'landing.png'],
  ['the food popup', { from: 'food' }, {}, 'food.png'],
  ['no food popup a second time on a day', { from: 'food' }, { 'food_pop_2024-3-7': 1 }, undefined],
  ['the popup of the platform', {}, {}, 'landing.png'],
  ['the popup of the platform again on another day', {}, { _is_first_order_5: '2024-3-6' }, 'landing.png'],
  ['no popup of the platform a second time on a day', {}, { _is_first_order_5: '2024-3-7' }, undefined],
])('shows %s', (_what, payment, known: Record<string, unknown>, img) => {
  const { popup } = afterPayment(setting, {
    from: '',
    merchantId: '',
    userId: 5,
    today: '2024-3-7',
    readSaved: (key) => known[key] ?? '',
    ...payment,
  })
  expect(popup?.img).toBe(img)
})
