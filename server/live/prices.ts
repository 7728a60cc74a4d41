import { shownPrice, priceWithoutOffers } from '../prices'
import type { LiveRoom } from './records'

/**
 * Returns the function that calculates prices in a room. A shop's room leads to the ordinary pages of its goods, so it
 * shows the prices there.
 */
export const priceFunctionFor = ({ merchantId }: LiveRoom) =>
  merchantId === undefined ? priceWithoutOffers : shownPrice
