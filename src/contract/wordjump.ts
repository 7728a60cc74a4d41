import { get } from './method'

/** The use of search command words. */
export const wordjump = {
  'wordjump.log': get<{ id: number }>({ acts: true }),
}
