import type { Permission } from '@/kit/permissions'
import { decodeText } from '@/kit/route'
import { scan, type CodeKind } from '@/kit/scan'
import { isIos } from '@/kit/system'
import { loadForTap } from '@/kit/ui'
import { take_channel_and_scene } from './links'

const CAMERA: Permission = 'android.permission.CAMERA'

export interface ScanResult {
  result: string
}

/**
 * Scans a code with the camera or from a picture. `type` 1 reads only QR codes, 2 only bar codes, any other number
 * both. Calls `callback` only if a code was read.
 */
export async function scanQRCode(type: number, callback: (scan: ScanResult) => void = () => {}) {
  const kinds: CodeKind[] = type === 1 ? ['qrCode'] : type === 2 ? ['barCode'] : ['qrCode', 'barCode']
  const read = await scan(kinds)
  if (!read) return
  const result = decodeText(read.result)
  take_channel_and_scene(result)
  callback({ ...read, result })
}

/**
 * On iOS, always calls `allowed`. Elsewhere, asks for the permission if needed: calls `allowed` with 1, or `refused`
 * with -1 (refused permanently) or 0 (not this time). May call neither, such as without a camera.
 */
export async function cameraAuthorized(
  allowed: (state: 1) => void = () => {},
  refused: (state: 0 | -1) => void = () => {},
) {
  if (isIos()) return allowed(1)
  const permissions = await loadForTap(() => import('@/kit/permissions'))
  const state = await permissions?.requestAndroidPermission(CAMERA).catch(() => null)
  if (state === 1) allowed(1)
  else if (typeof state === 'number') refused(state)
}
