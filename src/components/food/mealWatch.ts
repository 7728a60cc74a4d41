import { api } from '@/config/api'
import { isAwaited, type MealCode } from '@/domain/food/tracking'

const INTERVAL = 3000

/** Asks how a meal gets on until it is handed over. Whoever keeps it stops it when he closes. */
export function mealWatch() {
  let timer: ReturnType<typeof setTimeout> | undefined
  /** A late answer tells nothing to whoever asks for another meal by now, or for none. */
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
