import { get } from './method'

/** The exchange records of the bank campaign. */
export const telvarin = {
  'telvarin.my_exchange': get(),
}
