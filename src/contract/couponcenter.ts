import { get } from './method'

/** The coupon centre. */
export const couponcenter = {
  'couponcenter.index': get(),
}
