import { reactive } from 'vue'
import type { MarkupStanding } from '@/contract/markupbuy'
import { readStanding, type AddOnStanding } from '@/domain/cart/addOns'
import { goBack, topPage } from '@/kit/stack'
import { toast } from '@/kit/ui'

const RUNNING = '进行中'
/** The shopper reads why before the page closes. */
const LEAVE_DELAY = 2000

/** What both pages of an add-on activity know of it. They leave when it does not run. */
export function addOnStanding() {
  let leaving: ReturnType<typeof setTimeout> | undefined
  const page = topPage()
  return reactive({
    activity: null as AddOnStanding | null,
    /** True while the activity runs. */
    take(reply: MarkupStanding) {
      const activity = readStanding(reply)
      const isRunning = activity?.state === RUNNING
      this.activity = isRunning ? activity : null
      if (isRunning || leaving) return isRunning
      toast(activity?.state || '未知错误')
      leaving = setTimeout(() => topPage() === page && goBack(), LEAVE_DELAY)
      return false
    },
    stop() {
      clearTimeout(leaving)
    },
  })
}
