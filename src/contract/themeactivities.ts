/*
 * Declares a request that takes an activity's id and gives its name.
 */
import { get } from './method'

export const themeactivities = {
  'themeactivities.index': get<{ id: number | string }, { name: string }>(),
}
