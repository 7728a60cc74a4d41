/*
 * Answers the requests of the hotel pages, from the list of room types to the booking itself. The
 * pages can be read without a user; a quote or an order requires one. Reading handlers find the
 * hotel by its merchant id, turn the dates into day numbers with `nightsIn`, and pass prices and
 * free rooms through the converters of `./wire`. Quote and order go through the general purchase
 * code, which is given `quote` or `planBooking` for what is special about hotels.
 */
import type { HotelOrderRequest } from '../../src/contract/hotelorder'
import type { RatePlan as WirePlan } from '../../src/contract/hotel'
import { isFreeToCancel } from '../../src/domain/hotel/order'
import { dayAfter, dayOf, todayOf } from '../../src/domain/hotel/stay'
import { sum, toYuan } from '../../src/domain/money'
import { previewPurchase, submitPurchase } from '../buying/purchase'
import { refuse, type Handlers } from '../call'
import { pageOf } from '../paging'
import { store } from '../store'
import {
  averageNightPrice,
  freeRooms,
  freeCancellationUntil,
  hotelOf,
  nightsIn,
  planBooking,
  quote,
  roomsOf,
} from './booking'
import type { Hotel, RatePlan, RoomType } from './records'
import { hotelRecord, reviewRecord, roomInfo, servicesText } from './wire'

/**
 * Comments on ordinary goods have no `stay` and drop out here, which `reviewRecord` relies on.
 */
const reviewsOf = ({ id }: Hotel) => store.comments.filter(({ stay }) => stay?.hotelId === id)

/** The chosen dates, or tonight if the user has not chosen yet. */
function datesOf({ start, end }: { start?: string; end?: string }, now: number) {
  const today = todayOf(new Date(now * 1000))
  // One date without the other is ignored, and tonight is used instead.
  return start && end ? { start, end } : { start: today, end: dayAfter(today) }
}

/**
 * `days` must not be empty: the time limit for cancelling is counted from its first day, the day
 * of arrival.
 */
const wirePlan = (room: RoomType, plan: RatePlan, days: number[], now: number): WirePlan => ({
  price_rule: {
    rate_code: plan.code,
    has_bkf: plan.breakfasts ? 1 : 0,
    bkf_num: plan.breakfasts,
    can_cancel: isFreeToCancel(freeCancellationUntil(plan, dayOf(days[0]!)), now) ? 1 : 0,
    cancel_before: plan.cancelUntil,
  },
  avg_price: toYuan(averageNightPrice(room, plan, days)),
  UseableResRoomCnt: freeRooms(room, plan, days),
  room_type_info: roomInfo(room),
})

function scoreOf(hotel: Hotel) {
  const scores = reviewsOf(hotel).map(({ score }) => score)
  // Without reviews the division gives NaN, which becomes "0.0". Scores of 5 and 4 give "4.5".
  return { avg: (sum(scores) / scores.length || 0).toFixed(1), count: scores.length }
}

export const hotelMethods: Handlers = {
  'hotel.index'(fields, { now }) {
    const hotel = hotelOf(fields.merchant_id)
    const { start, end } = datesOf(fields, now)
    const days = nightsIn(start, end, now)
    // The lowest price and the highest number of free rooms may come from different plans, as each
    // plan can keep some rooms back. A room type needs at least one plan, since the minimum of
    // nothing is Infinity.
    const list = roomsOf(hotel).map((room) => ({
      room_type_info: roomInfo(room),
      min_price: toYuan(Math.min(...room.plans.map((plan) => averageNightPrice(room, plan, days)))),
      UseableResRoomCnt: Math.max(...room.plans.map((plan) => freeRooms(room, plan, days))),
    }))
    // The dates go back as well, so that the app learns which ones were used if it sent none.
    return { store_hotel: hotelRecord(hotel), list, start, end, merchant_score: scoreOf(hotel) }
  },

  'hotel.room_type_detail'(fields, { now }) {
    // Only the rooms of this hotel are searched, so the id of another hotel's room is refused like
    // an unknown one.
    const room =
      roomsOf(hotelOf(fields.merchant_id)).find(({ id }) => id === Number(fields.goods_id)) ??
      refuse('房型不存在')
    const { start, end } = datesOf(fields, now)
    const days = nightsIn(start, end, now)
    return {
      rate_code_list: room.plans.map((plan) => wirePlan(room, plan, days, now)),
      product_info: { id: room.productId },
      goods_info: { album: room.album, isdel: 0, marketable: 1 },
      room_type_info: {
        ...roomInfo(room),
        floor: room.floor,
        has_window: room.windows,
        is_wifi_free: 1,
        can_smoke: room.canSmoke ? 1 : 0,
        room_service: servicesText(room.services),
      },
    }
  },

  'hotel.detail'({ merchant_id }) {
    const hotel = hotelOf(merchant_id)
    // The order of the pictures matters: the first two have fields of their own, and the rest go
    // into `other`. Four pictures leave two there; a missing one of the first two becomes an empty
    // text.
    const [license_url = '', sfda_url = '', ...other] = hotel.licences
    return {
      hotel: hotelRecord(hotel),
      merchant: { id: hotel.id, license_url, sfda_url, other: other.map((src) => ({ src })) },
    }
  },

  'hotel.comments'({ merchant_id, ...page }) {
    const reviews = reviewsOf(hotelOf(merchant_id))
    // `count` is the number of all reviews, not of those on this page.
    return { list: pageOf(reviews, page, 10).map(reviewRecord), count: reviews.length }
  },

  'hotelorder.pre': (request: HotelOrderRequest, call) => ({
    goods_info: [previewPurchase(request, call.requireUser(), call.now, quote)],
  }),

  'hotelorder.create': (request: HotelOrderRequest, call) => ({
    order_id: submitPurchase(request, call.requireUser(), call.now, planBooking).id,
  }),
}
