import { get } from './method'

/** A shop's recommendation tabs. */
export const recommend = {
  'recommend.detailrecommend': get(),
}
