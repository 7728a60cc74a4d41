import { db } from './db'
import type { Stored } from './stored'

/**
 * Milliseconds for which the same action counts as a repetition of one that has not succeeded. They begin again with
 * each attempt: on a bad network, a few attempts can take longer.
 */
const REPEAT_TIME = 5 * 60_000

/** The actions that can still be repeated. */
function readOpenTaps(): Stored['openTaps'] {
  const taps = Object.entries(db.get('openTaps') || {})
  return Object.fromEntries(taps.filter(([, tap]) => Date.now() - tap!.sentAt < REPEAT_TIME))
}

/**
 * Sends an action with an id that stays the same until it succeeds or `REPEAT_TIME` has passed, also on another page
 * and after a reload: the server recognises a repetition by the id. `action` names what the user does, without anything
 * that the page may have reloaded meanwhile.
 */
export async function sendOnce<Reply>(action: unknown, send: (tap_id: string) => Promise<Reply>) {
  const name = JSON.stringify(action)
  const id = readOpenTaps()[name]?.id ?? `${Date.now()}_${Math.random()}`
  const save = (tap?: Stored['openTaps'][string]) => db.set('openTaps', { ...readOpenTaps(), [name]: tap })
  save({ id, sentAt: Date.now() })
  const reply = await send(id)
  if (reply) save()
  return reply
}
