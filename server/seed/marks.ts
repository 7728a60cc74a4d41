import { MarkType } from '../../src/contract/codes'
import { store } from '../store'
import { daysAgo } from './time'

/** What the first user has collected and looked at, the latest first. */
const favourites = {
  [MarkType.goods]: [1501, 2402, 1203, 1012, 2107, 2514, 1702, 1607],
  [MarkType.shop]: [106, 103, 105],
}
const footprint = {
  [MarkType.goods]: [
    1003, 2206, 1011, 1501, 2106, 1503, 2402, 2405, 1401, 1203, 2010, 1202, 1105, 2315, 2104, 2114, 1012,
    2514, 1309, 1607, 1702, 2319,
  ],
  [MarkType.shop]: [106, 101, 103, 105, 104],
}

const marksOf = (targets: Record<number, number[]>, now: number) =>
  Object.entries(targets).flatMap(([type, ids]) =>
    ids.map((targetId, n) => ({ userId: 1, type: Number(type), targetId, at: daysAgo(now, (n + 1) / 2) })),
  )

export function seedMarks(now: number) {
  store.favourites.push(...marksOf(favourites, now))
  store.footprint.push(...marksOf(footprint, now))
}
