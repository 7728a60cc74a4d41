/** Names one tap for the backend, which then tells a request that was repeated on its way from a second tap. */
export const tapId = () => `${Date.now()}_${Math.random().toString(36).slice(2)}`

/** What was wanted may have been done although no answer came: the next try is the same tap once more. */
export function repeatableTap() {
  let last = { wanted: '', id: '' }
  return async function tap<Reply>(wanted: unknown, send: (tap_id: string) => Promise<Reply>) {
    const key = JSON.stringify(wanted)
    if (last.wanted !== key) last = { wanted: key, id: tapId() }
    const reply = await send(last.id)
    if (reply) last = { wanted: '', id: '' }
    return reply
  }
}
