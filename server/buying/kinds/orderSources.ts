import { OrderSource, OrderType } from '../../../src/contract/codes'
import type { Order } from '../records'

export const typesBySource: Record<number, number | undefined> = {
  [OrderSource.video]: OrderType.video,
  [OrderSource.live]: OrderType.live,
  [OrderSource.shopWindow]: OrderType.shopWindow,
  [OrderSource.sample]: OrderType.sample,
  [OrderSource.imagePost]: OrderType.imagePost,
}

/** Order type by where the user found the goods, also for orders of another type, such as group buys. */
export const typeBySource = ({ source, type }: Order) => typesBySource[source?.type ?? 0] ?? type
