import { db } from './db'

/** Milliseconds for which the same action counts as a repetition of the one without a reply. */
const REPEAT_TIME = 5 * 60_000

/** The actions that can still be repeated. Each id begins with its time. */
function readOpenTaps(): Record<string, string | undefined> {
  const taps = Object.entries(db.get('openTaps') || {})
  return Object.fromEntries(taps.filter(([, id]) => Date.now() - parseInt(id!) < REPEAT_TIME))
}

/**
 * Sends an action that adds something, with an id that stays the same until a reply arrives, also on another page and
 * after a reload: the server carries out each id only once. `action` names what the user does, without anything that
 * the page may have reloaded meanwhile.
 */
export async function sendOnce<Reply>(action: unknown, send: (tap_id: string) => Promise<Reply>) {
  const name = JSON.stringify(action)
  const id = readOpenTaps()[name] ?? `${Date.now()}_${Math.random()}`
  const save = (tapId?: string) => db.set('openTaps', { ...readOpenTaps(), [name]: tapId })
  save(id)
  const reply = await send(id)
  if (reply) save()
  return reply
}
