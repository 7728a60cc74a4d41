import type { UserSetting } from '@/contract/user'
import { apiRequest } from '../api/client'
import { shared } from '../shared'

/** Calls back with the server's settings, which are loaded once per run; false if that fails. */
export async function user_getsetting(callback: (reply: { data: UserSetting } | false) => void) {
  if (shared.$user_setting) return callback({ data: shared.$user_setting })
  const reply = await apiRequest('user.getsetting', {})
  callback(reply)
}
