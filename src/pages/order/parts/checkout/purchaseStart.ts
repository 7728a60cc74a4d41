import { db } from '@/config/db'

/**
 * The moment at which a purchase began names it for the backend: a repeated request finds the order that the first
 * one made. While a request has no answer, the moment is kept on the device. Whoever leaves the page and buys anew
 * then goes on with that purchase, and no order is left behind that nobody knows of.
 */
const KEY = 'unanswered_order'

export function purchaseStart(): number {
  return db.get(KEY) || Math.floor(Date.now() / 1000)
}

export function keepPurchaseStart(start: number) {
  db.set(KEY, start)
}

export function forgetPurchaseStart() {
  db.del(KEY)
}
