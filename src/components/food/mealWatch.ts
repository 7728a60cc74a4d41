import { api } from '@/config/api'
import type { FoodRecord } from '@/contract/order'
import { isAwaited, type MealCode } from '@/domain/food/tracking'

const INTERVAL = 3000

/** Asks how a meal gets on until it is handed over. Whoever keeps it stops it when he closes. */
export function mealWatch() {
  let timer: ReturnType<typeof setTimeout> | undefined
  /** A late answer tells nothing to whoever asks for another meal by now, or for none. */
  let round = 0
  return {
    start(food: MealCode, tell: (food: FoodRecord) => void) {
      this.stop()
      const asked = round
      const ask = async (known: MealCode) => {
        if (!isAwaited(known)) return
        timer = setTimeout(async () => {
          const reply = await api.order_queryfood({ food_id: known.id })
          if (asked !== round) return
          void ask(reply ? reply.data : known)
          if (reply && reply.data.status !== known.status) tell(reply.data)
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
