/** Id of a tap. With it the server distinguishes a repeated request from a second tap. */
export const tapId = () => `${Date.now()}_${Math.random().toString(36).slice(2)}`

/**
 * Returns a function that sends the same tap id until a reply arrives. The server may have carried out the action
 * although its reply was lost.
 */
export function repeatableTap() {
  let last = { key: '', id: '' }
  return async function tap<Reply>(action: unknown, send: (tap_id: string) => Promise<Reply>) {
    const key = JSON.stringify(action)
    if (last.key !== key) last = { key, id: tapId() }
    const reply = await send(last.id)
    if (reply) last = { key: '', id: '' }
    return reply
  }
}
