/** Goods in the windows of users' pages, by user id. */
const windows: Record<number, number[]> = {
  1: [1501, 1203, 2107, 1001],
  18: [2305, 1701, 1104, 2303],
  31: [1001, 1002, 1012, 1003, 1006],
  32: [2322, 1310, 1501],
  33: [1408, 1405, 1404, 2132],
  34: [1102, 1101, 1103, 2301],
  35: [2102, 1506, 2312, 1105, 2402, 2319],
}

export const seedShopWindows = () =>
  Object.entries(windows).flatMap(([userId, ids]) =>
    ids.map((goodsId) => ({ userId: Number(userId), goodsId, isShown: true })),
  )
