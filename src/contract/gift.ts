import { get, post } from './method'

/** Gift boxes: the lists, a gift's detail, receiving. */
export const gift = {
  'gift.index': get(),
  'gift.detail': get(),
  'gift.receive': post(),
}
