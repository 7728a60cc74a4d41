import type { Booking } from '../../src/contract/order'

type Services = [code: number, ...names: string[]][]

/** The id is that of its merchant. */
export interface Hotel {
  id: number
  storeId: number
  name: string
  mobile: string
  address: string
  coordinate: string
  opened: [year: number, month: number]
  tags: string[]
  /** In HTML. */
  intro: string
  arriveAfter: string
  leaveBefore: string
  papers: string
  guests: string
  /** 1 not allowed, 2 allowed, 3 on request. */
  pets: 1 | 2 | 3
  servicePets: string
  services: Services
  photos: string[]
  licences: string[]
}

export interface RatePlan {
  code: string
  breakfasts: number
  /** Time on the day of arrival until which the stay can be cancelled; empty if it cannot. */
  cancelUntil: string
  /** Added to the price of the room for each night. */
  extra: number
  /** Can be booked only while more rooms than this are free. */
  keeps: number
}

export interface RoomType {
  id: number
  /** Id of the room type as a SKU. */
  productId: number
  hotelId: number
  code: string
  name: string
  scene: string
  album: string[]
  beds: number
  bedWidth: number
  area: number
  persons: number
  floor: string
  /** 1 all, 2 none, 3 some of the rooms. */
  windows: 1 | 2 | 3
  canSmoke: boolean
  services: Services
  rooms: number
  /** Price of the cheapest night. */
  price: number
  plans: RatePlan[]
  /** Last day on which other guests have taken all rooms, see `dayNumber`. */
  fullUntil: number
}

export interface RoomNight {
  /** Rooms that users of this app have booked. */
  held: number
  price?: number
  /** Rooms that were booked elsewhere. */
  others?: number
}

/** The booked room as it was when it was ordered. */
export interface BookedRoom extends Omit<Booking, 'room_name'> {
  guest: string
  mobile: string
  /** Latest time of arrival, such as "18:00"; "00:00" for an arrival after midnight. */
  arrival: string
  canCancel: boolean
  cancelUntil: number
  nights: { day: string; price: number }[]
}
