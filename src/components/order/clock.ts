import { shopTime } from '@/domain/shopTime'

/** The longest a timer can run. */
const LONGEST = 2 ** 31 - 1

/**
 * The time an order has left, until it closes or counts as received. Kept in the data of the order's page, which calls
 * `stop` when it closes.
 */
export function orderClock() {
  let timer: ReturnType<typeof setTimeout>
  return {
    /** When the order was last heard of, and when its time is up; 0 for never. By the shop's clock. */
    now: 0,
    until: 0,
    /** Takes what the server says, and loads the order again when the time is up. */
    set(seconds: number, load: () => unknown) {
      clearTimeout(timer)
      this.now = shopTime()
      this.until = seconds > 0 ? this.now + seconds * 1000 : 0
      if (this.until) timer = setTimeout(load, Math.min(seconds * 1000, LONGEST))
    },
    stop: () => clearTimeout(timer),
  }
}
