import { store } from '../store'
import type { Call } from '../call'
import { readText } from './input'

const HOUR = 3600

/** Adds something to a cart and returns its line. Does so only once for each tap, even if the request is repeated. */
export function addOncePerTap(tapId: unknown, call: Call, add: () => number) {
  const userId = call.requireUser().id
  const id = readText(tapId, 50)
  const existing = store.cartTaps.find((tap) => id && tap.id === id && tap.userId === userId)
  if (existing) return { id: existing.lineId }
  const lineId = add()
  store.cartTaps = store.cartTaps.filter(({ at }) => at > call.now - HOUR)
  if (id) store.cartTaps.push({ userId, id, lineId, at: call.now })
  return { id: lineId }
}
