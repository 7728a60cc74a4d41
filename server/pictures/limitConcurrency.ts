/** Maximum number of waiting tasks of one client: no page has as many pictures that are not drawn yet. */
const MOST_WAITING = 300

/**
 * Runs at most `most` tasks at a time. Clients take turns, so that one with thousands of requests does not delay the
 * others.
 */
export function limitConcurrency(most: number) {
  const waiting = new Map<string, (() => void)[]>()
  let running = 0

  function next() {
    const [first] = waiting
    if (!first) return undefined
    const [who, own] = first
    const ready = own.shift()
    waiting.delete(who)
    if (own.length) waiting.set(who, own)
    return ready
  }

  function wait(who: string) {
    const own = waiting.get(who) ?? []
    if (own.length >= MOST_WAITING) throw Object.assign(new Error('Too much at once'), { statusCode: 429 })
    waiting.set(who, own)
    return new Promise<void>((ready) => own.push(ready))
  }

  return async function inTurn<Result>(who: string, work: () => Promise<Result>): Promise<Result> {
    if (running === most) await wait(who)
    else running++
    try {
      return await work()
    } finally {
      // Starts the next waiting task directly, so that a new one cannot take its place.
      const ready = next()
      if (ready) ready()
      else running--
    }
  }
}
