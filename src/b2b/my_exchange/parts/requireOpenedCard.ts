import { replacePage } from '@/config/common/navigation'
import { db } from '@/config/db'
import { topPage } from '@/kit/stack'
import { toast } from '@/kit/ui'

const READING_TIME = 2000

/** Returns the saved subscription card. Opens the home page if that is not the card of the link. */
export function requireOpenedCard(sign?: string) {
  const card = db.get('$b2b_sub_card') || null
  if (sign && card?.sign === sign) return card
  const page = topPage()
  toast('无相关数据')
  // The user may have left the page meanwhile.
  setTimeout(() => topPage() === page && replacePage('/pages/tab/tab'), READING_TIME)
  return card
}
