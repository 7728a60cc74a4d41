import type { ChatLine, Identity, Mark } from './records'
import { seedShop } from './seed'
import { seedBuying } from './seed/buying'

export type * from './records'

/** What a shop's manager would switch; `POST /dev/settings` does it here. */
export const defaultSettings = {
  /** New devices are asked for their interests before they see the shop. */
  survey: false,
  /** The home page greets new devices with a popup. */
  popup: false,
}

/** Everything the backend knows. It lives in memory and begins anew with each start. */
function fresh() {
  const now = Math.floor(Date.now() / 1000)
  const shop = seedShop(now)
  return {
    ...shop,
    ...seedBuying(now, { categories: [...shop.categories.values()], goods: [...shop.goods.values()] }),
    favourites: [] as Mark[],
    footprint: [] as Mark[],
    /** Articles that a user likes. */
    likes: [] as Mark[],
    /** "user goods date" of flash sales that a user wants to be reminded of. */
    reminders: new Set<string>(),
    /** The last day on which a user signed in for points, and how many days without a gap. */
    signIns: new Map<number, { day: string; days: number }>(),
    /** Devices that have seen the popup of the home page. */
    popupsSeen: new Set<string>(),
    settings: { ...defaultSettings },
    /** Login tokens and the users they stand for. */
    sessions: new Map<string, number>(),
    /** The last code sent to each mobile number, and how many were sent since one was used; the latest at the end. */
    smsCodes: new Map<string, { code: string; at: number; until: number; triesLeft: number; sent: number }>(),
    /** Of users who gave a wrong password: how many more they may try until then. */
    passwordTries: new Map<number, { left: number; until: number }>(),
    /** WeChat and Apple logins, by their keys. */
    identities: new Map<string, Identity>(),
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
