import { get } from './method'

/** The fourth-generation home feed and the goods of its tabs. */
export const v4homepage = {
  'v4homepage.index': get(),
  'v4homepage.get_tab_goods': get(),
}
