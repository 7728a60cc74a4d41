import { beforeEach, expect, test } from 'vitest'
import { OrderStatus } from '../../src/contract/codes'
import type { FeedDish } from '../../src/contract/goods'
import { dishChoice } from '../../src/domain/food/choice'
import { readFirstGenerationDish } from '../../src/domain/food/firstGeneration'
import { toCents } from '../../src/domain/money'
import { Shopper } from '../buying/fixture'
import { resetStore, store } from '../store'

beforeEach(() => resetStore())

/** Has two sizes, a choice of noodles, and extras. */
const NOODLES = 2010006

async function chosen(shopper: Shopper, id: number) {
  const { data } = await shopper.request('goods.getdetial', { id })
  const choice = dishChoice()
  choice.setDish(readFirstGenerationDish(data as FeedDish))
  return choice
}

test('a dish from the old pages costs the same as on the new ones, and is in the same cart', async () => {
  const shopper = new Shopper()
  const dishes = [...store.dishes.values()].filter(
    ({ state, ways, servings, least }) => state === 'offered' && ways === 12 && servings[0]!.stock >= least,
  )
  for (const { id, merchantId: merchant_id } of [
    dishes.find((one) => one.id === NOODLES)!,
    ...dishes.slice(0, 20),
  ]) {
    store.foodLines = []
    const { total, nums, ids } = await chosen(shopper, id)
    await shopper.request('cart.add', {
      product_id: id,
      nums,
      ship_method: 5,
      merchant_id,
      is_food: 1,
      feed_ids: ids.cook_ids,
    })
    const { data } = await shopper.request('v2foods.cart', { merchant_id })
    expect(data.list!.map(({ products, nums }) => toCents(products!.price) * nums)).toEqual([total])
  }
})

test('the old checkout requires payment at once, also where tables pay at the end', async () => {
  const shopper = new Shopper()
  const restaurant = [...store.restaurants.values()].find(({ isPaidLater }) => isPaidLater)!
  const dish = [...store.dishes.values()].find(
    ({ merchantId, ways, state }) => merchantId === restaurant.id && ways === 7 && state === 'offered',
  )!
  const { ids, total, nums } = await chosen(shopper, dish.id)
  const products = { 0: { product_id: dish.id, nums, ship_method: 6, feed_ids: ids.cook_ids } }
  const order = await shopper.order({
    order_type: 15,
    ship_method: 6,
    table_no: 'A3',
    store_id: restaurant.storeId,
    uship_id: 0,
    is_use_red_pck: 0,
    init_ts: 1000,
    goodsinfo: { 0: { merchant_id: restaurant.id, coupon_ids: '', memo: '', products } },
  })
  const { total_amount } = await shopper.pay(order)
  expect(toCents(total_amount)).toBe(total)
  expect(store.orders.find(({ id }) => id === order)!.parts[0]).toMatchObject({
    status: OrderStatus.unpaid,
    meal: { table: 'A3' },
  })
})
