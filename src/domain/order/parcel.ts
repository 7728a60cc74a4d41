import type { DataOf } from '@/contract'
import type { OrderLine, Parcel, ParcelEvent } from '@/contract/order'

type ShownLine = Pick<OrderLine, 'image_url' | 'name' | 'is_markup_sku'> &
  Partial<Pick<OrderLine, 'addon' | 'ship_method'>>

/** What has happened to a parcel; nothing where its courier does not tell. */
export const eventsOf = ({ info }: DataOf<'order.logisticbyapi'>): ParcelEvent[] => info?.data ?? []

/** A parcel as other pages hand it over. */
export interface HandedParcel extends Pick<Parcel, 'logi_code' | 'logi_name' | 'logi_no'> {
  items: ShownLine[]
}

export interface TrackedParcel extends HandedParcel {
  goods: ShownLine[]
  /** Its way so far, the latest event first. */
  info: ParcelEvent[]
}
