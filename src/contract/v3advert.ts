import { get, post } from './method'

/** Popup ads and the actions taken on them. */
export const v3advert = {
  'v3advert.getAdvertList': get(),
  'v3advert.click': post(),
}
