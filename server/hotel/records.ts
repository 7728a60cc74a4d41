import type { Booking } from '../../src/contract/order'

type Services = [code: number, ...names: string[]][]

/** Its id is that of its merchant. */
export interface Hotel {
  id: number
  storeId: number
  name: string
  mobile: string
  address: string
  coordinate: string
  opened: [year: number, month: number]
  tags: string[]
  /** Markup. */
  intro: string
  arriveAfter: string
  leaveBefore: string
  papers: string
  guests: string
  /** 1 none, 2 welcome, 3 to be asked for. */
  pets: 1 | 2 | 3
  servicePets: string
  services: Services
  photos: string[]
  licences: string[]
}

export interface RatePlan {
  code: string
  breakfasts: number
  /** The time of the day of arrival until which it can be cancelled; empty: never. */
  cancelUntil: string
  /** What a night costs beside the price of the room. */
  extra: number
  /** Offered only while more rooms than these are free. */
  keeps: number
}

/** A kind of room. */
export interface RoomType {
  id: number
  /** By which orders name it. */
  productId: number
  hotelId: number
  code: string
  name: string
  /** Its picture, as a scene. */
  scene: string
  album: string[]
  beds: number
  bedWidth: number
  area: number
  persons: number
  floor: string
  /** 1 yes, 2 no, 3 some of them. */
  windows: 1 | 2 | 3
  canSmoke: boolean
  services: Services
  /** How many of them there are. */
  rooms: number
  /** Of the cheapest night. */
  price: number
  plans: RatePlan[]
  /** The last day for which other guests have taken all of them; see `dayNumber`. */
  fullUntil: number
}

export interface RoomNight {
  /** By orders of this shop. */
  held: number
  price?: number
  /** Other guests, who came by another way. */
  others?: number
}

/** What an order keeps of the room that it is for: what the hotel changes later leaves the booking as it is. */
export interface BookedRoom extends Omit<Booking, 'room_name'> {
  guest: string
  mobile: string
  /** "18:00": until then they want to come. */
  arrival: string
  canCancel: boolean
  cancelUntil: number
  nights: { day: string; price: number }[]
}
