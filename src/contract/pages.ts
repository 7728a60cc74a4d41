import { get } from './method'

/** The hot page. */
export const pages = {
  'pages.hotpage': get(),
}
