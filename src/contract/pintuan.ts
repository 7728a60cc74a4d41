import { get } from './method'

/** One group-buy goods. */
export const pintuan = {
  'pintuan.goodsinfo': get(),
}
