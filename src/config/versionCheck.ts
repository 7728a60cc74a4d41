import { packageAddress, updateKind } from '@/domain/version'
import { fileDigest, restart, updatePrompt, whenIdle } from '@/kit/app'
import { download } from '@/kit/http'
import { isIos } from '@/kit/system'
import { hideToast, toast } from '@/kit/ui'
import type { Release } from '@/contract/appplus'
import { apiRequest } from './api/client'
import { db } from './db'
import { appId, appVersion, appVersionCode, wegtApi } from './settings'

/**
 * Key of the version that was installed last. If the app still has the old version after the restart, it does not
 * install the same one again. If the storage is full, it does not restart.
 */
const TRIED_VERSION = 'triedVersion'
const UPDATE_TOAST_DURATION = 60_000
const RESTART_DELAY = 1500

async function downloadRelease({ url, sha256 }: Release) {
  const address = packageAddress(url, wegtApi)
  const file = address && (await download(address))
  if (!file || file.status !== 200) return false
  return !sha256 || (await fileDigest(file.path)) === sha256.toLowerCase()
}

async function installPatch(release: Release) {
  toast('正在更新...', { duration: UPDATE_TOAST_DURATION })
  if (!(await downloadRelease(release))) return toast('更新包下载失败！')
  hideToast()
  if (!db.set(TRIED_VERSION, release.ser_version)) return
  await whenIdle()
  toast('更新成功，即将重启')
  setTimeout(restart, RESTART_DELAY)
}

/** Checks for a newer version. Installs a patch by itself; for a larger update, the user has to tap a button. */
export async function checkVersion() {
  const reply = await apiRequest('appplus.checkversion', {
    appid: appId,
    version: appVersion,
    platform: isIos() ? 'IOS' : 'android',
  })
  if (!reply) return
  const { ser_version, note, package: downloadUrl } = reply.data
  const kind = updateKind(appVersion, ser_version)
  if (!kind || db.get(TRIED_VERSION) === ser_version) return
  if (kind === 'patch') return installPatch(reply.data)
  const isWanted = await updatePrompt({
    versionCode: appVersionCode,
    versionName: ser_version,
    versionInfo: note,
    forceUpdate: true,
    downloadUrl,
  })
  if (isWanted && db.set(TRIED_VERSION, ser_version)) restart()
}
