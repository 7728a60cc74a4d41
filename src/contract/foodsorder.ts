import { post } from './method'

/** Food checkout: pre-computation, creation, adding dishes to a dine-in table order. */
export const foodsorder = {
  'foodsorder.pre': post(),
  'foodsorder.create': post(),
  'foodsorder.add': post(),
}
