import { get } from './method'

/** Theme pages and the goods of their tabs. */
export const v2themepage = {
  'v2themepage.index': get(),
  'v2themepage.get_tab_goods': get(),
}
