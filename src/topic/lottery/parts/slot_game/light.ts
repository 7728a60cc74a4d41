import { lightSteps, type Step } from '@/domain/lottery/lightSteps'
import { uptime } from '@/kit/system'

/**
 * The light that moves over the board. Its position depends on the clock, so that it is correct after the page was
 * hidden.
 */
export function runningLight() {
  return {
    /** Index of the lit cell; -1 for none. */
    cell: -1,
    isRunning: false,
    steps: [] as Step[],
    startedAt: 0,
    timer: undefined as ReturnType<typeof setTimeout> | undefined,
    resolveRun: () => {},

    /** Moves to a cell, and resolves when it has arrived. */
    run(to: number) {
      this.steps = lightSteps(this.cell, to)
      this.startedAt = uptime()
      this.isRunning = true
      return new Promise<void>((done) => {
        this.resolveRun = done
        this.resume()
      })
    },
    resume() {
      clearTimeout(this.timer)
      if (!this.isRunning) return
      const passed = uptime() - this.startedAt
      const next = this.steps.findIndex(({ at }) => at > passed)
      const now = this.steps.at(next < 0 ? -1 : next - 1)!
      if (next) this.cell = now.cell
      if (next >= 0) this.timer = setTimeout(() => this.resume(), this.steps[next]!.at - passed)
      else {
        this.isRunning = false
        this.resolveRun()
      }
    },
    /** Stops the timer, for example while the page is hidden. `resume` continues. */
    pause() {
      clearTimeout(this.timer)
    },
  }
}
