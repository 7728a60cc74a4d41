import type { HotelOrderRequest, HotelQuote, StayRequest } from '../../src/contract/hotelorder'
import { OrderType } from '../../src/contract/codes'
import { Delivery } from '../../src/contract/delivery'
import { MAX_NAME_LENGTH } from '../../src/domain/characters'
import {
  arrivalTimes,
  dayNumber,
  dayOf,
  MAX_NIGHTS,
  CALENDAR_MONTHS,
  nightsOf,
  todayOf,
} from '../../src/domain/hotel/stay'
import { sum, toYuan } from '../../src/domain/money'
import { dateStrToTimestamp } from '../../src/domain/time'
import { unitsLeftFor, type Buyer } from '../buying/buyer'
import { readEntries, readText, readPositiveInteger } from '../buying/input'
import { paymentDeadline, type Plan } from '../buying/orders'
import { NEW_LINE } from '../buying/records'
import { refuse } from '../call'
import { store } from '../store'
import { DAY } from '../time'
import { nightIdOf, nightPrice } from './nights'
import type { BookedRoom, Hotel, RatePlan, RoomType } from './records'

export const hotelOf = (id: unknown): Hotel => store.hotels.get(Number(id)) ?? refuse('酒店不存在')

export const roomsOf = ({ id }: Hotel) => [...store.roomTypes.values()].filter((one) => one.hotelId === id)

const toUnixTime = (day: string, time = '00:00') => dateStrToTimestamp(`${day} ${time}:00`) / 1000

/** Until when a stay that begins on this day can be cancelled free of charge; 0 if it cannot. */
export const freeCancellationUntil = ({ cancelUntil }: RatePlan, start: string) =>
  cancelUntil ? toUnixTime(start, cancelUntil) : 0

/** Reads the nights between two days, as day numbers. Refuses days that the calendar does not offer. */
export function nightsIn(start: unknown, end: unknown, now: number): number[] {
  const today = todayOf(new Date(now * 1000))
  const [begin, over] = [readText(start), readText(end)]
  const [year, month] = today.split('-').map(Number) as [number, number]
  const last = Date.UTC(year, month - 1 + CALENDAR_MONTHS, 0) / 86_400_000
  const nights = nightsOf(begin, over)
  const areDays = [begin, over].every(
    (day) => Number.isInteger(dayNumber(day)) && dayOf(dayNumber(day)) === day,
  )
  if (!areDays || begin < today || !nights || dayNumber(over) > last) refuse('请重新选择入离日期')
  if (nights > MAX_NIGHTS) refuse(`最多可预订${MAX_NIGHTS}晚`)
  return Array.from({ length: nights }, (_, n) => dayNumber(begin) + n)
}

const freeRoomsIn = (room: RoomType, { keeps }: RatePlan, day: number, buyer: Pick<Buyer, 'replaces'>) =>
  Math.max(0, unitsLeftFor({ from: 'rooms', id: nightIdOf(room, day), units: 1 }, buyer) - keeps)

export const freeRooms = (
  room: RoomType,
  plan: RatePlan,
  days: number[],
  buyer: Pick<Buyer, 'replaces'> = {},
) => Math.min(...days.map((day) => freeRoomsIn(room, plan, day, buyer)))

export const averageNightPrice = (room: RoomType, plan: RatePlan, days: number[]) =>
  Math.round(sum(days.map((day) => nightPrice(room, plan, day))) / days.length)

interface BookingInput {
  hotel: Hotel
  room: RoomType
  plan: RatePlan
  days: number[]
  rooms: number
  stay: StayRequest
}

function readBooking(request: HotelOrderRequest, now: number): BookingInput {
  const [shop] = readEntries(request.goodsinfo)
  const hotel = hotelOf(shop?.merchant_id)
  const [product] = readEntries(shop!.products)
  const stay = Object(shop!.hotel) as StayRequest
  const room =
    roomsOf(hotel).find(
      ({ productId, code }) => productId === Number(product?.product_id) && code === stay.room_type_code,
    ) ?? refuse('该房型已下架，请重新选择')
  const plan = room.plans.find(({ code }) => code === stay.rate_code) ?? refuse('该价格已失效，请重新选择')
  const days = nightsIn(stay.start, stay.end, now)
  return { hotel, room, plan, days, rooms: readPositiveInteger(product!.nums, '请选择房间数量'), stay }
}

const FULL = '该房型在所选日期内已订完，请重新选择'

export function quote(request: HotelOrderRequest, buyer: Buyer): HotelQuote {
  const { room, plan, days } = readBooking(request, buyer.now)
  const isFull = !freeRooms(room, plan, days, buyer)
  return {
    rate_code_check: { status: !isFull, msg: isFull ? FULL : '' },
    rate_code_price: {
      status: true,
      data: days.map((day) => ({
        BizDay: `${dayOf(day)} 00:00:00`,
        TotalPrice: toYuan(nightPrice(room, plan, day)),
        UseableResRoomCnt: freeRoomsIn(room, plan, day, buyer),
      })),
    },
  }
}

/** Reads and prices a booking, and refuses what is not available. */
export function planBooking(request: HotelOrderRequest, buyer: Buyer): Plan {
  const { hotel, room, plan, days, rooms, stay } = readBooking(request, buyer.now)
  const free = freeRooms(room, plan, days, buyer)
  if (rooms > free) refuse(free ? `该房型仅剩${free}间，请减少房间数量` : FULL)
  const guest = readText(stay.user_name, MAX_NAME_LENGTH) || refuse('请输入入住人')
  const mobile = readText(stay.user_mobile)
  if (!/^\d{11}$/.test(mobile)) refuse('请正确输入手机号')
  const arrival =
    arrivalTimes(stay.start).find(({ typeValue }) => typeValue === stay.pre_in_time)?.typeValue ??
    refuse('请选择预计到店时间')
  const nights = days.map((day) => ({ day: dayOf(day), price: nightPrice(room, plan, day) }))
  const price = sum(nights.map((night) => night.price))
  const booked: BookedRoom = {
    in_ts: toUnixTime(stay.start),
    out_ts: toUnixTime(stay.end),
    room_night: days.length,
    room_nums: rooms,
    room_num: room.beds,
    room_len: room.bedWidth,
    area: room.area,
    person_count: room.persons,
    has_bkf: plan.breakfasts ? 1 : 0,
    bkf_num: plan.breakfasts,
    guest,
    mobile,
    arrival,
    canCancel: plan.cancelUntil !== '',
    cancelUntil: freeCancellationUntil(plan, stay.start),
    nights,
  }
  const line = {
    skuId: room.productId,
    goodsId: room.id,
    name: room.name,
    image: pictureOf(room),
    spec: plan.breakfasts ? `${plan.breakfasts}份早餐` : '无早餐',
    price,
    nums: rooms,
    takes: days.map((day) => ({ from: 'rooms' as const, id: nightIdOf(room, day), units: 1 })),
    ...NEW_LINE,
  }
  const memo = readText(request.memo, 100)
  return {
    type: OrderType.hotel,
    parts: [{ merchantId: hotel.id, way: Delivery.room, lines: [line], freight: 0, memo, stay: booked }],
    address: null,
    couponIds: [],
    redPacket: 0,
    // The room cannot be paid once the day of arrival is over.
    dues: [
      { amount: price * rooms, from: 0, until: paymentDeadline(buyer.now, booked.in_ts + DAY), paidAt: 0 },
    ],
  }
}

export const pictureOf = ({ scene }: RoomType) => `/img/goods/${scene}.702x400.svg`
