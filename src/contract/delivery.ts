/** Delivery methods (`ship_method`). */
export const Delivery = {
  parcel: 1,
  /** Number and password of a card. */
  card: 2,
  /** Collected at a store with a code. */
  store: 3,
  /** Parcel or store: the user chooses. */
  either: 4,
  takeaway: 5,
  dineIn: 6,
  /** Coupons, added to the account after the payment. */
  account: 8,
  /** A meal that is delivered. */
  courier: 9,
  /** A hotel room. */
  room: 13,
  /** Goods without a delivery. */
  none: 14,
} as const
