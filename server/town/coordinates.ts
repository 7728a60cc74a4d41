/** A position in the sample town, in metres east and north of the garden's gate. */
export type Spot = readonly [east: number, north: number]

const GATE = { lat: 31.1886, lng: 121.4365 }
const METRES_PER_DEGREE = { lat: 111_320, lng: 95_240 }

export const toCoordinates = ([east, north]: Spot) => ({
  lat: GATE.lat + north / METRES_PER_DEGREE.lat,
  lng: GATE.lng + east / METRES_PER_DEGREE.lng,
})

/** "latitude,longitude" */
export function locationOf(spot: Spot) {
  const { lat, lng } = toCoordinates(spot)
  return `${lat.toFixed(6)},${lng.toFixed(6)}`
}

export const toSpot = ({ lat, lng }: { lat: number; lng: number }): Spot => [
  (lng - GATE.lng) * METRES_PER_DEGREE.lng,
  (lat - GATE.lat) * METRES_PER_DEGREE.lat,
]

export const distance = ([x, y]: Spot, [u, v]: Spot) => Math.hypot(u - x, v - y)
