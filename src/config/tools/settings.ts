import type { UserSetting } from '@/contract/user'
import { apiRequest } from '../api/client'
import { shared } from '../shared'

/** Calls back with the server's settings, or with false if they cannot be loaded. */
export async function user_getsetting(callback: (reply: { data: UserSetting } | false) => void) {
  if (shared.$user_setting) return callback({ data: shared.$user_setting })
  const reply = await apiRequest('user.getsetting', {})
  callback(reply)
}
