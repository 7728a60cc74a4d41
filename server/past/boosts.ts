import { helpBoost, startBoost } from '../buying/boosts'
import { findUser } from '../store'
import { HOUR, MINUTE } from '../time'

const USER_ID = 16

/** Goods of each boost, how many hours ago it was started, and the friends who have helped. */
const plans: [goodsId: number, hoursAgo: number, helpers: number[]][] = [
  [2314, 60, [41, 44]],
  [2106, 5, [42, 45, 47]],
]

/** Seeds a complete boost, and one that is still running. */
export function seedBoosts(now: number) {
  for (const [goodsId, hoursAgo, helpers] of plans) {
    const at = now - hoursAgo * HOUR
    const boost = startBoost(findUser(USER_ID)!, goodsId, at)
    for (const [index, id] of helpers.entries())
      helpBoost(boost, findUser(id)!, at + (index + 1) * 20 * MINUTE)
  }
}
