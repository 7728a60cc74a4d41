import type { ChatLine, Mark } from './records'
import { seedShop } from './seed'
import { seedBuying } from './seed/buying'

export type * from './records'

/** Everything the backend knows. It lives in memory and begins anew with each start. */
function fresh() {
  const now = Math.floor(Date.now() / 1000)
  const shop = seedShop(now)
  return {
    ...shop,
    ...seedBuying(now, { categories: [...shop.categories.values()], goods: [...shop.goods.values()] }),
    favourites: [] as Mark[],
    footprint: [] as Mark[],
    /** Login tokens and the users they stand for. */
    sessions: new Map<string, number>(),
    /** The last code sent to a mobile number. */
    smsCodes: new Map<string, { code: string; until: number }>(),
    uploads: new Map<string, { type: string; content: Buffer }>(),
    chatLines: [] as ChatLine[],
    /** Likes of each live room. */
    liveLikes: new Map<number, number>(),
  }
}

export type Store = ReturnType<typeof fresh>

export let store: Store = fresh()

export function resetStore() {
  store = fresh()
}
