import { get } from './method'

/** Category home pages and the goods of their tabs. */
export const v2homepage = {
  'v2homepage.index': get(),
  'v2homepage.get_tab_goods': get(),
}
