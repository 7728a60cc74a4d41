import type { MethodName } from '../src/contract'
import { store } from './store'

/**
 * More records than anybody gathers in years. All of them are looked through again and again: who adds without end makes
 * the shop slow for everybody.
 */
const MOST = 10_000

/**
 * What adds a record each time, costs nothing and has no limit of its own. All else stays open to whoever has been here for
 * long: he buys and pays, cancels, returns, clears up, and asks for help.
 */
const addsFreely: readonly MethodName[] = [
  'helpingactivities.launch',
  'images.video_uploader',
  'live.complaint',
  'live.start',
  'userlive.create',
  'video.create',
  'video.image_txt_create',
]

function recordsOf(userId: number) {
  let count = 0
  for (const table of Object.values<unknown>(store)) {
    if (!Array.isArray(table) && !(table instanceof Map)) continue
    for (const record of table.values())
      if ((record as { userId?: number } | null)?.userId === userId) count++
  }
  return count
}

/** Whether the method would add to what is more than enough. */
export const isOverRecordLimit = (method: MethodName, userId: number) =>
  addsFreely.includes(method) && recordsOf(userId) > MOST
