/** What the `data` of a refused reply may say. */

/** Nobody is signed in any more. */
export const LOGIN_EXPIRED = 14007
/** Handed to the page that asked, which offers a way on. */
export const REFUSED = 10066

/** The numbers by which the server names where an order stands (`order_status`) and what kind it is (`order_type`). */

export const OrderStatus = {
  unpaid: 1,
  toShip: 2,
  shipped: 3,
  received: 4,
  evaluated: 5,
  done: 6,
  cancelled: 7,
  partlyShipped: 8,
  inAfterSales: 9,
  closed: 10,
  closedUncollected: 11,
  balanceDue: 12,
  toCollect: 13,
  partlyCollected: 14,
  collected: 15,
  refundedLate: 16,
  expired: 17,
  /** Of meals. */
  preparing: 18,
  ready: 19,
  beingDelivered: 20,
  awaitingRider: 21,
  /** A booking whose refund went wrong: the shopper is asked to ring up. */
  refundFailed: 27,
} as const

export const OrderType = {
  normal: 1,
  flashSale: 3,
  presale: 4,
  boost: 5,
  groupBuy: 6,
  gift: 7,
  live: 9,
  video: 10,
  shopWindow: 11,
  sample: 12,
  imagePost: 13,
  points: 14,
  food: 15,
  couponPack: 16,
  hotel: 17,
  /** Can neither be cancelled nor have an invoice. */
  bound: 18,
  subscription: 19,
  /** Rung up at a store's till. */
  till: 20,
} as const

/** Where the goods of an order were found (`source_type`). */
export const OrderSource = {
  video: 1,
  live: 2,
  shopWindow: 3,
  sample: 4,
  imagePost: 5,
  restaurant: 9,
} as const

/** What is asked for after a purchase (`type` of a case). */
export const ClaimType = {
  refund: 1,
  giveBack: 2,
  exchange: 3,
  /** Of an order that is paid and not sent yet. */
  cancel: 4,
} as const

/** Lists of reasons to choose from (`tp`). Each claim has the one of its own number. */
export const Reasons = {
  ...ClaimType,
  dish: 5,
  unpaidMeal: 6,
  paidMeal: 7,
  booking: 8,
  unpaid: 44,
} as const

/** What lists of contents hold (`content_type`). The third is a live room among contents, a goods among goods. */
export const ContentType = { film: 1, imagePost: 2, live: 3, goods: 3 } as const

/** Who made a content, or is live (`user_type`). */
export const AuthorType = { shop: 1, person: 2 } as const

/** Which goods a coupon is good for (`scope_limit_type`). */
export const CouponScope = {
  // Of the platform.
  all: 1,
  categories: 2,
  /** Listed goods, as far as they stand in its categories. */
  goodsOfCategories: 3,
  shops: 8,
  // Of a shop.
  oneGoods: 4,
  goods: 5,
  shopCategories: 6,
  shop: 7,
} as const
export type CouponScope = (typeof CouponScope)[keyof typeof CouponScope]

/** What can be collected, followed or visited (`type` of the favourites and the footprint). */
export const MarkType = {
  goods: 1,
  shop: 2,
  article: 3,
  person: 4,
  topic: 5,
  /** A film or a story. */
  content: 6,
} as const

/** As what an author is collected. */
export const authorMark = ({ user_type }: { user_type?: number }) =>
  user_type === AuthorType.shop ? MarkType.shop : MarkType.person

/** Whether an order stands where one of these names says. */
export function hasStatus(order: { order_status: number }, ...places: (keyof typeof OrderStatus)[]) {
  return places.some((name) => OrderStatus[name] === order.order_status)
}

/** Whether an order is of one of these kinds. */
export function isOrderType(order: { order_type: number }, ...kinds: (keyof typeof OrderType)[]) {
  return kinds.some((name) => OrderType[name] === order.order_type)
}

/** What notices are about (`cate`). */
export const NoticeGroup = { system: 1, interactive: 2, points: 3 } as const

/** How the backend closes the connection of a camera whose live is over. */
export const FILM_OVER = 4410
/** The same where the live goes on, filmed by another phone or page of its anchor. */
export const FILM_TAKEN = 4411

/** How it closes a connection to customer service whose login it does not know, or no longer. */
export const LOGIN_GONE = 4001
