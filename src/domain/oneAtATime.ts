/**
 * Runs an action and ignores further calls until it has finished. For an ignored call `run` resolves to undefined. A
 * button can be dimmed while `isBusy`.
 * With a `target`, such as the row of a list, only calls for the same target are ignored. Others wait for their turn.
 */
export function oneAtATime() {
  const running = new Set<unknown>()
  let last: Promise<unknown>
  return {
    isBusy: false,
    async run<Result>(step: () => Promise<Result>, target?: unknown): Promise<Result | undefined> {
      if (running.has(target)) return
      const isAlone = !running.size
      running.add(target)
      this.isBusy = true
      try {
        // Call the first action directly: browsers open some things only during the tap itself.
        const turn = isAlone ? step() : last.then(step, step)
        last = turn
        return await turn
      } finally {
        running.delete(target)
        this.isBusy = running.size > 0
      }
    },
  }
}
