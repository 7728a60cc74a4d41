/** No page has so many pictures that are still to be drawn. */
const MOST_WAITING = 300

/**
 * Lets so many pieces of work run at a time. Those who wait take turns, each with his own in the order in which they came:
 * who asks for thousands at once keeps nobody else waiting.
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
      // The turn is handed on, so that nobody who comes meanwhile takes it.
      const ready = next()
      if (ready) ready()
      else running--
    }
  }
}
