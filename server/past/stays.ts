/*
 * Books hotel rooms for user 22 in several statuses. `stayRequest` builds the request, and
 * `seedStays` submits it with the `planBooking` rules, pays and cancels as planned, then advances
 * all bookings to `now`. Whether a stay is over or still to come follows from its dates alone.
 */
import type { HotelOrderRequest, StayRequest } from '../../src/contract/hotelorder'
import { OrderType } from '../../src/contract/codes'
import { Delivery } from '../../src/contract/delivery'
import { dayAfter, nightsOf, todayOf } from '../../src/domain/hotel/stay'
import { advanceOrders } from '../buying/dueChanges'
import { completePayment, startPayment } from '../buying/payments'
import { submitPurchase } from '../buying/purchase'
import { planBooking } from '../hotel/booking'
import { findUser, store } from '../store'
import { seedCancellation } from './claims'
import { HOUR, daysAgo } from '../time'

const GUEST_ID = 22

type Stay = Pick<StayRequest, 'start' | 'end' | 'rate_code'> & Partial<StayRequest>

/** A booking as the app sends it. `rate_code` begins with the code of the room type. */
export function stayRequest(stay: Stay, rooms = 1, init_ts = 0): HotelOrderRequest {
  // Takes the first room type whose code starts the rate code, so `RAIN-2` finds a type with the
  // code `RAIN`. A rate code without a room type makes the next lines throw.
  const room = [...store.roomTypes.values()].find(({ code }) => stay.rate_code.startsWith(code))!
  // `stay` is spread last and can replace the defaults. `rooms` is also used for `nums` of the
  // product, so pass the number of rooms there to keep both equal.
  const hotel = {
    store_id: store.hotels.get(room.hotelId)!.storeId,
    room_type_code: room.code,
    pre_in_time: '18:00',
    room_nums: rooms,
    room_night: nightsOf(stay.start, stay.end),
    user_name: '夏栖',
    user_mobile: '13800000022',
    ...stay,
  }
  const products = { 0: { is_markup_sku: 0 as const, nums: rooms, product_id: room.productId } }
  return {
    order_type: OrderType.hotel,
    is_use_red_pck: 0,
    ship_method: Delivery.room,
    platform_coupon_ids: '',
    goodsinfo: { 0: { coupon_ids: '', memo: '', merchant_id: room.hotelId, products, hotel } },
    init_ts,
  }
}

interface Plan {
  rate_code: string
  /** How many days ago the booking was made. `ahead` is the number of days from then to the first night. */
  ago: number
  ahead: number
  nights: number
  isPaid?: false
  isCancelled?: true
}

const stayPlans: Plan[] = [
  { rate_code: 'TWIN-3', ago: 41, ahead: 12, nights: 2 },
  { rate_code: 'LAKE-2', ago: 12, ahead: 30, nights: 1, isCancelled: true },
  { rate_code: 'RAIN-0', ago: 9, ahead: 3, nights: 1 },
  { rate_code: 'RAIN-2', ago: 2, ahead: 16, nights: 2 },
  { rate_code: 'LAKE-2', ago: 0.002, ahead: 24, nights: 1, isPaid: false },
]

export function seedStays(now: number) {
  const guest = findUser(GUEST_ID)!
  for (const { rate_code, ago, ahead, nights, isPaid = true, isCancelled } of stayPlans) {
    const at = daysAgo(now, ago)
    // Counted from the day of booking, not from `now`: booked 41 days ago and 12 ahead, the first
    // stay began 29 days ago and ended after two nights, 27 days ago. `Date` takes milliseconds,
    // hence the factor.
    const start = dayAfter(todayOf(new Date(at * 1000)), ahead)
    const order = submitPurchase(
      stayRequest({ rate_code, start, end: dayAfter(start, nights) }),
      guest,
      at,
      planBooking,
    )
    if (isPaid) completePayment(startPayment(order, 'wechatpay', at + 40).id, at + 40)
    // Cancelled an hour after booking, before the final advance.
    if (isCancelled) seedCancellation(order, at + HOUR, '行程有变')
  }
  advanceOrders(now)
}
