import { get } from './method'

/** The ads of one ad position, chosen by a position code. */
export const advert = {
  'advert.getAdvertList': get(),
}
