import { del, get, post } from './method'

/** The shopping cart: contents, adding, quantity, selection, removal. */
export const cart = {
  'cart.getlistselectall': get(),
  'cart.add': post(),
  'cart.setnums': post(),
  'cart.setselect': post(),
  'cart.del': del(),
}
