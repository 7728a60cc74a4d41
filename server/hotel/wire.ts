/*
 * Converts the server's hotel records into the shapes that the app receives, with flags as 1 or 0
 * and prices in yuan. `hotelRecord` and `roomInfo` show what is offered now, whereas `bookedStay`
 * reads the copy kept with the order, so later changes of a room type do not alter it.
 * `bookedHotel` and `reviewRecord` look up the current hotel or room type in the store.
 */
import type { BookedHotel, BookedStay, HotelRecord, HotelReview, RoomInfo } from '../../src/contract/hotel'
import { toYuan } from '../../src/domain/money'
import { maskNumber } from '../../src/domain/text'
import { timeToDate } from '../../src/domain/time'
import type { OrderPart } from '../buying/records'
import { store, type Comment } from '../store'
import { pictureOf } from './booking'
import type { BookedRoom, Hotel, RoomType } from './records'

/**
 * The list travels as JSON text within the reply. `[3, 'a', 'b']` becomes an object with the value
 * 3 and a list of two objects, named a and b.
 */
export const servicesText = (services: Hotel['services']) =>
  JSON.stringify(services.map(([value, ...names]) => ({ value, list: names.map((name) => ({ name })) })))

/**
 * Tags are joined by commas, so a tag must not contain one.
 */
export const hotelRecord = (hotel: Hotel): HotelRecord => ({
  store_id: hotel.storeId,
  store_name: hotel.name,
  mobile: hotel.mobile,
  address: hotel.address,
  coordinate: hotel.coordinate,
  open_year: hotel.opened[0],
  open_month: hotel.opened[1],
  tags: hotel.tags.join(','),
  intro: hotel.intro,
  in_after: hotel.arriveAfter,
  out_before: hotel.leaveBefore,
  in_id_info: hotel.papers,
  in_person_info: hotel.guests,
  in_pet_type: hotel.pets,
  in_pet_info: hotel.servicePets,
  hotel_service: servicesText(hotel.services),
  images_list: hotel.photos.map((src) => ({ src })),
})

/**
 * `goods_id` is the id of the room type, by which the app asks for it again, and not its
 * `productId`.
 */
export const roomInfo = (room: RoomType): RoomInfo => ({
  goods_id: room.id,
  name: room.name,
  room_type_code: room.code,
  main_image: { image_path: pictureOf(room) },
  room_num: room.beds,
  room_len: room.bedWidth,
  area: room.area,
  person_count: room.persons,
})

/** The booking in an order or an after-sales claim. */
export function bookedStay({ lines }: OrderPart, stay: BookedRoom): BookedStay {
  // Fields are passed on by name instead of spreading `stay`, because it holds the full mobile
  // number, which leaves here only masked. A new field of `BookedRoom` reaches the app only if it
  // is added below.
  const { guest, mobile, canCancel, cancelUntil, nights } = stay
  return {
    in_ts: stay.in_ts,
    out_ts: stay.out_ts,
    room_night: stay.room_night,
    room_nums: stay.room_nums,
    room_num: stay.room_num,
    room_len: stay.room_len,
    area: stay.area,
    person_count: stay.person_count,
    has_bkf: stay.has_bkf,
    bkf_num: stay.bkf_num,
    room_name: lines[0]!.name,
    user_name: guest,
    hide_user_mobile: maskNumber(mobile),
    can_cancel: canCancel ? 1 : 0,
    cancel_before_ts: cancelUntil,
    room_desc_list: nights.map(({ day, price }) => ({
      BizDay: `${day} 00:00:00`,
      TotalPrice: toYuan(price),
    })),
  }
}

export function bookedHotel({ merchantId }: OrderPart): BookedHotel {
  // Hotels are keyed by merchant id. The hotel of an order has to stay in the store and keep at
  // least one photo.
  const { name, mobile, coordinate, photos } = store.hotels.get(merchantId)!
  return { merchant_id: merchantId, store_name: name, mobile, coordinate, image_url: photos[0]! }
}

/**
 * Works only for comments with a `stay`, as `reviewsOf` selects them. If the room type is gone,
 * its name is left empty and the review still appears.
 */
export const reviewRecord = ({ goodsId, author, stay, ...review }: Comment): HotelReview => ({
  user: author,
  // Only the month: the day would tell others when the guest was away from home.
  entry_time: timeToDate(stay!.inTs, true).slice(0, 7),
  score: review.score,
  goods: { name: store.roomTypes.get(goodsId)?.name ?? '' },
  content: review.content,
  images_url: review.images,
  seller_content: review.answer,
})
