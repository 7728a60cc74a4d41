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
import { seedBans, seedPastStreams, seedPayouts } from './seed/selling'
import { seedShopWindows } from './seed/windows'
import { thisSecond } from './time'

export type * from './records'

/** Settings of a new store. `POST /dev/settings` changes those of the current one. */
const defaultSettings = {
  /** Whether the start page of the app gets a survey. */
  survey: false,
  /** Whether there are popups for the home page and after a payment. */
  popup: false,
  /** Delay before a shop acts on an after-sales claim, in seconds: long enough to see the waiting claim. */
  shopAnswersIn: 30,
  /** Number, from 1, of the award that lottery draws win. If there is none with this number, it is random. */
  lotteryPlace: 0,
  /** Status of all agents: 0 away, 1 online, 2 busy; null for their usual hours. */
  agents: null as number | null,
  /** Whether face checks succeed. */
  facesFit: true,
}

/** All data of a new store, grouped by what happens to them at a restart. */
export function createTables(now: number) {
  const { users, comments, ...goods } = seedShop(now)
  const { coupons, packs, firstCoupons, ...bought } = seedBuying(now, {
    categories: [...goods.categories.values()],
    goods: [...goods.goods.values()],
  })
  return {
    /**
     * Records of the seed, such as goods, shops and offers. They are created at each start, and only changes to them,
     * such as a lower stock, are saved. For their dates, see `updateOfferDates`.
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
     * Data that are saved completely, such as those of users. They are saved as JSON, so no record can contain a `Set`
     * or a `Map`. If the fields of a record change, increase `FORM` in ./snapshot.
     */
    made: {
      /** Creation time of the saved data. Dates that are counted from here do not move on a new day. */
      openedAt: now,
      users,
      foodLines: [] as FoodLine[],
      comments,
      ...bought,
      favourites: [] as Mark[],
      footprint: [] as Mark[],
      /** Films and image posts. */
      contents: byId<Content>(seedContents(now)),
      /** Likes of articles, films, image posts and recordings of live streams. */
      likes: [] as Mark[],
      /** Flash sales that users want a reminder for, as "user goods date". */
      reminders: new Set<string>(),
      /** Last day on which a user signed in for points, and the number of days in a row. */
      signIns: seedSignIns(now),
      /** Changes of users' points, and the coupons that users got for points. */
      pointEntries: seedPointEntries(now, users),
      pointExchanges: [] as PointExchange[],
      /** Phones that do not show the popup of the home page any more. */
      popupsSeen: new Set<string>(),
      /** Visitors of the pages that a user invites others to, by user and day. */
      inviteVisits: new Map<string, { userId: number; day: string; count: number; visitors: string[] }>(),
      /** Invited users who have opened the app, by user and day. */
      openings: new Map<string, { userId: number; day: string }>(),
      /** Logins by token. */
      sessions: new Map<string, Session>(),
      /** When the former accounts of mobile numbers were deleted, see ./people/formerNumbers. */
      formerNumbers: new Map<string, number>(),
      /** Invited users whose accounts are deleted: their purchases still count for the user who invited them. */
      formerFriends: [] as Pick<User, 'id' | 'invitation'>[],
      /** Logins at WeChat and Apple, by `key`. */
      identities: new Map<string, Identity>(),
      /** The files themselves are in a folder, see ./uploads. */
      uploads: new Map<string, Upload>(),
      chatLines: seedChats(now),
      notices: seedNotices(now),
      /** When a user last read a group of notices, by "user group", or a single one, by "user notice id". */
      noticesRead: new Map<string, { userId: number; at: number }>(),
      prizes: [] as Prize[],
      /** Prizes of draws in live rooms, in the format of the contract. */
      livePrizes: [] as (LivePrize & { userId: number; addressAt?: number })[],
      boosts: [] as Boost[],
      /** Reserved rooms and changed prices, by night. */
      roomNights: new Map<number, RoomNight>(),
      teams: new Map<number, Team>(),
      /** Red packets of campaigns: at most one for each user and session. */
      packetClaims: [] as PacketClaim[],
      /** Goods in the windows of users' pages, the latest first. */
      windowGoods: seedShopWindows(),
      /** Goods that users have chosen to sell, the latest first. */
      anchorGoods: seedAnchorGoods(),
      complaints: [] as { userId: number; type: string; targetId: number; content: string; at: number }[],
      liveRooms: byId<LiveRoom>([...seedRooms(now), seedShopsRoom(now), ...seedPastStreams(now)]),
      liveDraws: new Map<number, LiveDraw>(),
      payouts: seedPayouts(),
      bans: seedBans(now),
      settlements: [] as Settlement[],
      ...seedCards(),
      lotteryDraws: [] as LotteryDraw[],
      lotteryShares: [] as LotteryShare[],
      questionnaires: [] as { userId: number; answers: Answers }[],
      liveLikes: seedRoomLikes(),
    },

    /** Data that are needed for a short time, or for a trial. They are lost at a restart. */
    passing: {
      settings: { ...defaultSettings },
      /** Last unused code for each mobile number, and how many were sent in a row; the latest at the end. */
      smsCodes: new Map<string, { code: string; at: number; until: number; sent: number }>(),
      /** Attempts left for codes, passwords and logins, by secret, sender or both. An entry expires at `until`. */
      proofTries: new Map<string, { left: number; until: number }>(),
      /** The same for the passwords of cards, by user. */
      cardTries: new Map<number, { left: number; until: number }>(),
      /** Users who may upload a film, by the id that it will have. */
      filmSlots: new Map<string, { userId: number; auth: string; until: number }>(),
      /** Users who may upload pictures to the media store, by the id of their key. */
      storeKeys: new Map<string, { userId: number; secret: string; token: string; until: number }>(),
      /** Face checks that a phone was asked for. */
      faceChecks: new Map<string, { userId: number; isSeen?: true }>(),
    },
  }
}

type StoreTables = ReturnType<typeof createTables>
export type Store = StoreTables['shop'] & StoreTables['made'] & StoreTables['passing']

/** The time from which the seed counts its dates. */
export let seededAt = thisSecond()
export const setSeedTime = (now: number) => void (seededAt = now)
export let store = createStore()

function createStore(): Store {
  const { shop, made, passing } = createTables(seededAt)
  return { ...shop, ...made, ...passing }
}

export function resetStore() {
  seededAt = thisSecond()
  store = createStore()
}

export const findUser = (id: number | undefined) => store.users.find((user) => user.id === id)
