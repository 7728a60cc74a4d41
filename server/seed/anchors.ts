import type { AnchorGoods } from '../live/records'

/** Goods that users have chosen to sell, by user id, the latest first. */
const chosen: Record<number, number[]> = {
  1: [1001, 1005, 1101, 1501, 1203, 1012, 2107, 1301],
  18: [2305, 1103, 2306, 2207, 1102, 2202, 2208, 1104],
  31: [1001, 1002, 1012],
  34: [1101, 1105],
}

export const seedAnchorGoods = (): AnchorGoods[] =>
  Object.entries(chosen).flatMap(([userId, ids]) =>
    ids.map((goodsId) => ({ userId: Number(userId), goodsId })),
  )
