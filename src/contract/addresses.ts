export interface ShipAddress {
  id: number
  /** The district; 0 for none. */
  area_id: number
  area_name: string
  address: string
  name: string
  mobile: string
  /** 1: the default address. */
  is_def: number
  /** Only where meals are brought to, with `address` as the name of the place. */
  door?: string
  /** "latitude,longitude" */
  location?: string
  provincs?: string
  city?: string
  district?: string
}

/** Addresses that meals are brought to are a book of their own. */
export interface AddressBook {
  tp?: 1 | '1'
}

/** An address for meals as its editor sends it. */
export type MealAddressForm = Required<AddressBook> &
  Record<'detail_info' | 'door' | 'user_name' | 'tel_number' | 'location', string> &
  Record<'provincs' | 'city' | 'district', string> & { id?: number }

/** An address as its editor sends it. */
export interface AddressForm {
  /** 0 for a new one. */
  id: number
  area_id: number | string
  user_name: string
  detail_info: string
  tel_number: string
  is_def: number
}
