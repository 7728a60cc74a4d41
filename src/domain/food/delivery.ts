import type { ShipAddress } from '@/contract/addresses'
import type { FoodStore } from '@/contract/v2foods'
import { getDistance, isIn } from '../geo'
import { parseRecord } from '../json'
import { sum, toCents, type Cents, type Yuan } from '../money'
import { timeToDate } from '../time'

interface Point {
  lat: number
  lng: number
}

/** Parses "latitude,longitude". */
export function parsePoint(location: string | undefined): Point | null {
  const parts = (location ?? '').split(',').map((part) => (part.trim() ? Number(part) : NaN))
  const [lat, lng] = parts
  return parts.length === 2 && Number.isFinite(lat) && Number.isFinite(lng) ? { lat: lat!, lng: lng! } : null
}

export const addressWithDoor = ({ address, door }: Pick<ShipAddress, 'address' | 'door'>) =>
  door ? `${address} ${door}` : address

/** Distance in metres as the crow flies; `Infinity` if a place is unknown. */
export function straightDistance(from: string | undefined, to: string | undefined) {
  const [one, other] = [parsePoint(from), parsePoint(to)]
  return one && other ? getDistance(one.lng, one.lat, other.lng, other.lat) * 1000 : Infinity
}

/** False for a restaurant without a delivery area. */
export function deliversTo({ rider_area }: Pick<FoodStore, 'rider_area'>, location: string | undefined) {
  const point = parsePoint(location)
  const { paths } = parseRecord(rider_area)
  return Boolean(point) && Array.isArray(paths) && paths.some((path: Point[]) => isIn(point!, path))
}

export const riderMode = ({ rider_method }: Partial<Pick<FoodStore, 'rider_method'>>) =>
  Number(rider_method) === 1 ? 'ebicycling' : 'driving'

export function deliveryFee(
  store: Pick<FoodStore, 'rider_fee_open' | 'rider_fee_rule' | 'rider_free_amount'>,
  metres: number,
  goods: Cents,
): Cents {
  const freeFrom = toCents(store.rider_free_amount)
  if (store.rider_fee_open === 0 || !metres || (freeFrom && goods >= freeFrom)) return 0
  const rule = parseRecord(store.rider_fee_rule)
  const beyond = Math.max(0, metres - 1000 * Number(rule.base_distance ?? 0))
  return toCents(rule.base_fee as Yuan) + Math.ceil(beyond / 100) * toCents(rule.additional as Yuan)
}

/** Distance in metres and duration in minutes of a delivery, looked up or estimated. `at`: when, in Unix seconds. */
export interface Ride {
  distance: number
  duration: number
  at: number
}

export const DEFAULT_RIDE_MINUTES = 30
/** Seconds after which the route has to be looked up again. */
const MAX_RIDE_AGE = 300

export const isStale = ({ at }: Pick<Ride, 'at'>, now: number) => now - at > MAX_RIDE_AGE

/** Time in Unix seconds by which a meal should arrive. */
export function arrivalOf(
  store: Pick<FoodStore, 'waimai_out_time' | 'waimai_rider_float_time'>,
  { at, duration }: Ride,
) {
  const minutes = [duration, store.waimai_out_time, store.waimai_rider_float_time]
  return at + 60 * sum(minutes.map((part) => Math.trunc(Number(part)) || 0))
}

/** "12:35~12:45" */
export function arrivalWindow(until: number, width = 0) {
  const clock = (time: number) => timeToDate(time).slice(11, 16)
  return `${clock(until - 60 * Math.max(0, width))}~${clock(until)}`
}
