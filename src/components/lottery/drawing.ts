import { api } from '@/config/api'
import { db } from '@/config/db'
import { takeRequestError, toast } from '@/kit/ui'

const KEY = 'lotteryDraws'
const kept = () => db.get(KEY) || {}

function keep(id: number, startedAt?: number) {
  db.set(KEY, { ...kept(), [id]: startedAt })
}

/** Whether an earlier draw has had no reply yet. Repeating it costs nothing. */
export const hasPendingDraw = (id: number) => kept()[id] !== undefined

/**
 * Draws once. If the reply gets lost, the next call repeats the same draw and returns its prize, even after the page
 * was closed.
 */
export async function drawOnce(id: number, code: string) {
  const init_ts = kept()[id] ?? Date.now()
  keep(id, init_ts)
  const reply = await api.addonsturntable_do({ id, code, init_ts })
  const fault = reply ? null : takeRequestError()
  if (fault) toast(fault.text)
  if (reply || fault?.isRefusal) keep(id)
  return reply
}
