import { lap, type Step } from '@/domain/lottery/lap'
import { uptime } from '@/kit/system'

/** The light that runs over the board. It goes by the clock: whoever looks away finds it where it would be. */
export function runningLight() {
  return {
    /** The cell that is lit; -1: none. */
    cell: -1,
    isRunning: false,
    steps: [] as Step[],
    startedAt: 0,
    timer: undefined as ReturnType<typeof setTimeout> | undefined,
    arrived: () => {},

    /** Runs to a cell. The promise is kept when it stands there. */
    run(to: number) {
      this.steps = lap(this.cell, to)
      this.startedAt = uptime()
      this.isRunning = true
      return new Promise<void>((done) => {
        this.arrived = done
        this.go()
      })
    },
    go() {
      clearTimeout(this.timer)
      if (!this.isRunning) return
      const passed = uptime() - this.startedAt
      const next = this.steps.findIndex(({ at }) => at > passed)
      const now = this.steps.at(next < 0 ? -1 : next - 1)!
      if (next) this.cell = now.cell
      if (next >= 0) this.timer = setTimeout(() => this.go(), this.steps[next]!.at - passed)
      else {
        this.isRunning = false
        this.arrived()
      }
    },
    /** Nobody sees it. `go` takes it up again. */
    rest() {
      clearTimeout(this.timer)
    },
  }
}
