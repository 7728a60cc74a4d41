import type { DataOf } from '@/contract'
import type { OrderLine, Parcel, ParcelEvent } from '@/contract/order'

type ShownLine = Pick<OrderLine, 'image_url' | 'name' | 'is_markup_sku'> &
  Partial<Pick<OrderLine, 'addon' | 'ship_method'>>

export const eventsOf = ({ info }: DataOf<'order.logisticbyapi'>): ParcelEvent[] => info?.data ?? []

export interface SavedParcel extends Pick<Parcel, 'logi_code' | 'logi_name' | 'logi_no'> {
  items: ShownLine[]
}

export interface TrackedParcel extends SavedParcel {
  goods: ShownLine[]
  /** Events of the parcel, the latest first. */
  info: ParcelEvent[]
}
