import { get } from './method'

/** Theme activities. */
export const themeactivities = {
  'themeactivities.index': get(),
}
