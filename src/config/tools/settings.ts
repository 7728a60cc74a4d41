import type { UserSetting } from '@/contract/user'
import { apiRequest } from '../api/client'
import { shared } from '../shared'

/** Hands over the server's settings, asked for once a run; false when they could not be had. */
export async function user_getsetting(callback: (reply: { data: UserSetting } | false) => void) {
  if (shared.$user_setting) return callback({ data: shared.$user_setting })
  const reply = await apiRequest('user.getsetting', {})
  callback(reply)
}
