import { beforeEach, expect, test } from 'vitest'
import type { Suggestions } from '../../src/contract/user'
import { Shopper } from '../buying/fixture'
import { resetStore, store } from '../store'

beforeEach(resetStore)

const visitor = new Shopper(null)
const found = async (search_name: string, where = {}) =>
  (await visitor.request('goods.getlist', { page: 1, limit: 20, where: { search_name, ...where } })).data.list

test('every suggested search word finds goods', async () => {
  const { search_hot, search_recommend } = (await visitor.request('goods.getsearchrecommendkeys', {})).data
  const searched = search_hot!.filter(({ type }) => type !== 2).map(({ word }) => word)
  for (const word of [...searched, ...search_recommend]) expect(await found(word), word).not.toEqual([])
})

test('the name of each category of a shop finds its goods', async () => {
  for (const { id: merchant_id, categories } of store.merchants.values())
    for (const { id, name } of categories) {
      const [first] = await found('', { merchant_id, merchant_goods_cat_id: id })
      if (first)
        expect(
          (await found(name, { merchant_id })).map((goods) => goods.id),
          name,
        ).toContain(first.id)
    }
})

test.each([
  ['茶具', /壶|杯|碗/],
  ['围巾', /巾|披肩/],
  ['花瓶', /瓶/],
  ['耳环', /耳坠/],
  ['毛笔', /笔/],
  ['帽子', /帽/],
  ['陶瓷 杯子', /杯/],
  ['竹灯', /竹.*灯/],
  ['红色的围巾', /长巾|披肩/],
  ['红色手套', /手套/],
  ['送妈妈', /长巾|披肩|耳坠|护手霜/],
  ['女朋友', /香水|银簪|耳坠|戒|蜡烛/],
  ['中秋', /月/],
  ['真皮', /皮/],
])('a search for %s begins with what people mean', async (word, meant) => {
  expect((await found(word))[0]?.name).toMatch(meant)
})

test('a search in a shop does not find goods that only have the colour', async () => {
  const { merchantId: merchant_id } = store.goods.get((await found('红色盖碗'))[0]!.id)!
  expect(await found('红色', { merchant_id })).not.toEqual([])
  expect(await found('红色围巾', { merchant_id })).toEqual([])
})

test.each([
  ['灯', '皂', 6],
  ['手机', '手机壳', 1],
])('sorted by price, a search for %s finds no %s', async (search_name, unwanted, least) => {
  const where = { search_name }
  const { list } = (await visitor.request('goods.getlist', { page: 1, limit: 20, where, order: 'price asc' }))
    .data
  expect(list.map(({ name }) => name)).not.toContainEqual(expect.stringContaining(unwanted))
  expect(list.length).toBeGreaterThanOrEqual(least)
})

test('the name of a restaurant or a hotel leads to its page', async () => {
  for (const { name, isRestaurant, isHotel } of store.merchants.values()) {
    if (!isRestaurant && !isHotel) continue
    const { word_jump } = (await visitor.request('user.prekeyword', { keyword: name })).data as Suggestions
    expect(word_jump).toContainEqual(expect.objectContaining({ content: name, status_code: 2 }))
  }
})

test('suggests a correction for a mistyped word if that finds goods', async () => {
  const suggested = async (scope = {}) =>
    (await visitor.request('user.prekeyword', { keyword: '提粱壶', ...scope })).data
  expect(await suggested()).toMatchObject({ goods: ['提梁壶'] })
  const { merchantId } = store.goods.get((await found('提梁壶'))[0]!.id)!
  expect(await suggested({ merchant_id: merchantId })).toEqual(['提梁壶'])
  const other = [...store.merchants.keys()].find((id) => id !== merchantId)!
  expect(await suggested({ merchant_id: other })).toEqual([])
})

test('a search without results suggests the same type of item, but no word that only shares a character', async () => {
  const offered = async (keyword: string) => (await visitor.request('user.prekeyword', { keyword })).data
  expect(await offered('纸杯')).toMatchObject({ goods: ['杯'] })
  expect(await offered('茶壶刷')).toMatchObject({ goods: ['茶壶'] })
  for (const absent of ['口罩', '剪刀', '口红', '窗帘', '被子'])
    expect(await offered(absent)).toMatchObject({ goods_list: [] })
})

const searchPlatform = async (search_name: string, order?: string) =>
  (
    await visitor.request('goods.getlist', {
      page: 1,
      limit: 20,
      where: { search_name },
      search_from: 'platform',
      order,
    })
  ).data.list

// Goods contain parts of the last two names, such as 圆 and 糯米.
test.each(['片儿川', '酒酿圆子', '糯米鸡'])('finds the dish %s, with its restaurant', async (name) => {
  const [dish] = await searchPlatform(name)
  expect(dish).toMatchObject({ name: expect.stringContaining(name), is_food2: 1 })
  expect(store.restaurants.has(dish!.merchant_id)).toBe(true)
  const { id, merchant_id } = dish!
  expect((await visitor.request('user.prekeyword', { keyword: name })).data).toMatchObject({
    goods_list: expect.arrayContaining([expect.objectContaining({ id, merchant_id })]),
  })
})

test('sorts dishes by their price', async () => {
  const prices = (await searchPlatform('豆腐', 'price desc')).map(({ price }) => Number(price))
  expect(new Set(prices).size).toBeGreaterThan(1)
  expect(prices).toEqual([...prices].sort((a, b) => b - a))
})

test('searches 10,000 goods within 50 ms', async () => {
  const { goods } = store
  const seeds = [...goods.values()]
  for (let id = 100_000; goods.size < 10_000; id++) goods.set(id, { ...seeds[id % seeds.length]!, id })
  // The first search builds the index.
  await visitor.request('user.prekeyword', { keyword: '提粱壶' })
  const times = []
  for (const keyword of '青釉,手,礼盒 手作,茶湖,提粱壶,没有这样东西,竹'.split(',')) {
    const started = process.cpuUsage()
    await visitor.request('user.prekeyword', { keyword })
    await found(keyword)
    const { user, system } = process.cpuUsage(started)
    times.push((user + system) / 1000)
  }
  // CPU time, because other processes can slow the machine down; the median, because garbage may be collected
  // meanwhile.
  const median = times.sort((a, b) => a - b)[3]
  expect(median).toBeLessThan(50)
})

test('a very long search text does not block the server', async () => {
  const started = performance.now()
  await visitor.request('user.prekeyword', { keyword: '茶湖'.repeat(5000) })
  expect(performance.now() - started).toBeLessThan(2000)
})

test('does not offer a hotel as a shop', async () => {
  const asked = { page: 1, limit: 20, where: { search_name: '客舍' }, search_from: 'platform' } as const
  expect((await visitor.request('goods.getlist', asked)).data.search_store_ads).toBeUndefined()
})
