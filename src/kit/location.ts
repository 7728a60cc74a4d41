import { toGcj02 } from '@/domain/gcj02'
import { withPermission } from './permissions'

/** Degrees, in the coordinate system of Chinese maps (GCJ-02). */
export interface Position {
  latitude: number
  longitude: number
}

export interface PositionFailure {
  errMsg: string
}

const TIMEOUT = 5000

function locate() {
  return new Promise<GeolocationPosition>((done, failed) =>
    navigator.geolocation.getCurrentPosition(done, failed, { enableHighAccuracy: true, timeout: TIMEOUT }),
  )
}

export async function currentPosition(): Promise<Position | PositionFailure> {
  try {
    const { coords } = await withPermission('android.permission.ACCESS_FINE_LOCATION', locate)
    return toGcj02(coords)
  } catch (error) {
    return { errMsg: (error as Error).message }
  }
}
