import type { UserSetting } from '@/contract/user'
import { db } from './db'
import { shared } from './shared'

/** The server's settings: every answer to `user.getsetting` is kept, and stored for the pages of the H5 site. */
export function keepSetting(setting: UserSetting) {
  shared.$user_setting = setting
  db.set('config_data', setting)
}

/** The last that was heard of them. */
export function knownSetting(): Partial<UserSetting> {
  return shared.$user_setting ?? {}
}
