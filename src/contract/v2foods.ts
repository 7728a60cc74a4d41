import { get, post } from './method'

/** Dish stores: the store list, a store's state, dish detail, dish carts. */
export const v2foods = {
  'v2foods.index': get(),
  'v2foods.cart': get(),
  'v2foods.waimai_cart': get(),
  'v2foods.getdetial': get(),
  'v2foods.home': get(),
  'v2foods.cartadd': post(),
  'v2foods.cartsetnums': post(),
  'v2foods.cartdel': post(),
}
