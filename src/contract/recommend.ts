/*
 * Declares a request that takes a merchant id and gives groups of goods, with an empty list as
 * `none`.
 */
import type { GoodsLabel } from './goods'
import { get } from './method'
import type { Yuan } from './yuan'

export interface RecommendGroup {
  id: number
  name: string
  goods: {
    image: string
    name: string
    price: Yuan
    kill_price?: Yuan | null
    is_presale?: number
    /**
     * Typed with names only; `label_ids` carries the styles.
     */
    labels?: Pick<GoodsLabel, 'name'>[]
    label_ids?: Pick<GoodsLabel, 'style'>[]
  }[]
}

export const recommend = {
  'recommend.detailrecommend': get<{ merchant_id: number | string }, RecommendGroup[]>({ none: [] }),
}
