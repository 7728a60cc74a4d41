import { get } from './method'

/** The third-generation home feed and the goods of its tabs. */
export const v3homepage = {
  'v3homepage.index': get(),
  'v3homepage.get_tab_goods': get(),
}
