import type { LivePrize } from '../src/contract/user'
import type { Content } from './contents/records'
import type { FoodLine } from './food/records'
import type { Boost, Identity, Mark, PacketClaim, Prize, Session, Team, Upload, User } from './records'
import type { RoomNight } from './hotel/records'
import type { LiveDraw, LiveRoom, Settlement } from './live/records'
import type { Answers } from '../src/contract/questionnaire'
import type { PointExchange } from './points/records'
import type { LotteryDraw, LotteryShare } from './lottery/records'
import { seedShop } from './seed'
import { byId } from './seed/byId'
import { seedAnchorGoods } from './seed/anchors'
import { seedBoostOffers } from './seed/boosts'
import { seedBuying } from './seed/buying'
import { seedCards } from './seed/cards'
import { seedChats } from './seed/chats'
import { seedContents, seedTopics } from './seed/contents'
import { seedNotices } from './seed/notices'
import { seedPointEntries, seedPointOffers, seedSignIns } from './seed/points'
import { seedRoomLikes, seedRooms, seedShopsRoom } from './seed/rooms'
import { seedBans, seedPastLives, seedPayouts } from './seed/selling'
import { seedWindows } from './seed/windows'
import { thisSecond } from './time'

export type * from './records'

/** What a shop's manager would switch; `POST /dev/settings` does it here. */
const defaultSettings = {
  /** New devices are asked for their interests before they see the shop. */
  survey: false,
  /** Popups greet new devices on the home page, and thank for a payment. */
  popup: false,
  /** Seconds until a shop answers a request for after-sales: time to look on, and not to wait. */
  shopAnswersIn: 30,
  /** The place, from 1, on which each draw of a lottery falls; 0 leaves it to chance. */
  lotteryPlace: 0,
  /** Whether the shops' agents are at their chats: 0 away, 1 there, 2 busy; null: by their hours. */
  agents: null as number | null,
  /** Faces fit the identity cards of those who verify themselves. */
  facesFit: true,
}

