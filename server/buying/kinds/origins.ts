import { OrderSource, OrderType } from '../../../src/contract/codes'
import type { Order } from '../records'

/** What kind of order it makes where the goods were found. */
export const origins: Record<number, number | undefined> = {
  [OrderSource.video]: OrderType.video,
  [OrderSource.live]: OrderType.live,
  [OrderSource.shopWindow]: OrderType.shopWindow,
  [OrderSource.sample]: OrderType.sample,
  [OrderSource.imagePost]: OrderType.imagePost,
}

/** The same for orders that have another kind, such as those of a team. */
export const originType = ({ source, type }: Order) => origins[source?.type ?? 0] ?? type
