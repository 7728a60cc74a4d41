import { get } from './method'
import type { Booking } from './order'
import type { Yuan } from './yuan'

type Flag = 0 | 1

/** Days are local "YYYY-MM-DD". */

export interface HotelRecord {
  store_id: number
  store_name: string
  mobile: string
  address: string
  /** "latitude,longitude" */
  coordinate: string
  open_year: number
  open_month: number
  /** Joined by commas. */
  tags: string
  /** Markup. */
  intro: string
  in_after: string
  out_before: string
  in_id_info: string
  in_person_info: string
  /** 0 not told, 1 none, 2 welcome, 3 to be asked for. */
  in_pet_type: number
  in_pet_info: string
  /** JSON text of `ServiceGroup[]`. */
  hotel_service: string
  images_list: { src: string }[]
}

export interface ServiceGroup {
  /** The code of its category. */
  value: number
  list?: { name: string }[]
}

/** What guests are told of a kind of room. */
export interface RoomInfo extends Pick<Booking, 'room_num' | 'room_len' | 'area' | 'person_count'> {
  goods_id: number
  name: string
  room_type_code: string
  main_image: { image_path: string }
}

export interface RoomType {
  room_type_info: RoomInfo
  /** A night, on average over the stay. */
  min_price: Yuan
  /** Rooms that are free for the whole stay. */
  UseableResRoomCnt: number
}

export interface RatePlan {
  price_rule: {
    rate_code: string
    has_bkf: Flag
    bkf_num: number
    can_cancel: Flag
    /** The time of the day of arrival until which cancelling costs nothing. */
    cancel_before: string
  }
  avg_price: Yuan
  UseableResRoomCnt: number
  room_type_info: RoomInfo
}

export interface RoomDetails {
  rate_code_list: RatePlan[]
  /** What an order names. */
  product_info: { id: number }
  goods_info?: { album?: string[]; isdel?: Flag; marketable: number } | null
  room_type_info: RoomFacts
}

export interface RoomFacts extends RoomInfo {
  floor: string
  /** 1 yes, 2 no, 3 some of them. */
  has_window: number
  is_wifi_free: Flag
  can_smoke: Flag
  /** JSON text of `ServiceGroup[]`. */
  room_service: string
}

export interface HotelReview {
  user: { avatar: string; nickname: string; mobile: string }
  entry_time: string
  score: number
  goods: { name: string }
  content: string
  images_url?: string[]
  seller_content: string
}

/** A hotel as an order names it. */
export interface BookedHotel extends Pick<HotelRecord, 'store_name' | 'mobile' | 'coordinate'> {
  merchant_id: number
  image_url: string
}

/** A booking as its own page tells it. */
export interface BookedStay extends Booking {
  user_name: string
  hide_user_mobile: string
  can_cancel: Flag
  /** Unix seconds. */
  cancel_before_ts: number
  room_desc_list: NightPrice[]
}

/** What one room costs for one night. */
export interface NightPrice {
  /** Begins with the day. */
  BizDay: string
  TotalPrice: Yuan
}

/** Hotels: home, room types, facilities, comments. */
export const hotel = {
  /** Without dates the server chooses them. */
  'hotel.index': get<
    { merchant_id: number | string; start?: string; end?: string },
    {
      store_hotel: HotelRecord
      list: RoomType[]
      start: string
      end: string
      /** Missing where it is as before. */
      merchant_score?: { avg: Yuan; count: number }
    }
  >(),
  'hotel.room_type_detail': get<
    { merchant_id: number | string; goods_id: number | string; use_api?: 1; start?: string; end?: string },
    RoomDetails
  >(),
  'hotel.detail': get<
    { merchant_id: number | string },
    {
      hotel: HotelRecord
      merchant?: { id: number; license_url: string; sfda_url: string; other?: { src: string }[] }
    }
  >(),
  'hotel.comments': get<
    { page: number; limit: number; merchant_id: number | string },
    { list: HotelReview[]; count: number }
  >(),
}
