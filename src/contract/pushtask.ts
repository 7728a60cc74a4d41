import { post } from './method'

/** Reports of tapped push messages. */
export const pushtask = {
  'pushtask.click': post<{ id: number | string }>({ silent: 'always' }),
}
