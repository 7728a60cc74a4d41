import { api } from '@/config/api'
import { db } from '@/config/db'
import { takeRequestError, toast } from '@/kit/ui'

const STORAGE_KEY = 'lotteryDraws'
const pendingDraws = () => db.get(STORAGE_KEY) || {}

function savePendingDraw(id: number, startedAt?: number) {
  db.set(STORAGE_KEY, { ...pendingDraws(), [id]: startedAt })
}

/** Whether the result of a draw has not arrived yet. If the server recognises the repetition, it costs nothing. */
export const hasPendingDraw = (id: number) => pendingDraws()[id] !== undefined

/**
 * Draws a prize. If the reply gets lost, the next call sends the same `init_ts`, even after the page was closed: the
 * server can recognise the repetition by it, and return the same prize.
 */
export async function drawOnce(id: number, code: string) {
  const init_ts = pendingDraws()[id] ?? Date.now()
  savePendingDraw(id, init_ts)
  const reply = await api.addonsturntable_do({ id, code, init_ts })
  const error = reply ? null : takeRequestError()
  if (error) toast(error.text)
  if (reply || error?.isRefusal) savePendingDraw(id)
  return reply
}
