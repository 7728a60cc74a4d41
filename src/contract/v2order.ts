import { post } from './method'

/** Order pre-computation and creation. */
export const v2order = {
  'v2order.create': post(),
  'v2order.pre': post(),
}
