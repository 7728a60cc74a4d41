import { get, post } from './method'

/** Subscription exchange cards: submitting a card code, confirming a delivery, the user's cards, a delivery's detail. */
export const card = {
  'card.my_exchange': get(),
  'card.detail': get(),
  'card.index': post(),
  'card.confirm': post(),
}
