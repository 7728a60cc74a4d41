import { http, parseJson } from '@/kit/http'
import type { Position, PositionFailure } from '@/kit/location'
import { loadForTap, modal } from '@/kit/ui'
import { rememberPage } from './common/navigation'
import { wegtApi } from './settings'

const ROUTE_TIMEOUT = 10_000

export interface Route {
  /** In metres. */
  distance: number
  /** In minutes. */
  duration: number
}

type Located = [ok: true, position: Position] | [ok: false, failure: Position | PositionFailure]

export async function getLocation(callback: (...result: Located) => void) {
  const here = rememberPage()
  const code = await loadForTap(() => import('@/kit/location'))
  if (!code) return callback(false, { errMsg: 'offline' })
  const found: Position | PositionFailure = await code
    .currentPosition()
    .catch((error) => ({ errMsg: String(error) }))
  // Some phones report latitude 0 and longitude 0 when they have no position.
  if ('latitude' in found && (found.latitude || found.longitude)) return callback(true, found)
  if (here.isOnTop()) void offerSettings()
  callback(false, found)
}

async function offerSettings() {
  const isWanted = await modal({ title: '提示', content: '请确认是否打开定位权限', confirmText: '去设置' })
  if (!isWanted) return
  const code = await loadForTap(() => import('@/kit/permissions'))
  await code?.gotoAppPermissionSetting()
}

/**
 * Calls back with the shortest route between two points ("latitude,longitude"), or with false if none was found before
 * `ROUTE_TIMEOUT`.
 */
export async function ws_direction(
  from: string,
  to: string,
  mode: 'driving' | 'ebicycling' = 'driving',
  callback: (route: Route | false) => void,
) {
  const query = new URLSearchParams({ from, to, mode })
  const reply = await http(`${wegtApi}/map/direction?${query}`, { timeout: ROUTE_TIMEOUT })
  const data = parseJson(reply?.text ?? '') as { result?: { routes?: Route[] } } | null | undefined
  const routes = data?.result?.routes ?? []
  callback(
    routes.length > 0 && routes.reduce((best, route) => (route.distance < best.distance ? route : best)),
  )
}
