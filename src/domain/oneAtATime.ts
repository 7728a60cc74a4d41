/**
 * Kept in a page's data: drops a tap while the last one is still at work. `isBusy` dims the button.
 * What a dropped call gives is undefined.
 */
export function oneAtATime() {
  return {
    isBusy: false,
    async run<Result>(step: () => Promise<Result>): Promise<Result | undefined> {
      if (this.isBusy) return
      this.isBusy = true
      try {
        return await step()
      } finally {
        this.isBusy = false
      }
    },
  }
}
