import { post } from './method'

/** Reports of push messages that open a page. */
export const pushtask = {
  'pushtask.click': post<{ id: number | string }>({ silent: 'always' }),
}
