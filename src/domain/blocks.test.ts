import { expect, test } from 'vitest'
import type { Block, BlockCoupon, BlockGoods } from '@/contract/sharepage'
import { blockPrice, shownBlocks } from './blocks'

const coupons = (count: number): BlockCoupon[] =>
  Array.from({ length: count }, (_, id) => ({ coupon_id: id + 1, coupon_image_url: 'a', user_has: 0 }))
const goods = (more: Partial<BlockGoods> = {}): BlockGoods => ({
  goods_id: 1,
  name: '',
  image: '',
  price: 19,
  mktprice: 0,
  marketable: 1,
  is_group_buy: 0,
  group_buy_price: 0,
  ...more,
})

test.each<[string, Partial<Block>, number]>([
  ['a row for three coupons with only two', { style: 9, ext_items: coupons(2) }, 0],
  ['a row for three coupons with four', { style: 9, ext_items: coupons(4) }, 3],
  ['a scrolling row with too few coupons', { style: 10, ext_items: coupons(3) }, 0],
  ['a scrolling row with enough coupons', { style: 10, ext_items: coupons(6) }, 6],
  ['coupons that are claimed together', { style: 11, ext_items: coupons(4) }, 1],
  ['an empty list of coupons that are claimed together', { style: 11, ext_items: [] }, 0],
  ['goods, one of them off sale', { style: 5, goods: [goods(), goods({ marketable: 2 })] }, 1],
  ['only goods that are off sale', { style: 6, goods: [goods({ marketable: 2 })] }, 0],
  ['a picture without an address', { style: 1, ext_items: { image_url: '', jump: '', margin_top: 0 } }, 0],
  ['a block with an unknown style', { style: 13, ext_items: coupons(4) }, 0],
])('selects the entries to show for %s', (_what, block, count) => {
  const shown = shownBlocks([{ id: 1, style: 1, ...block }])
  expect(shown.flatMap((one) => [...one.pictures, ...one.coupons, ...one.goods])).toHaveLength(count)
  expect(shown).toHaveLength(count ? 1 : 0)
})

test.each<[Partial<BlockGoods>, number, number]>([
  [{ is_group_buy: 1, group_buy_price: 9.9, seckill: { kill_price: 5 } }, 990, 1900],
  [{ seckill: { kill_price: 12 }, mktprice: 30 }, 1200, 1900],
  [{ seckill: { kill_price: '0.00' }, mktprice: 30 }, 1900, 3000],
  [{}, 1900, 0],
])('an item with %o costs %i instead of %i cents', (more, price, was) => {
  expect(blockPrice(goods(more))).toEqual({ price, was })
})
