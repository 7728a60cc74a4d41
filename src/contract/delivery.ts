/** How goods reach their buyer, in the server's numbers (`ship_method`). */
export const Delivery = {
  parcel: 1,
  /** A card number with its password. */
  card: 2,
  /** Collected at a store with a code. */
  store: 3,
  /** By parcel or at a store, as the shopper chooses. */
  either: 4,
  takeaway: 5,
  dineIn: 6,
  /** Coupons, which are in the account at once. */
  account: 8,
  /** A meal that is brought. */
  courier: 9,
  /** A room that is kept. */
  room: 13,
  /** Nothing to send, and nobody to send it to. */
  nowhere: 14,
} as const
