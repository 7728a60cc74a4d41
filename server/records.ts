import type { ChatKind } from '../src/contract/chat'

/** Records of the trial backend. Money is in cents, most times are in Unix seconds. */

export interface User {
  id: number
  mobile: string
  nickname: string
  avatar: string
  /** 1 male, 2 female, 3 unknown. */
  sex: 1 | 2 | 3
  birthday: string
  password: string
  inviteCode: string
  /** Allows push messages. */
  isPush: boolean
  points: number
  /** Wants a reminder to sign in for points. */
  isSignAlert?: boolean
  redPacket: number
  /** Introduction on the user's page. */
  summary?: string
  /** Ids of the shops where the user is a clerk. */
  clerkOf?: number[]
  /** Verified by the seed. To check a user, call `hasRealName`. */
  isVerified?: boolean
  /** The user who invited this one, and when. */
  invitation?: { by: number; at: number }
  faceCheck?: { at: number; isPassed: boolean }
  liveRoomId?: number
  /** Youth mode: the guardian's password, and the minutes watched on the last day, which the guardian can reset. */
  youth?: { password: string; day: string; minutes: number }
  /** Ban from publishing. `days` is -1 if it never ends. */
  ban?: { at: number; days: number; reason: string }
  /** Missing for users of the seed. */
  createdAt?: number
  /** When the user closed the account. It can be restored for a while. */
  givenUpAt?: number
  /** The mobile number had an account before, so the user gets no offers for new users. */
  isBack?: boolean
}

/** A login at another service, such as WeChat, with or without an account here. */
export interface Identity {
  /** Secret that only the server and the app that signed in know. */
  id: string
  /** The service, and the id of the user there. */
  key: string
  nickname?: string
  userId?: number
}

/** Delivery methods: 1 parcel, 2 card with a password, 3 collected in a store with a code, 4 either 1 or 3. */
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
  /** Has a menu, but no shop page. */
  isRestaurant?: boolean
  /** Has rooms, but no shop page. */
  isHotel?: boolean
  banner: string
  /** Place that parcels are sent from. */
  shipFrom: string
  /** When parcels are sent, and how to book a course, as the shop announces them. */
  shipping?: string
  booking?: string
  mobile: string
  /** The agent who answers its chats. */
  agentId: number
  fans: number
  /** Freight of a parcel, without the surcharge for remote areas, and the amount from which it is free. */
  freight: number
  freeFrom: number
  /** The shop's own categories in two levels; `parentId` is 0 for the first. */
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
  /** Former price; 0 for none. */
  marketPrice: number
  /** Price during the `activity` of the goods; 0 for none. */
  activityPrice: number
  stock: number
  image: string
  /** In the flash sale of the goods. `limit`: maximum for one user since the sale started; 0 for no limit. */
  kill?: { price: number; stock: number; limit: number }
}

export interface Session {
  userId: number
  usedAt: number
  /** Id of the phone for push messages. */
  phone?: string
}

/** A flash sale. Unless it `takesTurns`, its days are counted from today. */
export interface Seckill {
  id: number
  name: string
  /** 0 for a flash sale of the platform. */
  merchantId: number
  startsInDays: number
  days: number
  /**
   * The days are counted from `openedAt` of the store and repeat, so that a sale that was announced for tomorrow starts
   * tomorrow.
   */
  takesTurns?: true
  /** Hours at which the batches start. Each ends when the next one starts, the last at midnight. */
  batches?: number[]
}

/** Sale of goods that are not made yet. */
export interface Presale {
  /** 0 if the full price is paid at once. */
  deposit: number
  /** Amount that the deposit takes off the price; 0 if that is the deposit itself. */
  depositCounts: number
  total: number
  sold: number
  /** Maximum for one user; 0 for no limit. */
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
  /** Maximum for one user; 0 for no limit. */
  limit: number
  /** Can also be bought alone, at the normal price. */
  alsoAlone: boolean
  /** Shown first on the page of all group buys. */
  isRecommended?: boolean
  /** Maximum time for a team to become complete, in seconds. */
  teamTime: number
  /** If set, only new users whose account was made after this time can join a team; 0 for any time. */
  newcomersSince?: number
  /** Teams of simulated users. When a user joins one, it is copied to `teams` of the store. */
  teams: Team[]
}

/** Lower price of an item for users whose friends help them. */
export interface BoostOffer {
  goodsId: number
  price: number
  /** Number of helpers, and how many of them must be new users. */
  needed: number
  newcomers: number
}

