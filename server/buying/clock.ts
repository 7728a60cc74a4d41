import { advanceCases } from './cases'
import { advanceOrders } from './orders'

/** Lets everything happen that was due by now. Whoever asks the backend finds it up to date. */
export function advance(now: number) {
  advanceCases(now)
  advanceOrders(now)
}
