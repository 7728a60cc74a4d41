import { api } from '@/config/api'
import { MarkType } from '@/contract/codes'
import type { ContentRecord } from '@/contract/video'
import { collectedContent } from '@/domain/content/record'

/** A page of the user's favourites. If all of them are deleted, the next page: an empty one would end the list. */
export async function fetchFavourites(page: number, limit: number): Promise<ContentRecord[] | false> {
  const reply = await api.user_collectionlist({ type: MarkType.content, page, limit })
  if (!reply) return false
  const contents = reply.data.list.flatMap(collectedContent)
  return reply.data.list.length && !contents.length ? fetchFavourites(page + 1, limit) : contents
}
