import { get, post } from './method'

/** Fixed-point dish shops: home and cart. */
export const v2foodsposition = {
  'v2foodsposition.home': get(),
  'v2foodsposition.cart': get(),
  'v2foodsposition.cartadd': post(),
  'v2foodsposition.cartdel': post(),
  'v2foodsposition.cartsetnums': post(),
}
