import type { Position, PositionFailure } from '@/kit/location'

/** The quickest way between two places. */
export interface Route {
  /** Metres. */
  distance: number
  /** Minutes. */
  duration: number
}

export function getLocation(
  _callback: (...result: [ok: true, position: Position] | [ok: false, failure: PositionFailure]) => void,
) {}

/** Hands a place to a map app of the user's choice. */
export async function toMapAPP(_latitude: number | string, _longitude: number | string, _name: string) {}

/** The shortest route between two points ("latitude,longitude"), or false. */
export function ws_direction(
  _from: string,
  _to: string,
  _mode: 'driving' | 'ebicycling' = 'driving',
  _callback: (route: Route | false) => void,
) {}
