import { api } from '@/config/api'
import { isAwaited, type MealCode } from '@/domain/food/tracking'

const INTERVAL = 3000

/** Polls the status of a meal until it is handed over. The caller has to call `stop`. */
export function mealWatch() {
  let timer: ReturnType<typeof setTimeout> | undefined
  /** Incremented by `start` and `stop`, so that late replies are ignored. */
  let round = 0
  return {
    start(food: MealCode, tell: (food: MealCode) => void) {
      this.stop()
      const asked = round
      const ask = async (known: MealCode) => {
        if (!isAwaited(known)) return
        timer = setTimeout(async () => {
          const reply = await api.order_queryfood({ food_id: known.id })
          if (asked !== round) return
          const now = reply ? { ...known, ...reply.data } : known
          void ask(now)
          if (now.status !== known.status) tell(now)
        }, INTERVAL)
      }
      void ask(food)
    },
    stop() {
      clearTimeout(timer)
      round++
    },
  }
}
