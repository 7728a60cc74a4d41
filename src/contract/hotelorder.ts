import { post } from './method'

/** Hotel orders: pre-computation and creation. */
export const hotelorder = {
  'hotelorder.pre': post(),
  'hotelorder.create': post(),
}
