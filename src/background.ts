import { watchPermission } from '@/config/permissionListener'
import { checkVersion } from '@/config/versionCheck'
import { startPush } from './pushInit'

/** Services that work beside the pages for the whole run. */
export function startBackground() {
  watchPermission()
  startPush()
  void checkVersion()
}
