import { replacePage } from '@/config/common/navigation'
import { db } from '@/config/db'
import { topPage } from '@/kit/stack'
import { toast } from '@/kit/ui'

const READING_TIME = 2000

/** The card that the page before has left. A link that was made for another card leads to the home page. */
export function requireOpenedCard(sign?: string) {
  const card = db.get('$b2b_sub_card') || null
  if (sign && card?.sign === sign) return card
  const page = topPage()
  toast('无相关数据')
  // Whoever has left meanwhile stays where he is.
  setTimeout(() => topPage() === page && replacePage('/pages/tab/tab'), READING_TIME)
  return card
}
