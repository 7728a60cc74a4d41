import type { ChatKind } from '../src/contract/chat'

/**
 * The backend's own records. Money is in whole cents, times are Unix seconds; the methods turn both into what
 * the wire wants.
 */

export interface User {
  id: number
  mobile: string
  nickname: string
  avatar: string
  /** 1 male, 2 female, 3 not told. */
  sex: 1 | 2 | 3
  birthday: string
  password: string
  inviteCode: string
  /** May be told about orders and offers by push. */
  isPush: boolean
  points: number
  /** Wants to be reminded to sign in for them. */
  isSignAlert?: boolean
  /** What the red packet holds. */
  redPacket: number
  /** What makers of films say of themselves. */
  summary?: string
  /** The shops for which he hands out what is collected with a code. */
  clerkOf?: number[]
  /** Came verified with the seed. Whether somebody is verified, `hasRealName` tells. */
  isVerified?: boolean
  /** The user who brought him, and when. */
  invitation?: { by: number; at: number }
  /** What the last look at his face has shown. */
  faceCheck?: { at: number; isPassed: boolean }
  liveRoomId?: number
  /** Watches in youth mode: the guardian's password, and the minutes of the last day on which he did. */
  youth?: { password: string; day: string; minutes: number }
  /** May publish nothing for so many days from then; -1: for good. */
  ban?: { at: number; days: number; reason: string }
  /** When the account was made; missing for those of the first days. */
  createdAt?: number
  /** When its owner gave it up. He may come back for a while. */
  givenUpAt?: number
  /** His number had an account before: what is for newcomers he has had. */
  isBack?: boolean
}

/** Somebody whom a login service vouches for, with or without an account here. */
export interface Identity {
  /** A secret between the backend and whoever has proved to be them. */
  id: string
  /** The service and the id that it knows them by. */
  key: string
  nickname?: string
  userId?: number
}

/** Delivery methods: 1 logistics, 2 card and password, 3 verification code at a store, 4 either 1 or 3. */
export type ShipMethod = 1 | 2 | 3 | 4

export interface OpeningHours {
  weeks: string[]
  startTime: string
  endTime: string
}

export interface PickupStore {
  id: number
  merchantId: number
  name: string
  address: string
  /** "latitude,longitude" */
  coordinate: string
  mobile: string
  hours: OpeningHours[]
}

export interface Merchant {
  id: number
  name: string
  logo: string
  /** One line under the name. */
  summary: string
  /** It cooks, and is found among the restaurants. */
  isRestaurant?: boolean
  /** It has rooms, and no shop to look around in. */
  isHotel?: boolean
  banner: string
  /** Where its parcels leave from. */
  shipFrom: string
  mobile: string
  /** The agent who answers its chats. */
  agentId: number
  fans: number
  /** Freight of a parcel, and the amount from which it is free. */
  freight: number
  freeFrom: number
  /** The shop's own goods categories in two levels; `parentId` 0 for the first. */
  categories: { id: number; parentId: number; name: string }[]
}

export interface Category {
  id: number
  /** 0 for a first-level category. */
  parentId: number
  name: string
  image: string
}

export interface Label {
  id: number
  name: string
  /** One of the server label colours: red, orange, blue, sandalwood … */
  style: string
}

export interface Sku {
  id: number
  goodsId: number
  /** One value for each specification group of the goods, in the groups' order; empty without groups. */
  specs: string[]
  price: number
  /** Struck through beside the price; 0 for none. */
  marketPrice: number
  /** Holds during the goods' `activity`; 0 for none. */
  activityPrice: number
  stock: number
  image: string
  /** Its part in the goods' flash sale. */
  kill?: { price: number; stock: number; /** Per person; 0 for no limit. */ limit: number }
}

/** A login. */
export interface Session {
  userId: number
  usedAt: number
  /** By which the push service knows the phone. */
  phone?: string
}

/** A flash sale. Its days are counted from today, so that one is always running and another always announced. */
export interface Seckill {
  id: number
  name: string
  /** 0 for one of the platform. */
  merchantId: number
  startsInDays: number
  days: number
  /** Its days are those of the shop's first day, and come again: what is announced for tomorrow comes then. */
  takesTurns?: true
  /** The hours at which its batches begin. Each lasts until the next one, the last until midnight. */
  batches?: number[]
}

/** Sold before it is made, at the normal price of the SKU. */
export interface Presale {
  /** 0: the full price at once. */
  deposit: number
  /** What the deposit counts for against the balance; 0: what it is. */
  depositCounts: number
  total: number
  sold: number
  /** Per person; 0 for no limit. */
  quota: number
  from: number
  until: number
  balanceFrom: number
  balanceUntil: number
  shipsBy: number
}

export interface GroupBuy {
  id: number
  ladder: { number: number; price: number }[]
  until: number
  /** Per person; 0 for no limit. */
  limit: number
  /** May also be bought alone, at the normal price. */
  alsoAlone: boolean
  /** Stands first on the page of all group buys. */
  isRecommended?: boolean
  /** Seconds a team has to fill up. */
  teamTime: number
  /** Only who has bought nothing yet, and has an account since then (0: since whenever), may join a team. */
  newcomersSince?: number
  /** Teams of strangers. Once somebody joins, a team is kept among those that people made. */
  teams: Team[]
}

