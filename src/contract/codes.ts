/** Values of `data` in a refusal. */

export const LOGIN_EXPIRED = 14007
/** Handled by the caller if the method is `refusable`. */
export const REFUSED = 10066

/** Status (`order_status`) and type (`order_type`) of an order. */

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
  /** Only for meals. */
  preparing: 18,
  ready: 19,
  beingDelivered: 20,
  awaitingRider: 21,
  /** The refund of a booking has failed: the user is asked to phone customer service. */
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
  /** Cannot be cancelled and has no invoice. */
  bound: 18,
  subscription: 19,
  /** Paid at the till of a store. */
  till: 20,
} as const

/** Origin of an order (`source_type`). */
export const OrderSource = {
  video: 1,
  live: 2,
  shopWindow: 3,
  sample: 4,
  imagePost: 5,
  restaurant: 9,
} as const

/** Type of an after-sales claim (`type`). */
export const ClaimType = {
  refund: 1,
  returnGoods: 2,
  exchange: 3,
  /** Request to cancel a paid order. */
  cancel: 4,
} as const

/** Lists of reasons (`tp`). The list for a claim on goods has the number of its type. */
export const Reasons = {
  ...ClaimType,
  dish: 5,
  unpaidMeal: 6,
  paidMeal: 7,
  booking: 8,
  unpaid: 44,
} as const

/** Type of an entry in a list (`content_type`). 3 is a live room in `discover.synthesis`, elsewhere an item. */
export const ContentType = { film: 1, imagePost: 2, live: 3, goods: 3 } as const

/** Type of an author or an anchor (`user_type`). */
export const AuthorType = { shop: 1, person: 2 } as const

/** Goods to which a coupon applies (`scope_limit_type`). */
export const CouponScope = {
  // Coupons of the platform.
  all: 1,
  categories: 2,
  /** Listed goods that are also in the listed categories. */
  goodsOfCategories: 3,
  shops: 8,
  // Coupons of a shop.
  oneGoods: 4,
  goods: 5,
  shopCategories: 6,
  shop: 7,
} as const
export type CouponScope = (typeof CouponScope)[keyof typeof CouponScope]

/** Targets that a user can follow, visit or add to the favourites (`type`). */
export const MarkType = {
  goods: 1,
  shop: 2,
  article: 3,
  person: 4,
  topic: 5,
  /** A film, an image post or the recording of a live stream. */
  content: 6,
} as const

/** The type under which a user follows an author. */
export const authorMarkType = ({ user_type }: { user_type?: number }) =>
  user_type === AuthorType.shop ? MarkType.shop : MarkType.person

export function hasStatus(order: { order_status: number }, ...statuses: (keyof typeof OrderStatus)[]) {
  return statuses.some((name) => OrderStatus[name] === order.order_status)
}

export function isOrderType(order: { order_type: number }, ...kinds: (keyof typeof OrderType)[]) {
  return kinds.some((name) => OrderType[name] === order.order_type)
}

/** Groups of notices (`cate`). */
export const NoticeGroup = { system: 1, interactive: 2, points: 3 } as const

/** Close code for the camera's socket when the live stream is unknown or has ended. */
export const LIVE_ENDED = 4410
/** Close code when another connection of the anchor has taken over the live stream. */
export const LIVE_TAKEN_OVER = 4411

/** Close code for the customer service socket when the login is unknown or has ended. */
export const SOCKET_LOGIN_ENDED = 4001
