import { get, post } from './method'

/** First-generation fixed-point food shops: home and cart. */
export const foodsposition = {
  'foodsposition.home': get(),
  'foodsposition.cart': get(),
  'foodsposition.cartadd': post(),
  'foodsposition.cartdel': post(),
  'foodsposition.cartsetnums': post(),
}
