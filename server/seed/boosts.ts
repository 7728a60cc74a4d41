import type { BoostOffer } from '../records'

/** Goods, the price after the boost, the number of helpers it needs, and how many of them must be new customers. */
const plans: [goodsId: number, yuan: number, needed: number, newcomers: number][] = [
  [2314, 19, 2, 0],
  [2106, 59, 8, 2],
  [1105, 68, 6, 0],
  [2404, 99, 10, 3],
  [2502, 29.9, 3, 1],
  [2124, 49, 5, 0],
  [2324, 39, 4, 1],
  [1511, 9.9, 3, 0],
  // Tiles of the page 双十一.
  [3470, 49, 3, 0],
  [3342, 119, 5, 1],
  [3358, 3580, 10, 3],
  [3486, 128, 5, 0],
  [3505, 99, 4, 0],
  [3630, 39, 3, 0],
]

export const seedBoostOffers = () =>
  new Map(
    plans.map(([goodsId, yuan, needed, newcomers]): [number, BoostOffer] => [
      goodsId,
      { goodsId, price: Math.round(yuan * 100), needed, newcomers },
    ]),
  )
