import { expect, test } from 'vitest'
import type { FeedModule, FeedTab } from '@/contract/v4homepage'
import { readTab } from './modules'

const item = { id: 5, template_id: 2, image: 'a.png' }
const tabOf = (...template: object[]) =>
  readTab({ id: 1, tab_name: '', template: template as FeedModule[] } satisfies FeedTab).template

test('leaves out modules without the data that their style needs', () => {
  const goods = { content_type: 3, goods_id: 1 }
  const shown = tabOf(
    { id: 1, style: 8, items: [item] },
    { id: 2, style: 8, items: [{ ...item, image: '' }] },
    { id: 3, style: 14, bottom_img_url: 'b.png', items: [item, item] },
    { id: 4, style: 19, label_name: '', items: [goods] },
    { id: 5, style: 19, label_name: '猜你喜欢', items: [goods] },
    { id: 6, style: 999, items: [item] },
    { id: 7, style: 21, items: [] },
    // The item lacks its goods.
    { id: 8, style: 15, label_name: '节令之选', items: [item] },
  )
  expect(shown.map(({ id }) => id)).toEqual([1, 5])
})

test('adds prices, labels and pictures to items, also if they are read twice', () => {
  const seckill = { kill_price: 60, price: 90 }
  const modules = [
    {
      style: 19,
      label_name: '猜你喜欢',
      items: [
        { content_type: 3, goods_id: 1, price: 100, is_markupbuy: 1, seckill, label_ids: [] },
        { content_type: 1, goods_id: 2, cover_img_url: 'cover.png' },
      ],
    },
    { style: 13, items: [{ ...item, goods_info: { goods_id: 3, price: 100, seckill: { kill_price: 0 } } }] },
  ]
  const read = tabOf(...modules)
  expect(read).toMatchObject([
    {
      items: [
        { kill_price: 60, price: 90, label_ids: [{ name: '限时购' }, { name: '换购' }] },
        { image: 'cover.png' },
      ],
    },
    { items: [{ goods_info: { kill_price: null, price: 100 } }] },
  ])
  expect(tabOf(...read)).toEqual(read)
})
