import { reloadWhenOutdated } from '@/config/outdatedPages'
import { watchPermission } from '@/config/permissionListener'
import { checkVersion } from '@/config/versionCheck'
import { fadeBars } from '@/kit/fade'
import { startKeyboard } from '@/kit/keyboard'
import { imageSize } from '@/kit/media'
import { pages } from '@/kit/stack'
import { startLimits } from '@/kit/typing'
import { startPush } from './pushInit'

async function clearOldFiles() {
  // Restored after a reload, these pages may still need their film or pictures.
  const isPublishing = pages().some(({ route }) => /^pages-live\/(record-video|found)\//.test(route))
  if (!isPublishing) await (await import('@/kit/files')).deleteOldFiles()
}

export function startServices() {
  reloadWhenOutdated()
  watchPermission()
  startPush()
  startKeyboard()
  startLimits()
  fadeBars()
  void checkVersion()
  // The next start tries again.
  clearOldFiles().catch(() => {})
  // Loaded now because it is shown when there is no network.
  void imageSize('/static/empty/offline.svg')
}
