import type { GoodsRow } from '@/contract/goods'
import type { SaleGoods } from '@/contract/group'
import type { BoostGoods } from '@/contract/helpingactivities'
import { cardPrice, type PricedGoods } from '../goods/card'
import type { Yuan } from '../money'

export interface TopicCard {
  id: number
  name: string
  image: string
  merchant: string
  price: Yuan
  /** Price that is struck through. */
  was: Yuan | null
}

export const boostCard = ({ id, name, image, help_price, price }: BoostGoods): TopicCard => ({
  id,
  name,
  image,
  merchant: '',
  price: help_price,
  was: price,
})

export const saleCard = (goods: SaleGoods): TopicCard => ({
  id: goods.id,
  name: goods.name,
  image: goods.image_url,
  merchant: goods.merchant_name,
  price: goods.kill_price,
  was: goods.origin_price,
})

const toTopicCard = (goods: GoodsRow, shown: { price: Yuan; was: Yuan | null }): TopicCard => ({
  id: goods.id,
  name: goods.name,
  image: goods.image_url,
  merchant: goods.product?.merchant_name ?? '',
  ...shown,
})

const priceWithoutTeam = ({ price, mktprice, kill_price }: PricedGoods) =>
  cardPrice({ price, mktprice, kill_price })

/** Converts goods to cards. The purpose of the list decides which price is shown. */
export const listCards = {
  /** Without team prices. */
  alone: (goods: GoodsRow) => toTopicCard(goods, priceWithoutTeam(goods)),
  normal: (goods: GoodsRow) => toTopicCard(goods, { price: goods.price, was: null }),
  best: (goods: GoodsRow) => toTopicCard(goods, cardPrice(goods)),
  team: (goods: GoodsRow) =>
    toTopicCard(goods, { price: goods.group_buy_price ?? goods.price, was: goods.price }),
} satisfies Record<string, (goods: GoodsRow) => TopicCard>

/** Converts "2021-12-12" to "12月12日". */
export const dateLabel = (date: string) => `${date.slice(5).replaceAll('-', '月')}日`
