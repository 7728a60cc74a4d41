import { get } from './method'

/** Shops: the search list, a shop's detail, all categories of a shop. */
export const merchant = {
  'merchant.list': get(),
  'merchant.getdetail': get(),
  'merchant.getallcats': get(),
}
