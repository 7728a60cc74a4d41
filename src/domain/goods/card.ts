import type { GoodsLabel } from '@/contract/goods'
import { toCents, type Yuan } from '../money'

export interface PricedGoods {
  price: Yuan
  mktprice?: Yuan
  kill_price?: Yuan | null
  is_group_buy?: number
  group_buy_price?: Yuan
}

interface OfferedGoods extends PricedGoods {
  seckill?: { kill_price?: Yuan | null; price?: Yuan } | null
  is_markupbuy?: number
  label_ids?: GoodsLabel[]
}

const MARKUP: GoodsLabel = { id: -1, name: '换购', style: 'red' }
const FLASH: GoodsLabel = { id: -2, name: '限时购', style: 'red' }

export function withFlashPrice<Goods extends OfferedGoods>(goods: Goods): Goods {
  const { seckill } = goods
  if (!toCents(seckill?.kill_price)) return { ...goods, kill_price: null }
  return { ...goods, kill_price: seckill!.kill_price, price: seckill!.price ?? goods.price }
}

function withLabel<Goods extends OfferedGoods>(goods: Goods, label: GoodsLabel, applies: boolean): Goods {
  const others = (goods.label_ids ?? []).filter(({ id }) => id !== label.id)
  return { ...goods, label_ids: applies ? [label, ...others] : others }
}

/** Adds a label if the item belongs to an add-on activity. */
export const withMarkup = <Goods extends OfferedGoods>(goods: Goods) =>
  withLabel(goods, MARKUP, goods.is_markupbuy === 1)

/** Sets the flash-sale price, and labels for a flash sale and an add-on activity. Calling it twice changes nothing. */
export function withOffers<Goods extends OfferedGoods>(goods: Goods): Goods {
  const priced = withFlashPrice(withMarkup(goods))
  return withLabel(priced, FLASH, Boolean(priced.kill_price))
}

/** Price on a card, and the price struck through beside it. */
export function cardPrice({ price, mktprice, kill_price, is_group_buy, group_buy_price }: PricedGoods): {
  price: Yuan
  was: Yuan | null
} {
  if (is_group_buy === 1) return { price: group_buy_price ?? price, was: price }
  if (toCents(kill_price)) return { price: kill_price!, was: price }
  return { price, was: toCents(mktprice) ? mktprice! : null }
}
