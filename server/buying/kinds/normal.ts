import { refuse } from '../../call'
import { isTeamOnly, normalPrice } from '../terms'
import { fromStock, type ReadTerms } from './draft'
import { goodsKind } from './goods'

export const normalTerms: ReadTerms = (goods, sku, { now }) => {
  if (goods.presale) refuse('预售商品请单独购买')
  if (isTeamOnly(goods, now)) refuse(`“${goods.name}”仅支持拼团购买`)
  return { price: normalPrice(goods, sku, now), takes: [fromStock(sku)], limit: 0 }
}

export const normal = goodsKind({ terms: normalTerms })
