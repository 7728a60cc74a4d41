import { api } from '@/config/api'
import { events } from '@/config/events'
import { globalData } from '@/config/shared'
import type { RequestOf } from '@/contract'

/**
 * Follows a user, a shop or a topic, or stops that, and tells the open pages. Resolves to false if the request failed.
 */
export async function follow(mark: RequestOf<'user.collection'> & { wanted: boolean }) {
  const { type, target_id, wanted } = mark
  // Also if the request fails, because only its reply may be lost.
  globalData.refresh.refresh_fans = true
  const reply = await api.user_goodscollection_add(mark)
  if (reply) events.emit('followed', { type: Number(type), id: Number(target_id), wanted })
  return reply
}
