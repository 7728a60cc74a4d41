import { get } from './method'

/** Reports of search phrases whose link the user has opened. */
export const wordjump = {
  'wordjump.log': get<{ id: number }>({ acts: true, silent: 'always' }),
}
