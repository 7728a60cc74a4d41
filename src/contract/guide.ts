import { get } from './method'

/** The start-up guide survey. */
export const guide = {
  'guide.index': get(),
}
