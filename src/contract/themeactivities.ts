import { get } from './method'

/** Theme activities: the topic pages of holidays and sales. */
export const themeactivities = {
  'themeactivities.index': get<{ id: number | string }, { name: string }>(),
}
