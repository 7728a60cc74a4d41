import { common } from '@/config/common'
import { api } from '@/config/api'
import { db } from '@/config/db'
import { channelKey } from '@/config/settings'
import { channelArray } from '@/domain/channel'
import { systemInfo } from '@/kit/system'

/**
 * Reports from which channel the app was installed. Does nothing after a successful report, or after that of a new
 * account.
 */
export async function getImeiIdfa() {
  const saved = db.get('osInfo')
  if (saved && saved.conversion > 0) return
  const osInfo = { ...saved, vendor: channelArray[channelKey], conversion: 1, uuid: systemInfo().deviceId }
  const here = common.rememberPage()
  const reply = await api.user_app_ad_log(osInfo)
  if (!reply) return
  db.set('osInfo', osInfo)
  if (reply.data?.jump_url && here.isOnTop()) common.navigateTo(reply.data.jump_url)
}
