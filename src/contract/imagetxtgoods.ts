import { post } from './method'

/** The goods that an image post can link. */
export const imagetxtgoods = {
  'imagetxtgoods.index': post(),
}
