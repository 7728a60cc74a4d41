/*
 * Checks how an order is priced and turned into requests before it is placed. The helpers build
 * small rows and a whole `Checkout`, running the query and rows through the real `readPurchase`
 * and `readRows`, so the tables also test how readers and calculations fit together. Prices go in
 * as yuan and totals come out as cents. Later tests pass such checkouts, with notes on address,
 * messages and invoices, to the request builders and the search for missing input.
 */
import { describe, expect, test } from 'vitest'
import type { CartProduct } from '@/contract/cart'
import type { CouponChoice } from '../coupon/stacking'
import { checkoutTotals, initialDelivery, splitDeliverable, type Checkout } from './checkout'
import { readRows, type OrderRow } from './orderList'
import { NO_LIMITS, readPreOrder } from './limits'
import { readPurchase } from './purchaseKinds'
import { findOrderProblem, orderRequest, preOrderRequest, type OrderNotes } from './request'

const choice = (amount: number, id = 1) => ({ amount, coupons: [{ record: { id } }] }) as CouponChoice

/**
 * The row id equals the merchant id and the product id is ten times that, so shop 12 sells product
 * 120. `fields` is spread last and overrides the defaults; a `ship_method` in it sits on the row
 * itself, beside the 1 of the product.
 */
function row(merchant_id: number, price: number, fields: Partial<OrderRow> = {}) {
  const products = { id: merchant_id * 10, merchant_id, price, ship_method: 1 } as CartProduct
  return { id: merchant_id, products, nums: 1, ...fields }
}

/** An order with a freight of 6 yuan per shop, free from 99 yuan. */
function checkout(
  query: Record<string, string>,
  rows: ReturnType<typeof row>[],
  fields: Partial<Checkout> = {},
): Checkout {
  const quote = { cost_freight: '6.00', goodsmoney: '99.00' }
  return {
    purchase: readPurchase(query, { help_price: 59.9 }),
    rows: readRows(rows),
    delivery: 1,
    quotes: { 3: quote, 12: quote },
    limits: NO_LIMITS,
    coupons: { shops: [], platform: choice(0) },
    redPacket: { balance: 0, isOn: true },
    ...fields,
  }
}
const CART = { type: 'gouwuche' }

describe('the amount to pay', () => {
  const discounts = {
    coupons: { shops: [choice(1000, 5), choice(500, 6)], platform: choice(2000, 7) },
    redPacket: { balance: 1250, isOn: true },
  }
  // Opens the red packet but no coupons, so of the chosen discounts only 1250 is deducted: 6000 -
  // 1250 = 4750.
  const seckill = readPreOrder({ is_seckill: 1, redpacket: 1 })
  const deposit = { price: { deposit: 100, price: 300 } }

  // With all discounts, goods of 20000 lose 1000 + 500 + 2000 for coupons and 1250 for the red
  // packet, which leaves 15250. The two limits for free freight differ at the edge: the quote's 99
  // yuan are free from equality on, while the shop's own amount must be exceeded, so 50 pays 600
  // and 51 nothing. The helped price replaces that of the goods but not the freight: 5990 + 600 =
  // 6590.
  test.each<[string, Record<string, string>, ReturnType<typeof row>[], Partial<Checkout>, number]>([
    ['the price of the goods with the freight of each shop', CART, [row(12, 50), row(3, 50)], {}, 11200],
    ['without freight from the threshold on', {}, [row(3, 99)], {}, 9900],
    ['with freight up to the free amount of the shop', {}, [row(3, 50, { free_goods_money: 50 })], {}, 5600],
    [
      'without freight above the free amount of the shop',
      {},
      [row(3, 51, { free_goods_money: '50.00' })],
      {},
      5100,
    ],
    ['without freight for collected goods', CART, [row(3, 50, { ship_method: 3 }), row(12, 50)], {}, 10600],
    ['reduced by coupons and the red packet', CART, [row(12, 100), row(3, 100)], discounts, 15250],
    [
      'without discounts before the reply about the limits',
      {},
      [row(3, 100)],
      { ...discounts, limits: null },
      10000,
    ],
    [
      'reduced only by the discounts of a flash sale, without freight',
      { isBuy: '1' },
      [row(3, 60)],
      { ...discounts, limits: seckill },
      4750,
    ],
    [
      'the deposits of a presale, without freight',
      { presale: '2' },
      [row(3, 300, { nums: 2, presale: deposit })],
      discounts,
      20000,
    ],
    [
      'the price that friends helped to reach',
      { is_help: 'true', discount_type: '0' },
      [row(3, 80)],
      {},
      6590,
    ],
    ['the cash part of a points exchange', { from: 'integral' }, [row(3, 100)], discounts, 10000],
    ['at least one cent', {}, [row(3, 100)], { coupons: { shops: [choice(10000)], platform: choice(0) } }, 1],
  ])('is %s', (_what, query, rows, fields, payable) => {
    expect(checkoutTotals(checkout(query, rows, fields)).payable).toBe(payable)
  })

  test('is calculated for each shop', () => {
    // Shop 12 goes in first but shop 3 comes out first, and coupons are matched to the resulting
    // shops by index. So the 1000 belongs to shop 3: 5000 + 600 - 1000 = 4600. The platform coupon
    // and the red packet are not part of a subtotal.
    const { shops } = checkoutTotals(checkout(CART, [row(12, 100), row(3, 50)], discounts))
    expect(shops).toMatchObject([
      { merchant_id: 3, freight: 600, discount: 1000, subtotal: 4600 },
      { merchant_id: 12, freight: 0, discount: 500, subtotal: 9500 },
    ])
  })

  test('is not reduced by the red packet if one item forbids that', () => {
    // A single row with 2 blocks the red packet for the whole order, the goods of the other shop
    // included.
    const rows = [row(3, 100), row(12, 100, { can_use_red_packet: 2 })]
    expect(checkoutTotals(checkout(CART, rows, discounts))).toMatchObject({ deductible: 0, deduction: 0 })
  })
})

