import { get } from './method'
import type { FeedGoods } from './v4homepage'

export interface RecommendGroup {
  id: number
  name: string
  goods: (FeedGoods & { id: number })[]
}

/** A shop's recommendation tabs. */
export const recommend = {
  'recommend.detailrecommend': get<{ merchant_id: number | string }, RecommendGroup[]>(),
}
