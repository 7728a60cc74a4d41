import { get } from './method'

/** The first generation of `v2foods`. Nothing calls these methods. */
export const foods = {
  'foods.index': get(),
  'foods.cart': get(),
  'foods.waimai_cart': get(),
  'foods.home': get(),
}
