import { api } from '@/config/api'
import { isAwaited, type MealCode } from '@/domain/food/tracking'
import { poll } from '@/kit/whileShown'

const POLL_INTERVAL = 3000

/** Polls the status of `meal()` while it `isAwaited`, and reports each change. Call it in `created`. */
export function watchMeal(meal: () => MealCode | null | undefined, onChange: (meal: MealCode) => void) {
  async function request() {
    const known = meal()
    if (!known || !isAwaited(known)) return false
    const reply = await api.order_queryfood({ food_id: known.id })
    // Another meal may be shown by now.
    return reply && known === meal() && reply.data.status !== known.status && { ...known, ...reply.data }
  }
  poll(POLL_INTERVAL, request, onChange)
}
