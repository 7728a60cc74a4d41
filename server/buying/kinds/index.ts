import { OrderType } from '../../../src/contract/codes'
import type { OrderRequest } from '../../../src/contract/v2order'
import { refuse } from '../../call'
import { store } from '../../store'
import { entries } from '../input'
import type { Order } from '../records'
import { flashSale } from './flashSale'
import { gift } from './gift'
import type { OrderKind } from './kind'
import { normal } from './normal'
import { presale } from './presale'

/** Every kind of order that has its rules. One without them is refused: at the normal price it would be another one. */
const kinds: Record<number, OrderKind | undefined> = {
  [OrderType.normal]: normal,
  [OrderType.flashSale]: flashSale,
  [OrderType.presale]: presale,
  [OrderType.gift]: gift,
  // Told apart by where the shopper came from, and sold like all other goods.
  [OrderType.live]: normal,
  [OrderType.video]: normal,
  [OrderType.shopWindow]: normal,
  [OrderType.sample]: normal,
  [OrderType.imagePost]: normal,
}

export const kindOf = ({ type }: Pick<Order, 'type'>) => kinds[type]!

const origins: Record<number, number | undefined> = {
  1: OrderType.video,
  2: OrderType.live,
  3: OrderType.shopWindow,
  4: OrderType.sample,
  5: OrderType.imagePost,
}

/** What kind of order is asked for. The page knows only a part of it. */
function typeOf(request: OrderRequest): number {
  const products = entries(request.goodsinfo).flatMap((shop) => entries(shop.products))
  const goods = products.map(({ product_id }) =>
    store.goods.get(store.skus.get(Number(product_id))?.goodsId ?? 0),
  )
  if (Number(request.is_use_point) === 1) return OrderType.points
  // Goods on presale are sold in no other way.
  if (goods.some((one) => one?.presale)) return OrderType.presale
  const type = Number(request.order_type)
  return (type === OrderType.normal && origins[Number(request.source_type)]) || type
}

export function kindAsked(request: OrderRequest) {
  const type = typeOf(request)
  const { plan, preview } = kinds[type] ?? {}
  return plan && preview ? { type, plan, preview } : refuse('该订单类型暂未开放')
}