/** A user's attempt to get such a price. */
export interface Boost extends BoostOffer {
  id: number
  userId: number
  from: number
  until: number
  helpers: { userId: number; avatar: string; isNew: boolean }[]
  isCancelled: boolean
  /** The order that was paid at this price. */
  orderId?: string
}

/** Users who buy together. The price depends on their number. */
export interface Team {
  id: number
  goodsId: number
  number: number
  price: number
  from: number
  until: number
  /** Users who have paid. Simulated ones have only an avatar. */
  members: { avatar: string; userId?: number; orderId?: string }[]
  /** When the last member joined; 0 before that. */
  fullAt: number
}

/** Add-on offer ("换购"): an order with enough of its goods can include offers at a low price. */
export interface Markup {
  id: number
  name: string
  rule: 'amount' | 'count'
  /** In cents or pieces. */
  from: number
  offers: { skuId: number; price: number }[]
  /** Maximum number of pieces from `offers` in one order. */
  limit: number
}

export interface Goods {
  id: number
  merchantId: number
  /** A second-level category of the platform; 0 for a dish. */
  categoryId: number
  /** Category of the first level in its shop, and those of the second. */
  merchantCategoryId: number
  furtherCategoryIds: number[]
  name: string
  brief: string
  /** Other words for it, under which people search. */
  searchWords: string[]
  /** Materials, colours, occasions and people by which they search for it. */
  searchTraits: string[]
  intro: string
  /** Rows of the table in `intro`, such as material and size. */
  facts: Record<string, string>
  image: string
  album: string[]
  /** Film shown at the start of the album. */
  video?: string
  specNames: string[]
  skus: Sku[]
  labelIds: number[]
  onSale: boolean
  shipMethod: ShipMethod
  /** Stores where it can be collected, for delivery methods 3 and 4. */
  storeIds: number[]
  /** 2 and 3: the page of the item has no button for the cart. 3 is a gift card. */
  form: 1 | 2 | 3
  canGift: boolean
  sold: number
  createdAt: number
  /** When the activity prices apply. */
  activity?: { from: number; until: number }
  seckillId?: number
  /** Number of the batch in the flash sale, from 0. */
  seckillBatch?: number
  presale?: Presale
  groupBuy?: GroupBuy
  markupId?: number
  /** For a subscription card: the pieces of SKUs that each delivery contains, and the number of deliveries. */
  subscription?: { rounds: number; contents: [skuId: number, nums: number][] }
}

export interface Comment {
  id: number
  goodsId: number
  userId: number
  /** Author as shown. Later changes to the profile do not change it. */
  author: { nickname: string; avatar: string; mobile: string }
  at: number
  score: number
  /** Details of what was bought, such as the chosen colour. */
  addon: string
  nums?: number
  /** Picture of the SKU that was bought. */
  image?: string
  content: string
  images: string[]
  answer: string
  /** For a hotel stay: the hotel, the dates and the ratings. */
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

/**
 * A favourite, a like or a visit of a user. Types: 1 goods, 2 shop, 3 article, 4 user, 5 topic, 6 film, image post or
 * recording of a live stream.
 */
export interface Mark {
  userId: number
  type: number
  targetId: number
  at: number
}

export interface Upload {
  userId: number
  type: string
  size: number
  /** Shown only with a pass, see `privateAddress` in ./uploads. */
  isPrivate?: true
}

export interface ChatMessage {
  /** Chosen by the sender. */
  id: string
  userId: number
  merchantId: number
  from: 'consumer' | 'service'
  kind: ChatKind
  /** Text, an address, or JSON text for the other kinds. */
  msg: string
  at: number
  isRead: boolean
}

export interface NoticeRecord {
  id: number
  userId: number
  /** One of `NoticeGroup`. */
  group: number
  /** The event, such as "video_likes". */
  code: string
  title: string
  content: string
  at: number
  /** Address of the page that it opens. Empty if it opens none, or one that depends on `params`. */
  jump: string
  /** Further details, by name. */
  params?: Record<string, string | number>
}

export interface Prize {
  id: number
  userId: number
  at: number
  /** The goods as they were when the prize was won. */
  goods?: { id: number; merchantId: number; name: string; image: string; price: number }
  /** The user's copy of the coupon, if that is the prize. */
  heldCouponId?: number
  /** Delivery address of the goods; null until the user enters it. */
  address: { id: number; areaId: number; address: string; name: string; mobile: string; at: number } | null
}

export interface PacketClaim {
  userId: number
  sessionId: number
  amount: number
}
