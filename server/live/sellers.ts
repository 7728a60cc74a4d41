import { OrderSource } from '../../src/contract/codes'
import { store, type User } from '../store'

const person = (id: number) => (store.users.some((user) => user.id === id) ? id : 0)

/** Whose place it is where goods were found. A shop's own is nobody's. */
const owners: Record<number, ((id: number) => number | undefined) | undefined> = {
  [OrderSource.video]: (id) => store.contents.get(id)?.userId,
  [OrderSource.imagePost]: (id) => store.contents.get(id)?.userId,
  // A link that an anchor has shared names him; ids of rooms and people are never the same.
  [OrderSource.live]: (id) => (store.liveRooms.get(id) ?? { userId: person(id) }).userId,
  [OrderSource.shopWindow]: person,
  [OrderSource.sample]: person,
}

/** Who earns by a purchase. Nobody does by his own, but for the samples of what he is going to show. */
export function sellerOf(source: number, id: number, buyer: User): number | undefined {
  const owner = owners[source]?.(id)
  const isOwn = owner === buyer.id
  return owner && isOwn === (source === OrderSource.sample) ? owner : undefined
}
