/*
 * Loads the anchor's record, keeps three of its fields for other pages and returns the mapped
 * data.
 */
import { api } from '@/config/api'
import { db } from '@/config/db'
import { anchorOf } from '@/domain/live/anchor'

/** Saves neither the name nor the bank account. */
export async function fetchAnchor() {
  const reply = await api.userlive_center()
  if (!reply) return false
  const data = anchorOf(reply.data)
  const { user_id, authentication_at, end_lock_at } = data
  // A reply without data leaves the stored record unchanged.
  if (reply.data) db.set('userliveData', { user_id, authentication_at, end_lock_at })
  return { data }
}
