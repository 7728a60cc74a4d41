import { get } from './method'

/** Target of a banner. `type` decides what the other fields mean. */
export interface BannerTarget {
  /** See `bannerRoute` in `config/common/banner.ts`. */
  type?: number
  /** Id, link or JSON text, depending on `type`. */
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

/** The banners of one position, which is chosen by a code. */
export const advert = {
  'advert.getAdvertList': get<
    { code: string; hot_cat_id?: number | string; theme_id?: number | string },
    { list?: Advert[] }
  >({ none: {} }),
}
