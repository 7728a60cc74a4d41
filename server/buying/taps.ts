import { store } from '../store'
import type { Call } from '../call'
import { text } from './input'

const HOUR = 3600

/** Adds something to a cart and returns its line. Does so only once for each tap, even if the request is repeated. */
export function oncePerTap(tapId: unknown, call: Call, add: () => number) {
  const userId = call.requireUser().id
  const id = text(tapId, 50)
  const known = store.cartTaps.find((tap) => id && tap.id === id && tap.userId === userId)
  if (known) return { id: known.lineId }
  const lineId = add()
  store.cartTaps = store.cartTaps.filter(({ at }) => at > call.now - HOUR)
  if (id) store.cartTaps.push({ userId, id, lineId, at: call.now })
  return { id: lineId }
}
