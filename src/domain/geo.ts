const EARTH_RADIUS_KM = 6378.137

interface GeoPoint {
  lng: number | string
  lat: number | string
}

const radians = (degrees: number | string) => (Number(degrees) * Math.PI) / 180

/** Distance in kilometres as the crow flies. */
export function getDistance(
  lng1: number | string,
  lat1: number | string,
  lng2: number | string,
  lat2: number | string,
) {
  const [a, b] = [radians(lat1), radians(lat2)]
  const cosine =
    Math.sin(a) * Math.sin(b) + Math.cos(a) * Math.cos(b) * Math.cos(radians(lng1) - radians(lng2))
  // Rounding can make the cosine for two equal points larger than 1, where `Math.acos` returns NaN.
  const angle = Math.acos(Math.min(1, Math.max(-1, cosine)))
  return Math.round(angle * EARTH_RADIUS_KM * 10000) / 10000
}

/** Whether a point is inside a polygon: a line from it to the west then crosses the border an odd number of times. */
export function isIn(point: GeoPoint, polygon: GeoPoint[]) {
  if (polygon.length < 3) return false
  const [x, y] = [Number(point.lng), Number(point.lat)]
  const crossed = polygon.filter((from, index) => {
    const to = polygon[(index + 1) % polygon.length]!
    const [x1, y1, x2, y2] = [from.lng, from.lat, to.lng, to.lat].map(Number) as [
      number,
      number,
      number,
      number,
    ]
    if (y < Math.min(y1, y2) || y >= Math.max(y1, y2)) return false
    return x1 - ((x1 - x2) * (y1 - y)) / (y1 - y2) < x
  })
  return crossed.length % 2 === 1
}
