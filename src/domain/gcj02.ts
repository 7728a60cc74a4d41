/**
 * Chinese maps use GCJ-02, a coordinate system that is shifted against that of satellites (WGS-84). The shift is a
 * published formula, applied within a rectangle around China.
 */
const AXIS = 6378245
const ECCENTRICITY = 0.00669342162296594323

export interface Degrees {
  latitude: number
  longitude: number
}

function wave(value: number, parts: [amplitude: number, period: number][]) {
  return parts.reduce((sum, [size, period]) => sum + (size * 2 * Math.sin((value * Math.PI) / period)) / 3, 0)
}

/** Converts WGS-84 coordinates from the phone to those of Chinese maps. */
export function toGcj02({ latitude, longitude }: Degrees): Degrees {
  if (longitude < 72.004 || longitude > 137.8347 || latitude < 0.8293 || latitude > 55.8271)
    return { latitude, longitude }
  const x = longitude - 105
  const y = latitude - 35
  const ripple = wave(x, [
    [20, 1 / 6],
    [20, 1 / 2],
  ])
  const north =
    -100 +
    2 * x +
    3 * y +
    0.2 * y * y +
    0.1 * x * y +
    0.2 * Math.sqrt(Math.abs(x)) +
    ripple +
    wave(y, [
      [20, 1],
      [40, 3],
      [160, 12],
      [320, 30],
    ])
  const east =
    300 +
    x +
    2 * y +
    0.1 * x * x +
    0.1 * x * y +
    0.1 * Math.sqrt(Math.abs(x)) +
    ripple +
    wave(x, [
      [20, 1],
      [40, 3],
      [150, 12],
      [300, 30],
    ])
  const angle = (latitude * Math.PI) / 180
  const bend = 1 - ECCENTRICITY * Math.sin(angle) ** 2
  const perDegree = Math.PI / 180
  return {
    latitude: latitude + north / (((AXIS * (1 - ECCENTRICITY)) / bend ** 1.5) * perDegree),
    longitude: longitude + east / ((AXIS / Math.sqrt(bend)) * Math.cos(angle) * perDegree),
  }
}
