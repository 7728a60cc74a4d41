import { get } from './method'

/** What a banner opens: `type` chooses the page, the other fields go with it. */
export interface BannerTarget {
  type: number
  /** Empty: opens nothing. */
  val: string
  module_id: number
  merchant_id: number
  module: { module: string; name: string } | null
}

export interface Advert extends BannerTarget {
  id: number
  img: string
  name: string
}

/** The ads of one ad position, chosen by a position code. */
export const advert = {
  'advert.getAdvertList': get<
    { code: string; hot_cat_id?: number | string; theme_id?: number | string },
    { list: Advert[] }
  >(),
}