/** What friends can help to buy a goods at. */
export interface BoostOffer {
  goodsId: number
  price: number
  /** How many have to help, and how many of them must have bought nothing yet. */
  needed: number
  newcomers: number
}

/** Somebody gathers friends to reach such a price. */
export interface Boost extends BoostOffer {
  id: number
  userId: number
  from: number
  until: number
  helpers: { userId: number; avatar: string; isNew: boolean }[]
  isCancelled: boolean
  /** The order that was paid at its price. */
  orderId?: string
}

/** People who buy together at the price for their number. */
export interface Team {
  id: number
  goodsId: number
  number: number
  price: number
  from: number
  until: number
  /** Those who have paid. A stranger has a face only. */
  members: { avatar: string; userId?: number; orderId?: string }[]
  /** When the last one joined; 0 until then. */
  fullAt: number
}

/** An add-on activity ("换购"): who buys enough of its goods may add one of the offers at a low price. */
export interface Markup {
  id: number
  name: string
  rule: 'amount' | 'count'
  /** Cents or pieces. */
  from: number
  offers: { skuId: number; price: number }[]
  /** Offers that one order may take. */
  limit: number
}

export interface Goods {
  id: number
  merchantId: number
  /** A second-level category of the platform. */
  categoryId: number
  /** In its shop: of the first level, and those below it. */
  merchantCategoryId: number
  furtherCategoryIds: number[]
  name: string
  brief: string
  intro: string
  image: string
  album: string[]
  /** A short film for the first place of the album. */
  video?: string
  specNames: string[]
  skus: Sku[]
  labelIds: number[]
  onSale: boolean
  shipMethod: ShipMethod
  /** Where it can be collected, for delivery methods 3 and 4. */
  storeIds: number[]
  /** 1 a parcel, 2 bought directly only, 3 without anything to ship. */
  form: 1 | 2 | 3
  canGift: boolean
  sold: number
  createdAt: number
  /** The days on which the activity prices hold. */
  activity?: { from: number; until: number }
  seckillId?: number
  /** Which of its batches, from 0. */
  seckillBatch?: number
  presale?: Presale
  groupBuy?: GroupBuy
  markupId?: number
  /** It is a card that brings these pieces of SKUs so many times. */
  subscription?: { rounds: number; contents: [skuId: number, nums: number][] }
}

export interface Comment {
  id: number
  goodsId: number
  userId: number
  /** Who wrote it, as shown; a later change of name leaves it. */
  author: { nickname: string; avatar: string; mobile: string }
  at: number
  score: number
  /** The chosen specification, and how many pieces. */
  addon: string
  nums?: number
  content: string
  images: string[]
  answer: string
  /** Of a stay: whose rooms it was in, and how its sides were. */
  stay?: {
    hotelId: number
    orderId: string
    inTs: number
    outTs: number
    nights: number
    rooms: number
    sides: Record<'clean' | 'service' | 'environment' | 'facilities', number>
  }
}

export interface Article {
  id: number
  typeId: number
  title: string
  brief: string
  author: string
  cover: string
  content: string
  at: number
  views: number
  likes: number
  collections: number
}

/** What a user marked or visited: 1 a goods, 2 a shop, 3 an article, 4 a person, 5 a topic, 6 a film or a story. */
export interface Mark {
  userId: number
  type: number
  targetId: number
  at: number
}

/** A file that somebody sent. */
export interface Upload {
  userId: number
  type: string
  size: number
  /** Only its owner sees it, see `privateAddress` of ./uploads. */
  isPrivate?: true
}

/** One message between a shopper and a shop's agent. */
export interface ChatLine {
  /** Given by whoever wrote it. */
  id: string
  userId: number
  merchantId: number
  from: 'consumer' | 'service'
  kind: ChatKind
  /** Text, an address, or JSON text for the other kinds. */
  msg: string
  at: number
  /** By the other side. */
  isRead: boolean
}

/** Something that a user is told. */
export interface NoticeRecord {
  id: number
  userId: number
  /** One of `NoticeGroup`. */
  group: number
  /** What it is about, such as "video_likes". */
  code: string
  title: string
  content: string
  at: number
  /** The page it leads to; empty for none. */
  jump: string
  /** Further texts, by kind. */
  params?: Record<string, string | number>
}

/** Something that a user has won. */
export interface Prize {
  id: number
  userId: number
  at: number
  /** As it was when it was won. */
  goods?: { id: number; merchantId: number; name: string; image: string; price: number }
  /** The copy of the coupon that was handed out. */
  heldCouponId?: number
  /** Where the goods go; null until the winner tells it. */
  address: { id: number; areaId: number; address: string; name: string; mobile: string; at: number } | null
}

export interface PacketClaim {
  userId: number
  sessionId: number
  /** Cents. */
  amount: number
}
