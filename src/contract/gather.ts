import { post } from './method'

/** Marketing gather records. */
export const gather = {
  'gather.index': post(),
}
