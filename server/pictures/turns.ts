/** Lets so many pieces of work run at a time, the others in the order in which they came. */
export function turns(most: number) {
  const waiting: (() => void)[] = []
  let running = 0

  return async function inTurn<Result>(work: () => Promise<Result>): Promise<Result> {
    if (running === most) await new Promise<void>((ready) => waiting.push(ready))
    else running++
    try {
      return await work()
    } finally {
      // The turn is handed on, so that nobody who comes meanwhile takes it.
      const next = waiting.shift()
      if (next) next()
      else running--
    }
  }
}
