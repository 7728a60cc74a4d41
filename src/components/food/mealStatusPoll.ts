import { api } from '@/config/api'
import { isAwaited, type MealCode } from '@/domain/food/tracking'

const POLL_INTERVAL = 3000

/** Polls the status of a meal until it is handed over. The caller has to call `stop`. */
export function mealStatusPoll() {
  let timer: ReturnType<typeof setTimeout> | undefined
  /** Incremented by `start` and `stop`, so that late replies are ignored. */
  let requestNumber = 0
  return {
    start(food: MealCode, onChange: (food: MealCode) => void) {
      this.stop()
      const asked = requestNumber
      const poll = async (known: MealCode) => {
        if (!isAwaited(known)) return
        timer = setTimeout(async () => {
          const reply = await api.order_queryfood({ food_id: known.id })
          if (asked !== requestNumber) return
          const now = reply ? { ...known, ...reply.data } : known
          void poll(now)
          if (now.status !== known.status) onChange(now)
        }, POLL_INTERVAL)
      }
      void poll(food)
    },
    stop() {
      clearTimeout(timer)
      requestNumber++
    },
  }
}
