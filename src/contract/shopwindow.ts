import { get, post } from './method'

/** A creator's shop window. */
export const shopwindow = {
  'shopwindow.index': get(),
  'shopwindow.del': post(),
  'shopwindow.status': post(),
  'shopwindow.add': post(),
}
