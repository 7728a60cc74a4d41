import type { UserSetting } from '@/contract/user'
import { db } from './db'
import { shared } from './shared'

/** Saves the server's settings, also for the pages of the H5 site. */
export function saveSetting(setting: UserSetting) {
  shared.$user_setting = setting
  shared.$commission_open = Number(setting.commission_open) === 1
  db.set('config_data', setting)
}

/** Returns the settings that were loaded last; empty before the first reply. */
export function lastSetting(): Partial<UserSetting> {
  return shared.$user_setting ?? {}
}
