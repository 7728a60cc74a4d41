export interface ShipAddress {
  id: number
  /** Id of the district. Can be 0, as in addresses for meals. */
  area_id: number
  area_name: string
  address: string
  name: string
  mobile: string
  /** 1: the default address. */
  is_def: number
  /** Only for meals, with the name of the place in `address`. */
  door?: string
  /** "latitude,longitude" */
  location?: string
  provincs?: string
  city?: string
  district?: string
}

/** Delivery addresses for meals are a separate list. */
export interface AddressBook {
  tp?: 1 | '1'
}

export type MealAddressForm = Required<AddressBook> &
  Record<'detail_info' | 'door' | 'user_name' | 'tel_number' | 'location', string> &
  Record<'provincs' | 'city' | 'district', string> & { id?: number }

export interface AddressForm {
  /** 0 for a new address. */
  id: number
  area_id: number | string
  user_name: string
  detail_info: string
  tel_number: string
  is_def: number
}
