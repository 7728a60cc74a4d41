import type { ParcelEvent } from '../../src/contract/order'
import { timeToDate } from '../../src/domain/time'
import { store, type Prize } from '../store'
import { HOUR } from '../time'
import type { OrderLine, OrderPart } from './records'
import { areaName } from './regions'

export const couriers = [
  { logi_code: 'shunfeng', logi_name: '顺丰速运' },
  { logi_code: 'jd', logi_name: '京东快递' },
  { logi_code: 'zhongtong', logi_name: '中通快递' },
  { logi_code: 'yuantong', logi_name: '圆通速递' },
  { logi_code: 'yunda', logi_name: '韵达快递' },
  { logi_code: 'ems', logi_name: 'EMS' },
]

export const courierName = (code: string) => couriers.find((one) => one.logi_code === code)?.logi_name ?? ''

/** Events of a parcel, by hours after it was handed to the courier. */
const DELIVERY_EVENTS: [hours: number, text: (from: string, to: string) => string][] = [
  [0, (from) => `【${from}】快件已揽收`],
  [3, (from) => `【${from}】快件离开营业点，已发往转运中心`],
  [14, (from) => `【${from}】快件到达转运中心`],
  [22, (_from, to) => `快件已发往【${to}】`],
  [40, (_from, to) => `【${to}】快件到达营业点，正在安排派送`],
  [43, (_from, to) => `【${to}】派件中，请保持电话畅通`],
  [47, () => '快件已签收，感谢使用，期待再次为您服务'],
]

/** How long a parcel is on its way, in seconds. */
export const TRANSIT_TIME = DELIVERY_EVENTS.at(-1)![0] * HOUR

const LINES_PER_PARCEL = 4
const PARCEL_INTERVAL = 20 * HOUR

export const PACKING_TIME = 5 * 60

/** Courier and tracking number for the shipment with this id. */
export function waybill(id: string) {
  const { logi_code: company } = couriers[Number(id.slice(-2)) % couriers.length]!
  return { company, number: `${company.slice(0, 2).toUpperCase()}${id.slice(-12)}` }
}

export interface Parcel {
  company: string
  number: string
  at: number
  lines: OrderLine[]
}

/** The numbers of further parcels are the first one with a suffix. */
export function parcelsOf({ goods, lines }: OrderPart): Parcel[] {
  const parcel = goods?.parcel
  if (!parcel) return []
  return Array.from({ length: Math.ceil(lines.length / LINES_PER_PARCEL) }, (_, index) => ({
    company: parcel.company,
    number: index ? `${parcel.number}-${index + 1}` : parcel.number,
    at: parcel.at + index * PARCEL_INTERVAL,
    lines: lines.slice(index * LINES_PER_PARCEL, (index + 1) * LINES_PER_PARCEL),
  }))
}

type PrizeShipment = Pick<Prize, 'id' | 'address'>

export function prizeParcel({ id, address }: PrizeShipment, now: number) {
  const at = (address?.at ?? Infinity) + PACKING_TIME
  return at <= now ? { ...waybill(`9${String(id).padStart(11, '0')}`), at } : undefined
}

export const isPrizeOnItsWay = ({ address }: PrizeShipment, now: number) =>
  !!address && now < address.at + PACKING_TIME + TRANSIT_TIME

function prizeRoutes(userId: number, now: number) {
  return [...store.prizes, ...store.redemptions].flatMap((prize) => {
    const parcel = prize.userId === userId && prizeParcel(prize, now)
    if (!parcel) return []
    const from = store.merchants.get(prize.goods!.merchantId)!.shipFrom
    return [{ ...parcel, from, to: cityOf(prize.address!) }]
  })
}

const cityOf = ({ areaId }: { areaId: number }) => areaName(areaId).split('-')[1]!

/** Routes of all parcels that a user may track. */
function parcelRoutesOf(userId: number, now: number) {
  const parts = store.orders
    .filter((order) => [order.userId, order.gift?.receiverId].includes(userId))
    .flatMap(({ parts, address }) => parts.map((part) => ({ part, address })))
  const ordered = parts.flatMap(({ part, address }) => {
    const shop = store.merchants.get(part.merchantId)!.shipFrom
    const home = address ? cityOf(address) : '收件城市'
    const returned = store.claims.flatMap(({ partId, parcel }) => (partId === part.id && parcel) || [])
    return [
      ...parcelsOf(part).map((parcel) => ({ ...parcel, from: shop, to: home })),
      ...returned.map((parcel) => ({ ...parcel, from: home, to: shop })),
    ]
  })
  return [...ordered, ...prizeRoutes(userId, now)]
}

/** Events of a parcel until now; empty if it has not been sent yet, or does not belong to the user. */
export function trackParcel(userId: number, company: string, number: string, now: number): ParcelEvent[] {
  const route = parcelRoutesOf(userId, now).find((one) => one.company === company && one.number === number)
  return route ? eventsSince(route.at, route.from, route.to, now) : []
}

/** Events until now, the latest first. */
function eventsSince(handedOver: number, from: string, to: string, now: number): ParcelEvent[] {
  return DELIVERY_EVENTS.map(([hours, text]) => ({ at: handedOver + hours * HOUR, context: text(from, to) }))
    .filter(({ at }) => at <= now)
    .map(({ at, context }) => ({ context, ftime: timeToDate(at) }))
    .reverse()
}
