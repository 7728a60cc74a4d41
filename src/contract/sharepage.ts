import { get, post } from './method'

/** Block (campaign) pages and their coupon ads. */
export const sharepage = {
  'sharepage.index': get(),
  'sharepage.item': get(),
  'sharepage.click': post(),
}
