import { post } from './method'

/** The exchange of physical cards. */
export const physicalcard = {
  'physicalcard.exchange': post(),
}
