import { get } from './method'

/** First-generation food shops: the shop list, a shop's dishes, its carts. */
export const foods = {
  'foods.index': get(),
  'foods.cart': get(),
  'foods.waimai_cart': get(),
  'foods.home': get(),
}
