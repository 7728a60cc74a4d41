import type { CardKeys } from './card'
import { post } from './method'

/** Printed cards of the bank's campaign. */
export const physicalcard = {
  'physicalcard.exchange': post<CardKeys, null>(),
}
