import { get } from './method'

/** One group-buy team. */
export const groupbuy = {
  'groupbuy.detail': get(),
}
