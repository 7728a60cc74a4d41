/**
 * Kept in a page's data: drops a tap while the last one is still at work. `isBusy` dims the button.
 * What a dropped call gives is undefined.
 *
 * Taps may name `what` they mean, such as the row of a list. Then only the same one is dropped, and another waits its turn.
 */
export function oneAtATime() {
  const meant = new Set<unknown>()
  let last: Promise<unknown>
  return {
    isBusy: false,
    async run<Result>(step: () => Promise<Result>, what?: unknown): Promise<Result | undefined> {
      if (meant.has(what)) return
      const isAlone = !meant.size
      meant.add(what)
      this.isBusy = true
      try {
        // A phone opens some things only with the tap itself.
        const turn = isAlone ? step() : last.then(step, step)
        last = turn
        return await turn
      } finally {
        meant.delete(what)
        this.isBusy = meant.size > 0
      }
    },
  }
}
