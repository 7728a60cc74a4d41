import { reloadWhenOutdated } from '@/config/outdatedPages'
import { watchPermission } from '@/config/permissionListener'
import { checkVersion } from '@/config/versionCheck'
import { fadeBars } from '@/kit/fade'
import { startKeyboard } from '@/kit/keyboard'
import { imageSize } from '@/kit/media'
import { startLimits } from '@/kit/typing'
import { startPush } from './pushInit'

/** Services that work beside the pages for the whole run. */
export function startBackground() {
  reloadWhenOutdated()
  watchPermission()
  startPush()
  startKeyboard()
  startLimits()
  fadeBars()
  void checkVersion()
  // Drawn when the network is gone, so it has to be here before.
  void imageSize('/static/empty/offline.svg')
}