/** Everything the backend knows, by what becomes of it when the backend starts again. */
export function fresh(now: number) {
  const { users, comments, ...goods } = seedShop(now)
  const { coupons, packs, firstCoupons, ...bought } = seedBuying(now, {
    categories: [...goods.categories.values()],
    goods: [...goods.goods.values()],
  })
  return {
    /**
     * What the shop offers. It comes from the seed at each start, and its dates anew each day, see `renewShop`; of it
     * only what shopping changes is kept, such as stock.
     */
    shop: {
      ...goods,
      coupons,
      packs,
      firstCoupons,
      boostOffers: seedBoostOffers(),
      pointOffers: byId(seedPointOffers(goods.goods, coupons)),
      topics: byId(seedTopics()),
    },

    /**
     * What people did and have. All of it is kept, each record as JSON: no record holds a `Set` or a `Map`. A change of
     * form needs a new `FORM` in ./snapshot.
     */
    made: {
      /** What is announced is reckoned from here: neither a new day nor a restart puts it off. */
      openedAt: now,
      users,
      foodLines: [] as FoodLine[],
      comments,
      ...bought,
      favourites: [] as Mark[],
      footprint: [] as Mark[],
      /** Films and stories. */
      contents: byId<Content>(seedContents(now)),
      /** Articles, films and stories that a user likes. */
      likes: [] as Mark[],
      /** "user goods date" of flash sales that a user wants to be reminded of. */
      reminders: new Set<string>(),
      /** The last day on which a user signed in for points, and how many days without a gap. */
      signIns: seedSignIns(now),
      /** What went into users' points and out of them, and the coupons that came of it. */
      pointEntries: seedPointEntries(now, users),
      pointExchanges: [] as PointExchange[],
      /** Devices that have seen the popup of the home page. */
      popupsSeen: new Set<string>(),
      /** By promoter and day, who has opened the pages of his invitations. */
      inviteVisits: new Map<string, { userId: number; day: string; count: number; visitors: string[] }>(),
      /** By user and day, who has opened the app. */
      openings: new Map<string, { userId: number; day: string }>(),
      /** Logins by their tokens. */
      sessions: new Map<string, Session>(),
      /** When the accounts of numbers that come back ended, see ./people/numbers. */
      formerNumbers: new Map<string, number>(),
      /** Invited users whose accounts ended: what they bought still counts for whoever brought them. */
      formerFriends: [] as Pick<User, 'id' | 'invitation'>[],
      /** WeChat and Apple logins, by their keys. */
      identities: new Map<string, Identity>(),
      /** Their contents are files, see ./uploads. */
      uploads: new Map<string, Upload>(),
      chatLines: seedChats(now),
      notices: seedNotices(now),
      /** When a user last read a group of notices, by "user group". */
      noticesRead: new Map<string, { userId: number; at: number }>(),
      prizes: [] as Prize[],
      /** Those drawn in live rooms, as they travel. */
      livePrizes: [] as (LivePrize & { userId: number; addressAt?: number })[],
      boosts: [] as Boost[],
      /** Nights of which rooms are held, or that the hotel has priced by hand. */
      roomNights: new Map<number, RoomNight>(),
      /** Those who buy together. */
      teams: new Map<number, Team>(),
      /** Red packets of campaigns: one for each person and session. */
      packetClaims: [] as PacketClaim[],
      /** What people show in the windows of their pages, the latest first. */
      windowGoods: seedWindows(),
      /** What anchors have chosen to sell, the latest first. */
      anchorGoods: seedAnchorGoods(),
      /** What people find wrong, for whoever looks after the place. */
      complaints: [] as { userId: number; type: string; targetId: number; content: string; at: number }[],
      liveRooms: byId<LiveRoom>([...seedRooms(now), seedShopsRoom(now), ...seedPastLives(now)]),
      /** Draws in them. */
      liveDraws: new Map<number, LiveDraw>(),
      payouts: seedPayouts(),
      bans: seedBans(now),
      settlements: [] as Settlement[],
      ...seedCards(),
      lotteryDraws: [] as LotteryDraw[],
      lotteryShares: [] as LotteryShare[],
      /** What buyers think of a product. */
      questionnaires: [] as { userId: number; answers: Answers }[],
      /** Likes of each live room. */
      liveLikes: seedRoomLikes(),
    },

    /** What holds for minutes, or for a trial. It ends with the backend. */
    passing: {
      settings: { ...defaultSettings },
      /** The last code sent to each mobile number, and how many were sent since one was used; the latest at the end. */
      smsCodes: new Map<string, { code: string; at: number; until: number; sent: number }>(),
      /** Of wrong codes and passwords, by whose they were and who sent them: how many more are heard until then. */
      proofTries: new Map<string, { left: number; until: number }>(),
      /** The same for the passwords of cards, by who tries them. */
      cardTries: new Map<number, { left: number; until: number }>(),
      /** Who may send a film, by the id that it will have. */
      filmSlots: new Map<string, { userId: number; auth: string; until: number }>(),
      /** Who may put pictures into the store, by the id of the key that he signs with. */
      storeKeys: new Map<string, { userId: number; secret: string; token: string; until: number }>(),
      /** Looks at somebody's face that the phone was asked for. */
      faceChecks: new Map<string, { userId: number; isSeen?: true }>(),
    },
  }
}

type Fresh = ReturnType<typeof fresh>
export type Store = Fresh['shop'] & Fresh['made'] & Fresh['passing']

/** From when the seed reckons its dates: the same second gives the same shop. */
export let seededAt = thisSecond()
export const seedFrom = (now: number) => void (seededAt = now)
export let store = sow()

function sow(): Store {
  const { shop, made, passing } = fresh(seededAt)
  return { ...shop, ...made, ...passing }
}

export function resetStore() {
  seededAt = thisSecond()
  store = sow()
}
