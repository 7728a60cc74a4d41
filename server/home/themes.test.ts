import { expect, test } from 'vitest'
import { Shopper } from '../buying/fixture'

test('the second page of goods of a theme continues the first one', async () => {
  const visitor = new Shopper(null)
  const { data } = await visitor.request('v2themepage.index', { page_id: 1 })
  if (data.type !== 1) throw new Error('This theme has tabs.')
  const next = await visitor.request('v2themepage.get_tab_goods', { page_id: 1, page: 2, limit: 20 })
  const ids = [...data.items, ...next.data].map(({ goods_id }) => goods_id)
  expect(next.data).not.toEqual([])
  expect(new Set(ids).size).toBe(ids.length)
})
