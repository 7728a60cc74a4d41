import { get } from './method'

/** What a banner opens: `type` chooses the page, the other fields go with it. */
export interface BannerTarget {
  /** Without one that is known, a goods. */
  type?: number
  /** An id, a link or JSON text, depending on the type. Empty: opens nothing. */
  val?: number | string
  module_id?: number
  merchant_id?: number
  module?: { module: string; name: string } | null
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
    { list?: Advert[] }
  >({ none: {} }),
}
