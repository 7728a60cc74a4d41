/** Maximum number of waiting tasks of one client: no page has as many pictures that are not drawn yet. */
const MAX_WAITING = 300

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
    const [who, tasks] = first
    const ready = tasks.shift()
    waiting.delete(who)
    if (tasks.length) waiting.set(who, tasks)
    return ready
  }

  function wait(client: string) {
    const tasks = waiting.get(client) ?? []
    if (tasks.length >= MAX_WAITING) throw Object.assign(new Error('Too much at once'), { statusCode: 429 })
    waiting.set(client, tasks)
    return new Promise<void>((ready) => tasks.push(ready))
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
