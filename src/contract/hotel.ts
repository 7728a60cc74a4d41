import { get } from './method'
import type { Booking } from './order'
import type { Yuan } from './yuan'

type Flag = 0 | 1

/** Dates are local, "YYYY-MM-DD". */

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
  /** HTML. */
  intro: string
  in_after: string
  out_before: string
  in_id_info: string
  in_person_info: string
  /** Pets: 0 unknown, 1 not allowed, 2 allowed, 3 on request. */
  in_pet_type: number
  in_pet_info: string
  /** JSON text of `ServiceGroup[]`. */
  hotel_service: string
  images_list: { src: string }[]
}

export interface ServiceGroup {
  /** Code of the category. */
  value: number
  list?: { name: string }[]
}

export interface RoomInfo extends Pick<Booking, 'room_num' | 'room_len' | 'area' | 'person_count'> {
  goods_id: number
  name: string
  room_type_code: string
  main_image: { image_path: string }
}

export interface RoomType {
  room_type_info: RoomInfo
  /** Average price per night, at the cheapest rate. */
  min_price: Yuan
  /** Number of rooms that can be booked for the whole stay. */
  UseableResRoomCnt: number
}

export interface RatePlan {
  price_rule: {
    rate_code: string
    has_bkf: Flag
    bkf_num: number
    can_cancel: Flag
    /** Time on the day of arrival until which cancelling is free. */
    cancel_before: string
  }
  avg_price: Yuan
  UseableResRoomCnt: number
  room_type_info: Omit<RoomInfo, 'main_image'> & Partial<RoomInfo>
}

export interface RoomDetails {
  rate_code_list: RatePlan[]
  /** SKU for the order. */
  product_info: { id: number }
  goods_info?: { album?: string[]; isdel?: Flag; marketable: number } | null
  room_type_info: RoomFacts
}

export interface RoomFacts extends RoomInfo {
  floor: string
  /** 1 yes, 2 no, 3 some rooms. */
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

export interface BookedHotel extends Pick<HotelRecord, 'store_name' | 'mobile' | 'coordinate'> {
  merchant_id: number
  image_url: string
}

export interface BookedStay extends Booking {
  user_name: string
  hide_user_mobile: string
  can_cancel: Flag
  /** Unix seconds. */
  cancel_before_ts: number
  room_desc_list: NightPrice[]
}

export interface NightPrice {
  /** Starts with the date. */
  BizDay: string
  TotalPrice: Yuan
}

export const hotel = {
  /** Without dates, the server chooses them. */
  'hotel.index': get<
    { merchant_id: number | string; start?: string; end?: string },
    {
      store_hotel: HotelRecord
      list: RoomType[]
      start: string
      end: string
      /** If it is missing, the page keeps the score that it has. */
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
