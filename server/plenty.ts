import { store } from './store'

/**
 * More records than anybody gathers in years. All of them are looked through again and again: who adds without end makes
 * the shop slow for everybody.
 */
const MOST = 10_000

/** Whether a user has so much here that nothing is to be added. */
export function hasPlenty(userId: number) {
  let count = 0
  for (const table of Object.values<unknown>(store)) {
    if (!Array.isArray(table) && !(table instanceof Map)) continue
    for (const record of table.values())
      if ((record as { userId?: number } | null)?.userId === userId) count++
  }
  return count > MOST
}
