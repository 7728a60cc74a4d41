import type { MethodName } from '../src/contract'
import { store } from './store'

/**
 * Number of records of one user above which `LIMITED_METHODS` are refused. Many requests search whole tables, so more
 * of them would slow the server down for all users.
 */
const MAX_RECORDS = 10_000

/** Users with many records can still buy, cancel, return, delete and write to customer service. */
const LIMITED_METHODS: readonly MethodName[] = [
  'helpingactivities.launch',
  'images.video_uploader',
  'live.complaint',
  'live.start',
  'user.get_face_id',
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

export const isOverRecordLimit = (method: MethodName, userId: number) =>
  LIMITED_METHODS.includes(method) && recordsOf(userId) > MAX_RECORDS
