import { OrderSource } from '../../src/contract/codes'
import { store, type User } from '../store'

const existingUserId = (id: number) => (store.users.some((user) => user.id === id) ? id : 0)

/**
 * Finds the user whose content, live room or window led to a purchase, or who has requested a sample. Contents and live
 * rooms of shops belong to no user.
 */
const owners: Record<number, ((id: number) => number | undefined) | undefined> = {
  [OrderSource.video]: (id) => store.contents.get(id)?.userId,
  [OrderSource.imagePost]: (id) => store.contents.get(id)?.userId,
  // The id can also be that of the anchor, see `contextFor` in `src/domain/goods/sellingContext`. Ids of rooms and
  // users never overlap.
  [OrderSource.live]: (id) => (store.liveRooms.get(id) ?? { userId: existingUserId(id) }).userId,
  [OrderSource.shopWindow]: existingUserId,
  [OrderSource.sample]: existingUserId,
}

/**
 * Id of the user who can earn commission on a purchase. Nobody earns commission on their own purchases, except on
 * samples.
 */
export function sellerOf(source: number, id: number, buyer: User): number | undefined {
  const owner = owners[source]?.(id)
  const isOwn = owner === buyer.id
  return owner && isOwn === (source === OrderSource.sample) ? owner : undefined
}
