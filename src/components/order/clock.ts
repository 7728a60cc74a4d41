import { onScopeDispose } from 'vue'
import { shopTime } from '@/domain/shopTime'

const MAX_TIMER_DELAY = 2 ** 31 - 1

/** Countdown on the page of an order or an after-sales claim, in whose data it is created. */
export function orderClock() {
  let timer: ReturnType<typeof setTimeout>
  let isStopped = false
  onScopeDispose(() => {
    isStopped = true
    clearTimeout(timer)
  })
  return {
    /** Time of the last call of `start`, and end of the countdown (0 for none), by the server's clock. */
    now: 0,
    until: 0,
    /** Starts a countdown if `seconds` > 0. `load` is called at its end, at the latest after MAX_TIMER_DELAY. */
    start(seconds: number, load: () => unknown) {
      clearTimeout(timer)
      this.now = shopTime()
      this.until = seconds > 0 ? this.now + seconds * 1000 : 0
      if (this.until && !isStopped) timer = setTimeout(load, Math.min(seconds * 1000, MAX_TIMER_DELAY))
    },
  }
}
