import { get } from './method'

/** An item in a group buy. */
export const pintuan = {
  'pintuan.goodsinfo': get(),
}
