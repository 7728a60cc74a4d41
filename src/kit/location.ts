/** Degrees, in the coordinate system of Chinese maps (GCJ-02). */
export interface Position {
  latitude: number
  longitude: number
}

export interface PositionFailure {
  errMsg: string
}

export async function currentPosition(): Promise<Position | PositionFailure> {
  return { errMsg: 'unavailable' }
}
