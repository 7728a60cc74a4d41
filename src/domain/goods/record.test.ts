import { expect, test } from 'vitest'
import type { Goods } from '@/contract/goods'
import { groupBuy, makeGoods, NOON, presale } from './fixture'
import { currentOffer } from './currentOffer'
import { withTeamSize } from './groupBuy'
import { readGoods, readPreview, withChoice, withSku } from './record'

test('reads a presale without a SKU', () => {
  const { product, ...goods } = makeGoods({ presale: presale(0) })
  const record = readGoods({ ...goods, isfav: 'false', group_buy: null } as unknown as Goods)
  expect(currentOffer(record, NOON)).toMatchObject({ kind: 'presale', price: 10000, stock: 3 })
  expect(withSku(record, product).product).toMatchObject({ id: 11, merchant_name: '听山窑' })
})

test.each([
  ['a presale', { presale: presale(0) }, ['支付预售款']],
  ['a boost', { helping_activity_id: 1, is_original: 1 as const }, ['原价购', '立即购买']],
  ['only a price', { price: 88 }, ['加入购物车', '立即购买']],
])('completes a preview with %s', (_name, told, buttons) => {
  const goods = readPreview({ merchant_id: 3, ...told })
  const offer = currentOffer(goods, NOON)
  expect(offer.bar.map(({ text }) => text)).toEqual(buttons)
  expect(goods).toMatchObject({ album: [], label_ids: [], product: { spes_desc: '' } })
})

test('a reloaded item has its new team prices, for the team size that the user has chosen', () => {
  const goods = makeGoods(groupBuy)
  const before = withTeamSize(goods, goods.group_buy!.ladder[1]!)
  const ladder = groupBuy.group_buy.ladder.replace('70', '75')
  const now = makeGoods({ ...groupBuy, group_buy: { ...groupBuy.group_buy, ladder } })
  expect(withChoice(now, before).group_buy_price).toBe(75)
})
