/** Maximum number of waiting tasks of one client: no page has as many pictures that are not drawn yet. */
const MAX_WAITING = 300

/**
 * Runs at most `maxRunning` tasks at a time. Clients take turns, so that one with thousands of requests does not delay
 * the others.
 */
export function limitConcurrency(maxRunning: number) {
  const waiting = new Map<string, (() => void)[]>()
  let running = 0

  function next() {
    const [first] = waiting
    if (!first) return undefined
    const [client, tasks] = first
    const ready = tasks.shift()
    waiting.delete(client)
    if (tasks.length) waiting.set(client, tasks)
    return ready
  }

  function wait(client: string) {
    const tasks = waiting.get(client) ?? []
    if (tasks.length >= MAX_WAITING) throw Object.assign(new Error('Too much at once'), { statusCode: 429 })
    waiting.set(client, tasks)
    return new Promise<void>((ready) => tasks.push(ready))
  }

  return async function inTurn<Result>(client: string, work: () => Promise<Result>): Promise<Result> {
    if (running === maxRunning) await wait(client)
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
