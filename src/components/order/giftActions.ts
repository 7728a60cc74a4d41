import { shareLink } from '@/components/share/requests'
import { api } from '@/config/api'
import { jumpHttp } from '@/config/common/picture'
import { navigateTo } from '@/config/common/navigation'
import { db } from '@/config/db'
import type { Parcel } from '@/contract/order'
import { unavailableReason } from '@/domain/order/gift'
import { eventsOf } from '@/domain/order/parcel'
import { route } from '@/kit/route'
import { loadForTap, toast } from '@/kit/ui'

const GIFT_TEXT = '送你一份好礼～请查收'

export const giftSharePayload = (order_id: string, image: string) => ({
  hidePyq: true,
  href: shareLink(route('/pages-boost/present/receive', { id: order_id })),
  title: GIFT_TEXT,
  desc: GIFT_TEXT,
  imgUrl: jumpHttp(image, 100),
})

/**
 * Resolves to false if a gift can no longer be claimed, or after an error. The recipient may have claimed it after the
 * list had loaded.
 */
export async function checkGiftAvailable(order_id: string) {
  const reply = await loadForTap(() => api.gift_detail({ order_id }))
  if (!reply) return false
  const problem = unavailableReason(reply.data.status)
  if (problem) toast(problem)
  return !problem
}

export async function trackParcelByNumber({ logi_code, logi_no }: Pick<Parcel, 'logi_code' | 'logi_no'>) {
  const reply = await loadForTap(() => api.order_logisticbyapi({ code: logi_code, no: logi_no }))
  if (!reply) return
  db.set('delivery', { info: eventsOf(reply.data) })
  navigateTo(route('/pages/order/logistics_details', { type: 'exchange' }))
}
