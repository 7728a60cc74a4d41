import { store } from '../store'
import type { Call } from '../call'
import { text } from './input'

const HOUR = 3600

/** Puts something into a cart and gives its line, once for each tap, however often its request arrives. */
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
