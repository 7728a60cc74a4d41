import { api } from '@/config/api'
import { db } from '@/config/db'
import { takeRequestError, toast } from '@/kit/ui'

const KEY = 'lotteryDraws'
const kept = () => db.get(KEY) || {}

function keep(id: number, startedAt?: number) {
  db.set(KEY, { ...kept(), [id]: startedAt })
}

/** A draw of this lottery has had no answer yet. Asking for it again costs nothing. */
export const hasPendingDraw = (id: number) => kept()[id] !== undefined

/**
 * One draw. Where an answer got lost, the next tap asks for the same draw: the prize that it brought is shown then, even
 * after the page was closed.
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
