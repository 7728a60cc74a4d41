import { beforeEach, expect, test } from 'vitest'
import { orderOf, Shopper } from '../fixture'
import { resetStore, store } from '../../store'

beforeEach(() => {
  resetStore()
  store.cartLines = []
})

const shopper = new Shopper()
const cart = async () => (await shopper.request('cart.getlistselectall', {})).data
const LANTERN = 150102
const TEAPOT = 100101
const CARDS = { product_id: 130401, nums: 1, markup_id: 1, is_markup_sku: 1 }

test('the same goods with the same delivery method are one line, limited by the stock', async () => {
  await shopper.request('cart.add', { product_id: LANTERN, nums: 1 })
  await shopper.request('cart.add', { product_id: LANTERN, nums: 2 })
  const [line, ...others] = (await cart()).list
  expect([line!.nums, others.length]).toEqual([3, 0])
  await expect(shopper.request('cart.add', { product_id: LANTERN, nums: 9999 })).rejects.toThrow(
    '购物车已有3件',
  )
  await expect(shopper.request('cart.setnums', { id: line!.id, nums: 0 })).rejects.toThrow('购买数量')
})

test('an add-on without an activity is added as an ordinary piece', async () => {
  const odd = { product_id: LANTERN, nums: 1, is_markup_sku: 1, markup_id: 'none' as unknown as number }
  await shopper.request('cart.add', odd)
  await shopper.request('cart.add', odd)
  expect((await cart()).list.map((line) => line.nums)).toEqual([2])
})

test('a repeated request adds goods only once', async () => {
  const tap = { product_id: LANTERN, nums: 1, tap_id: 'one' }
  await Promise.all([tap, tap, { ...tap, tap_id: 'two' }].map((one) => shopper.request('cart.add', one)))
  expect((await cart()).list.map((line) => line.nums)).toEqual([2])
})

test('an add-on needs enough selected goods of its activity', async () => {
  await expect(shopper.request('cart.add', CARDS)).rejects.toThrow('换购条件未满足')
  await shopper.request('cart.add', { product_id: TEAPOT, nums: 1 })
  const teapot = store.cartLines.at(-1)!
  // Repeated request: the first reply was lost.
  for (let times = 0; times < 2; times++) await shopper.request('cart.add', CARDS)
  const addOn = async () => (await cart()).list.find((line) => line.is_markup_sku)
  expect(await addOn()).toMatchObject({ can_buy: 1, nums: 1, products: { price: '9.90' } })
  for (const stock of [0, 1]) {
    store.skus.get(TEAPOT)!.stock = stock
    expect(await addOn(), 'available only while the required goods are in stock').toMatchObject({
      can_buy: stock,
    })
  }
  await shopper.request('cart.setselect', { ids: String(teapot.id), value: 0 })
  expect(await addOn()).toMatchObject({ can_buy: 0 })
})

test('ordered goods are removed from the cart', async () => {
  await shopper.request('cart.add', { product_id: TEAPOT, nums: 1 })
  const { id: cart_id } = store.cartLines.at(-1)!
  await shopper.request('cart.add', { product_id: LANTERN, nums: 1 })
  await shopper.order(orderOf(TEAPOT, { cart_id }))
  expect((await cart()).list.map((line) => line.product_id)).toEqual([LANTERN])
})
