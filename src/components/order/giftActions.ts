import { shareLink } from '@/components/share/requests'
import { api } from '@/config/api'
import { jumpHttp } from '@/config/common/picture'
import { navigateTo, rememberPage } from '@/config/common/navigation'
import { db } from '@/config/db'
import type { Parcel } from '@/contract/order'
import { whyGone } from '@/domain/order/gift'
import { eventsOf } from '@/domain/order/parcel'
import { route } from '@/kit/route'
import { toast } from '@/kit/ui'

/** What pages of gifts and prizes do alike. */

const WORDS = '送你一份好礼～请查收'

/** What the share sheet sends to whoever is to have a gift: the link by which it is taken. */
export const giftCard = (order_id: string, image: string) => ({
  hidePyq: true,
  href: shareLink(route('/pages-boost/present/receive', { id: order_id })),
  title: WORDS,
  desc: WORDS,
  imgUrl: jumpHttp(image, 100),
})

/** Whether a gift still waits for somebody. Whoever has its link may have taken it while the giver looked at his list. */
export async function checkGiftAvailable(order_id: string) {
  const reply = await api.gift_detail({ order_id })
  if (!reply) return false
  const gone = whyGone(reply.data.status)
  if (gone) toast(gone)
  return !gone
}

/** Opens the way of one parcel, of which nothing but its number is known. */
export async function trackNumber({ logi_code, logi_no }: Pick<Parcel, 'logi_code' | 'logi_no'>) {
  const here = rememberPage()
  const reply = await api.order_logisticbyapi({ code: logi_code, no: logi_no })
  if (!reply || !here.isOnTop()) return
  db.set('delivery', { info: eventsOf(reply.data) })
  navigateTo(route('/pages/order/logistics_details', { type: 'exchange' }))
}
