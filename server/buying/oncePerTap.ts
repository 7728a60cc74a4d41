import { store } from '../store'
import type { Call } from '../call'
import { HOUR } from '../time'
import { readText } from './input'

/**
 * Recognises a request that is repeated soon by its `tapId`, and returns the first result again, unless the
 * action was undone since: `isUndone` gets that result.
 */
export function oncePerTap<Reply>(
  tapId: unknown,
  call: Call,
  act: () => Reply,
  isUndone: (reply: Reply) => boolean = () => false,
): Reply {
  const userId = call.requireUser().id
  const id = readText(tapId, 50)
  const existing = store.taps.find((tap) => id && tap.id === id && tap.userId === userId)
  if (existing && !isUndone(existing.reply as Reply)) return existing.reply as Reply
  const reply = act()
  store.taps = store.taps.filter((tap) => tap !== existing && tap.at > call.now - HOUR)
  if (id) store.taps.push({ userId, id, reply, at: call.now })
  return reply
}
