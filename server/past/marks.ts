import { MarkType } from '../../src/contract/codes'
import { latestFirst } from '../paging'
import { store } from '../store'
import { daysAgo } from '../time'

/** Favourites of the first user, the latest first. `footprint` has what they have viewed. */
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

/** Followers by the id of the followed user, the latest first. */
const follows: Record<number, number[]> = {
  1: [43, 35, 41, 15, 46, 31, 48, 42, 16, 45, 44, 47],
  18: [44, 35, 31, 47, 41, 45, 43, 34],
  31: [1, 34, 46, 33, 43, 45, 32, 41],
  32: [1, 48, 46, 35, 47],
  33: [31, 43, 46, 44],
  34: [1, 45, 31, 42],
  35: [1, 44, 43, 33, 48, 41, 47],
  43: [35, 46],
  46: [32, 31, 43],
}
/** Users who like a film or an image post, by its id. */
const likes: Record<number, number[]> = {
  11: [41, 35, 48, 43, 16, 44],
  10: [46, 43, 15, 42],
  310: [1, 45, 46, 34],
  321: [1, 35, 47],
  351: [1, 48, 44],
}
const topics = [4, 6, 8]

/** Marks from a table that lists users by the id of what they have marked. */
const marksByTarget = (
  type: number,
  targets: Record<number, number[]>,
  timeOf: (targetId: number, n: number) => number,
) =>
  Object.entries(targets).flatMap(([id, users]) => {
    const targetId = Number(id)
    return users.map((userId, n) => ({ userId, type, targetId, at: timeOf(targetId, n) }))
  })

export function seedMarks(now: number) {
  const followMarks = marksByTarget(MarkType.person, follows, (id, n) =>
    daysAgo(now, 0.12 + n * (0.7 + n / 4) + id / 5000),
  )
  // Spread over the time since the film or image post was published.
  const likeMarks = marksByTarget(MarkType.content, likes, (id, n) => {
    const age = now - store.contents.get(id)!.at
    return Math.floor(now - (age * (n + 1)) / (likes[id]!.length + 1))
  })
  const topicMarks = marksOf({ [MarkType.topic]: topics }, now)
  store.favourites.push(...[...marksOf(favourites, now), ...followMarks, ...topicMarks].sort(latestFirst))
  store.likes.push(...likeMarks.sort(latestFirst))
  store.footprint.push(...marksOf(footprint, now))
}
