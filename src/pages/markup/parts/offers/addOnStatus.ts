import { reactive } from 'vue'
import type { MarkupStanding } from '@/contract/markupbuy'
import { readAddOnProgress, type AddOnProgress } from '@/domain/cart/addOns'
import { goBack, topPage } from '@/kit/stack'
import { toast } from '@/kit/ui'

const RUNNING = '进行中'
/** Milliseconds before the page closes, so that the user can read the reason. */
const LEAVE_DELAY = 2000

/**
 * Status of an add-on activity, for both of its pages. If the activity is not running, goes back to the previous page,
 * unless another one covers this page.
 */
export function addOnStatus() {
  let leaveTimer: ReturnType<typeof setTimeout> | undefined
  const page = topPage()
  return reactive({
    activity: null as AddOnProgress | null,
    /** Returns whether the activity is running. */
    update(reply: MarkupStanding) {
      const activity = readAddOnProgress(reply)
      const isRunning = activity?.state === RUNNING
      this.activity = isRunning ? activity : null
      if (isRunning || leaveTimer) return isRunning
      if (topPage() !== page) return false
      toast(activity?.state || '未知错误')
      leaveTimer = setTimeout(() => {
        if (topPage() === page) goBack()
        else leaveTimer = undefined
      }, LEAVE_DELAY)
      return false
    },
  })
}
