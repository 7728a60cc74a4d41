import { get } from './method'

/** The first generation of `v2foods`. Its pages lead to those of the second, so nothing calls these. */
export const foods = {
  'foods.index': get(),
  'foods.cart': get(),
  'foods.waimai_cart': get(),
  'foods.home': get(),
}
