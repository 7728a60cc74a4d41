import { shownPrice, soldPrice } from '../prices'
import type { LiveRoom } from './records'

/** What goods cost in a room: a shop's leads to the shop's own pages. */
export const priceIn = ({ merchantId }: LiveRoom) => (merchantId === undefined ? soldPrice : shownPrice)
