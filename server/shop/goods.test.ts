import { beforeEach, expect, test } from 'vitest'
import type { GoodsListRequest, GoodsRow, Sku } from '@/contract/goods'
import { cardPrice } from '@/domain/goods/card'
import { Shopper } from '../buying/fixture'
import { isOrdinarySale, runningSeckill } from '../prices'
import { resetStore, store } from '../store'

beforeEach(resetStore)

const visitor = new Shopper(null)
const user = new Shopper()

async function list(where: GoodsListRequest['where'], rest: Partial<GoodsListRequest> = {}) {
  return (await visitor.request('goods.getlist', { page: 1, limit: 1000, where, ...rest })).data.list
}

const displayedPrice = (row: GoodsRow) => Number(cardPrice(row).price)

test('a list contains the goods that match its filters and are on sale', async () => {
  const all = await list({ search_name: null, cat_id: null })
  expect(all.length).toBe([...store.goods.values()].filter(({ onSale }) => onSale).length)

  const cases: [GoodsListRequest['where'], (row: GoodsRow) => boolean][] = [
    [{ merchant_id: '101' }, (row) => row.merchant_id === 101],
    [{ cat_id: 1 }, ({ id }) => Math.floor(store.goods.get(id)!.categoryId / 100) === 1],
    [{ cat_id: 101, merchant_id: 101 }, ({ id }) => store.goods.get(id)!.categoryId === 101],
    [{ seckill_id: 3 }, ({ id }) => store.goods.get(id)!.seckillId === 3],
    [{ location_id: 26 }, ({ merchant_id }) => merchant_id === 107 || merchant_id === 114],
    [{ group_buy: 1 }, ({ id }) => Boolean(store.goods.get(id)!.groupBuy)],
    [{ group_buy: 1, group_buy_is_recommend: 1 }, ({ id }) => [1005, 1307, 1506].includes(id)],
    [
      { is_gift: 1 },
      ({ id }) => store.goods.get(id)!.canGift && isOrdinarySale(store.goods.get(id)!, visitor.now),
    ],
    [{ search_name: '提梁壶' }, ({ name }) => name.includes('提梁壶')],
  ]
  for (const [where, fits] of cases) {
    const expected = all.filter(fits).map(({ id }) => id)
    expect(expected.length).toBeGreaterThan(0)
    expect((await list(where)).map(({ id }) => id)).toEqual(expected)
  }
})

test('refuses an unknown filter instead of ignoring it', async () => {
  await expect(list({ brand_id: 3 } as GoodsListRequest['where'])).rejects.toThrow('暂不支持')
  expect(await list({ brand_id: null, cat_id: 0 } as GoodsListRequest['where'])).not.toEqual([])
})

test('a search for several words finds goods with any of them, the best matches first', async () => {
  const found = await list({ search_name: '青釉 礼盒' })
  expect(found[0]!.id).toBe(1001)
  expect(found.length).toBeGreaterThan((await list({ search_name: '青釉' })).length)
})

test('sorts by the price that is shown, and by several keys in their order', async () => {
  const prices = (await list({}, { order: 'price asc' })).map(displayedPrice)
  expect(prices).toEqual([...prices].sort((a, b) => a - b))
  for (const goods of store.goods.values()) goods.sold = goods.id % 2
  const rows = await list({}, { order: 'buy_count desc,price desc' })
  expect(rows.findIndex(({ id }) => id % 2 === 0)).toBe(rows.filter(({ id }) => id % 2).length)
  const odd = rows.filter(({ id }) => id % 2).map(displayedPrice)
  expect(odd).toEqual([...odd].sort((a, b) => b - a))
})

test('pages contain every row once, and the one after the last is empty', async () => {
  const all = await list({})
  const paged = []
  for (let page = 1; page < 15; page++) paged.push(...(await list({}, { page, limit: 20 })))
  expect(paged).toEqual(all)
})

test('each value of a specification refers to the SKU that differs only in this value', async () => {
  const [first] = store.goods.get(1301)!.skus
  const sku = (await visitor.request('goods.getproductinfo', { product_id: first!.id })).data
  const specsByValue = sku.default_spes_desc.map(({ fenlei }) =>
    fenlei.map((value) => store.skus.get(value.product_id)!.specs),
  )
  expect(specsByValue).toEqual([
    [
      ['靛青', '空白'],
      ['朱砂', '空白'],
      ['松绿', '空白'],
    ],
    [
      ['靛青', '空白'],
      ['靛青', '朱丝栏'],
    ],
  ])
  expect(
    sku.default_spes_desc.map(({ fenlei }) => fenlei.filter((value) => value.is_default).length),
  ).toEqual([1, 1])
})

test('goods of a sold-out flash sale are sold at the normal price', async () => {
  const goods = store.goods.get(1002)!
  expect(runningSeckill(goods, visitor.now)).toBeTruthy()
  const ask = async (): Promise<[GoodsRow, Sku]> => [
    (await list({ search_name: '斗笠' }))[0]!,
    (await visitor.request('goods.getdetial', { id: 1002 })).data.product!,
  ]
  expect((await ask())[0]).toMatchObject({ price: 59, seckill: { kill_price: 39.9, price: 59 } })
  const stocks = goods.skus.map((sku) => sku.stock)
  for (const sku of goods.skus) sku.stock = 0
  expect((await ask())[1]).toMatchObject({ seckill: { kill_stock: 0 } })
  goods.skus.forEach((sku, index) => (sku.stock = stocks[index]!))
  for (const sku of goods.skus) sku.kill!.stock = 0
  const [row, sku] = await ask()
  expect(row).toMatchObject({ price: 59, seckill: null })
  expect(sku).toMatchObject({ origin_stock: 120, seckill: { kill_stock: 0, status: 1 } })
})

test('adds, lists and removes a favourite', async () => {
  const isMarked = async () => (await user.request('goods.getdetial', { id: 1001 })).data.isfav
  expect(await isMarked()).toBe('false')
  await user.request('user.collection', { target_id: 1001, type: 1 })
  expect(await isMarked()).toBe('true')
  const listed = await user.request('user.collectionlist', { type: '1', page: 1 })
  expect(listed.data.list).toMatchObject([{ target_id: 1001, goods: { price: 368 } }])
  await user.request('user.batchuncollection', { target_id: '1001,1002', type: '1' })
  expect(await isMarked()).toBe('false')
  await expect(user.request('user.collection', { target_id: 9, type: 1 })).rejects.toThrow('内容不存在')
})
