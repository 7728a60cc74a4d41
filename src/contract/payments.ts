import { get } from './method'

/** The payment methods offered. */
export const payments = {
  'payments.getlist': get(),
}
