import { get, post } from './method'

/** Exchange codes: submitting a code, confirming an exchange, the user's exchanges. */
export const exchange = {
  'exchange.my_exchange': get(),
  'exchange.index': post(),
  'exchange.confirm': post(),
}
