import type { UserSetting } from '@/contract/user'
import { db } from './db'
import { shared } from './shared'

export function saveSetting(setting: UserSetting) {
  shared.$user_setting = setting
  shared.$commission_open = Number(setting.commission_open) === 1
  db.set('config_data', setting)
}

/** Returns the settings from the last call of `saveSetting`; empty before the first. */
export function lastSetting(): Partial<UserSetting> {
  return shared.$user_setting ?? {}
}
