import { OrderSource, OrderType } from '../../../src/contract/codes'
import type { Order } from '../records'

export const origins: Record<number, number | undefined> = {
  [OrderSource.video]: OrderType.video,
  [OrderSource.live]: OrderType.live,
  [OrderSource.shopWindow]: OrderType.shopWindow,
  [OrderSource.sample]: OrderType.sample,
  [OrderSource.imagePost]: OrderType.imagePost,
}

/** Order type by where the user found the goods, also for orders of another type, such as group buys. */
export const originType = ({ source, type }: Order) => origins[source?.type ?? 0] ?? type