// Ids count only under the merchant of the row: 120 listed for shop 3 does not affect that shop's
// product 30. Texts must become numbers while reading, because `splitDeliverable` compares with
// `includes`, which is strict.
test.each([
  ['Separates goods that cannot be sent to the address', { 12: [120], 3: [120] }, 1],
  ['Reads their ids also as texts in a record', { 12: { 0: '120' } }, 1],
  ['Sends all goods if the reply has no list', null, 0],
])('%s', (_what, jd_api_check, unreachable) => {
  const rows = readRows([row(3, 1), row(12, 1)])
  const limits = readPreOrder({ jd_api_check, is_seckill: 0 })
  expect(limits.discounts).toEqual({ shop: true, platform: true, redPacket: true })
  expect(splitDeliverable(rows, limits).undeliverable).toEqual(unreachable ? [rows[1]] : [])
})

describe('the request', () => {
  const notes: OrderNotes = {
    address: 8,
    memos: { 3: '轻放' },
    invoices: { 3: { type: 2, name: '个人' } },
    blessing: '',
    startedAt: 1000,
  }
  const coupons = { shops: [choice(100, 5)], platform: choice(100, 7) }
  const store = { id: 4, store_name: '园区店', address: '一号楼' }

  test('contains the goods, coupons, message and invoice of each shop', () => {
    const request = orderRequest(checkout(CART, [row(3, 50, { nums: 2 })], { coupons }), notes)
    expect(request).toMatchObject({
      uship_id: 8,
      init_ts: 1000,
      order_type: 1,
      cart_ids: '3',
      platform_coupon_ids: '7',
    })
    expect(request.goodsinfo).toEqual({
      0: {
        merchant_id: 3,
        tax_type: 2,
        tax_name: '个人',
        tax_code: '',
        tax_email: '',
        coupon_ids: '5',
        memo: '轻放',
        products: { 0: { product_id: 30, nums: 2, ship_method: 1, is_markup_sku: 0, cart_id: 3 } },
      },
    })
  })

  test('for the limits contains no discounts and messages', () => {
    // The input has coupons and a memo, so the empty texts prove that they are dropped. A gift
    // also sends address 0 instead of the 8 in the notes.
    const request = preOrderRequest(checkout({ is_gift: 'true' }, [row(3, 50)], { coupons }), notes)
    expect(request).toMatchObject({
      uship_id: 0,
      order_type: 7,
      platform_coupon_ids: '',
      is_use_red_pck: false,
    })
    expect(request.goodsinfo[0]).toMatchObject({ coupon_ids: '', memo: '' })
  })

  test('for a price agreed elsewhere contains no discounts and messages', () => {
    const query = { is_original: '1', discount_type: '0' }
    const request = orderRequest(checkout(query, [row(3, 50)], { coupons }), notes)
    expect(request).toMatchObject({ is_original: 1, platform_coupon_ids: '' })
    expect(request.goodsinfo[0]).toMatchObject({ coupon_ids: '', memo: '' })
  })

  test('for a flash sale without shop coupons contains the message', () => {
    // Closing the shop coupons must empty `coupon_ids` without taking the memo along.
    const limits = readPreOrder({ is_seckill: 1, store_coupon: 0 })
    const request = orderRequest(checkout({ isBuy: '1' }, [row(3, 50)], { coupons, limits }), notes)
    expect(request.goodsinfo[0]).toMatchObject({ coupon_ids: '', memo: '轻放' })
  })

  test('contains the store and the phone number for goods to collect', () => {
    const either = checkout({}, [row(3, 50, { ship_method: 4, g_ship_method: 3, select_store: store })], {
      delivery: 3,
    })
    expect(initialDelivery(either.rows)).toBe(3)
    expect(findOrderProblem(either, notes)).toBe('请正确填写手机号')
    // Changes the row in place, so the same checkout passes afterwards. Address 0 is then no
    // problem, because method 4 with `delivery: 3` means that nothing is sent.
    either.rows[0]!.verify_mobile = '13800000001'
    expect(findOrderProblem(either, { ...notes, address: 0 })).toBe('')
    expect(orderRequest(either, notes)).toMatchObject({
      ship_method: 3,
      store_id: 4,
      verify_mobile: '13800000001',
    })
  })

  // The address is 0 in each case, and the expected text is the first problem found. The first
  // case lacks both address and phone number and reports the phone number, so that check comes
  // earlier. Method 4 needs an address in a cart, where `deliveryMethodOf` turns it into a parcel.
  test.each<[string, Record<string, string>, ReturnType<typeof row>[], string]>([
    [
      'a phone number for goods to collect',
      CART,
      [row(3, 1), row(12, 1, { ship_method: 3, store_id: 4 })],
      '请正确填写手机号',
    ],
    ['an address', CART, [row(3, 1), row(12, 1)], '请添加地址'],
    [
      'an address for goods that can be sent or collected',
      CART,
      [row(3, 1, { ship_method: 4 })],
      '请添加地址',
    ],
    ['nothing for cards', {}, [row(3, 1, { ship_method: 2 })], ''],
    ['nothing for a gift', { is_gift: 'true' }, [row(3, 1)], ''],
    ['a store', {}, [row(3, 1, { ship_method: 3 })], '选择门店地址'],
    ['the store of a cart line', CART, [row(3, 1, { ship_method: 3 })], '获取门店信息失败'],
  ])('requires %s', (_what, query, rows, missing) => {
    expect(findOrderProblem(checkout(query, rows), { ...notes, address: 0 })).toBe(missing)
  })
})
