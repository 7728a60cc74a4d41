import { get } from './method'

/** Add-on purchase goods. */
export const markupbuy = {
  'markupbuy.products_list': get(),
}
