import { expect, test } from 'vitest'
import type { GoodsComment, GoodsLabel } from '@/contract/goods'
import { cardPrice, withMarkup, withOffers } from './card'
import { readComment } from './comment'
import { openingHours } from './openingHours'
import { rememberSearch } from './searchHistory'
import { orderText, toggleSort, type SortKey } from './sort'
import { twoPassSearch, type SearchRequest } from './twoPassSearch'

const sorted = (keys: SortKey[], options = {}) =>
  orderText(keys.reduce((sorting, key) => toggleSort(sorting, key, options), {}))

test('combines sort keys, or uses only the last one', () => {
  expect(sorted(['price', 'price', 'buy_count'])).toBe('buy_count desc,price asc')
  expect(sorted(['price', 'price', 'price'])).toBe('')
  expect(sorted(['price', 'price', 'buy_count'], { alone: true })).toBe('buy_count desc')
  expect(sorted(['price', 'price'], { first: 'asc' })).toBe('price desc')
})

test('adds one label for each offer of an item', () => {
  const row = {
    price: 100,
    mktprice: 120,
    is_markupbuy: 1,
    seckill: { kill_price: 60, price: 90 },
    label_ids: [{ id: 4, name: '新品' }],
  }
  const once = withOffers(row)
  expect(once.label_ids.map(({ name }) => name)).toEqual(['限时购', '换购', '新品'])
  expect(withOffers(once)).toEqual(once)
  expect(cardPrice(once)).toEqual({ price: 60, was: 90 })
  expect(cardPrice({ ...once, is_group_buy: 1, group_buy_price: 70 })).toEqual({
    price: 70,
    was: 90,
  })
  expect(cardPrice(withOffers({ ...row, seckill: { kill_price: 0 } }))).toEqual({
    price: 100,
    was: 120,
  })
})

test('keeps a flash-sale price that is already in the row', () => {
  const row = withMarkup({ price: 100, kill_price: 60, is_markupbuy: 1, label_ids: [] as GoodsLabel[] })
  expect(row.label_ids.map(({ name }) => name)).toEqual(['换购'])
  expect(cardPrice(row)).toEqual({ price: 60, was: 100 })
})

test('shows opening hours by groups of days', () => {
  const entry = (weeks: string[]) => ({ weeks, startTime: '09:00', endTime: '18:00' })
  const texts = openingHours(
    JSON.stringify([
      entry(['周二', '周一', '周三', '周五', '周四']),
      entry(['周日', '周六']),
      entry(['周一', '周三']),
    ]),
  )
  expect(texts).toEqual(['工作日', '双休日', '周一、周三'].map((days) => `${days}  09:00 - 18:00`))
  expect(openingHours('{broken')).toEqual([])
})

test('masks a phone number that is used as a name', () => {
  const author = (nickname: string) =>
    readComment({ ctime: '2026-05-17 12:00:00', user: { nickname, mobile: '13800138000' } } as GoodsComment)
      .user.nickname
  expect(['小禾', '13800138000', ' '].map(author)).toEqual(['小禾', '138****8000', '138****8000'])
})

test('keeps the last ten searches, the newest first', () => {
  const history = Array.from({ length: 10 }, (_, index) => ({ value: `x${index}`, type: 0 }))
  const values = (value: string) => rememberSearch(history, { value, type: 2 }).map((one) => one.value)
  expect(values('new')).toEqual(['new', 'x0', 'x1', 'x2', 'x3', 'x4', 'x5', 'x6', 'x7', 'x8'])
  expect(values('x2').slice(0, 4)).toEqual(['x2', 'x0', 'x1', 'x3'])
})

test('continues a search with the text as typed, without repeated items', async () => {
  const found: Record<string, number[][]> = { 青瓷杯: [[1, 2], [3]], '青瓷 杯': [[3, 4], [2, 5], []] }
  const asked: string[] = []
  let isDown = false
  const load = twoPassSearch('青瓷 杯 ', async ({ text, page }: SearchRequest) => {
    asked.push(`${text}${page}`)
    return isDown ? false : found[text]![page - 1]!.map((id) => ({ id }))
  })
  const ids = async (page: number) => {
    const rows = await load(page, 2)
    return rows && rows.map(({ id }) => id)
  }
  expect(await ids(1)).toEqual([1, 2])
  isDown = true
  expect(await ids(2)).toBe(false)
  isDown = false
  expect(await ids(2)).toEqual([3, 4])
  expect(await ids(3)).toEqual([5])
  expect(asked).toEqual(['青瓷杯1', '青瓷杯2', '青瓷杯2', '青瓷 杯1', '青瓷 杯2', '青瓷 杯3'])
})
