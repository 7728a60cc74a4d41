import { watch } from 'vue'
import { db, NO_ROOM } from '@/config/db'
import type { Attempt } from '@/config/stored'
import type { Cents } from '@/domain/money'
import { oneAtATime } from '@/domain/oneAtATime'
import { preparePayment } from '@/kit/pay'
import { route } from '@/kit/route'
import { replace, topPage, type Page } from '@/kit/stack'
import { toast, wasRequestRefused } from '@/kit/ui'
import { withLoading } from './withLoading'
import { payOrder, fetchPaymentStatus, type Payment } from './payment'

const KEY = 'placed'
const kept = () => db.get(KEY) || {}

/** Call this after a payment outside the checkouts: buying the same goods again is then a new purchase. */
export const clearPendingPurchases = () => db.del(KEY)

const newAttempt = (things: string): Attempt => ({ things, startedAt: 0, state: 'chosen' })

interface Refusal {
  msg: string
  /** Id of the order that already contains these goods. */
  placed_order_id?: string
}

interface Steps {
  /**
   * Reports missing inputs and asks for the final consent. Resolves to false if the user does not want to order yet.
   */
  confirm(): boolean | Promise<boolean>
  /** Sends the order with `startedAt` as its `init_ts`. Repeated requests with the same value create only one order. */
  create(startedAt: number): Promise<{ data: { order_id: string } | Refusal } | false>
  refused(refusal: Refusal): unknown
  /** Called when the server refused the request: the data of the page may be outdated. */
  renew?(): unknown
  /** The payment method and the amount that the user has seen. Undefined if the order is paid later. */
  payment?: { code: string; agreed?: Cents }
  /** Returns the page that replaces this one, or nothing if this page stays open. */
  next(payment: Payment | null): string | void
}

/**
 * Places an order and starts its payment. Kept in the data of every checkout.
 *
 * The purchase is saved on the phone until its page closes with a result. If the user reloads the page, or leaves it
 * and buys the same goods again, the purchase is resumed, so that no unknown order is left behind. Each checkout saves
 * its own purchase: a lost order of a meal has nothing to do with the goods that are bought next.
 */
export function placing(checkout: string) {
  return {
    ...oneAtATime(),
    attempt: newAttempt(''),
    /** The pre-order that cancels a lost order, while its request is running. */
    cancelling: undefined as Promise<boolean> | undefined,

    /** Starts the purchase of these goods, or resumes a saved one. */
    begin(things: unknown) {
      preparePayment()
      this.attempt = newAttempt(JSON.stringify(things))
      const known = kept()[checkout]
      // The page that waited for the reply was closed.
      if (known?.state === 'sent') this.keep({ ...known, state: 'lost' })
      this.recall()
      const { attempt } = this
      if (attempt.order && !topPage()?.isRestored) this.attempt = { ...attempt, state: 'left' }
    },
    /**
     * Time for a price request, in seconds. It must differ from `startedAt`, which identifies the purchase: the server
     * would cancel its order.
     */
    askedAt() {
      const now = Math.floor(Date.now() / 1000)
      return now === this.attempt.startedAt ? now - 1 : now
    },
    /** Loads the purchase again, because another window may have continued it. */
    recall() {
      const known = kept()[checkout]
      const { things, startedAt, order } = this.attempt
      if (known?.things !== things) return
      if (known.startedAt !== startedAt || known.order !== order) this.attempt = known
    },
    keep(attempt: Attempt | undefined) {
      const lasts = db.set(KEY, { ...kept(), [checkout]: attempt })
      // After a reload the same goods would be bought twice.
      if (attempt && !lasts) toast(NO_ROOM)
    },
    turn(attempt: Attempt) {
      this.attempt = attempt
      this.keep(attempt)
    },
    forget() {
      this.keep(undefined)
    },

    /** Whether an order may exist whose reply was lost. */
    hasLost: () => kept()[checkout]?.state === 'lost',

    /**
     * Cancels an order whose reply was lost, because it holds goods, coupons and the red packet: a pre-order with its
     * `startedAt` does that. Resolves to false if the pre-order failed.
     */
    cancelLostOrder(preOrder: (startedAt: number) => Promise<unknown>): Promise<boolean> {
      const lost = kept()[checkout]
      if (lost?.state !== 'lost') return Promise.resolve(true)
      this.cancelling ??= preOrder(lost.startedAt).then((reply) => {
        this.cancelling = undefined
        // If the lost order was for other goods, it may still exist.
        if (reply && lost.things === this.attempt.things) this.turn({ ...lost, state: 'chosen' })
        return Boolean(reply)
      })
      return this.cancelling
    },

    /**
     * Opens the result of an order that was placed before, or the page to pay it. If an order from an earlier visit is
     * paid or closed, a new purchase starts instead. With `stays`, the page stays open for an unpaid order.
     */
    async resumePurchase(next: (payment: Payment) => string | void, { stays = false } = {}) {
      const { things, state, order } = this.attempt
      if (!order) return false
      const page = topPage()!
      const payment = await fetchPaymentStatus(order)
      // Another call was faster.
      if (order !== this.attempt.order) return false
      if (page.isClosed) return true
      const { status } = payment
      const isOver = status === 'closed' || status === 'paid'
      const isPast = isOver && state === 'left'
      // An order that cannot be found must not block the checkout for ever.
      if (isPast || (!status && wasRequestRefused())) this.forget()
      if (isPast) this.attempt = newAttempt(things)
      else if (isOver || status === 'coming') this.end(next(payment), page)
      else if (!stays) this.showUnpaid(page)
      return !isPast
    },
    /** Clears the saved purchase only when the page has closed: after a reload it could be paid twice. */
    end(result: string | void, page: Page) {
      // Also replaces pages that were opened above this one, such as the login page, so that going back does not lead
      // here.
      if (result) replace(result, page)
      if (page.isClosed) this.forget()
      else
        watch(
          () => page.isClosed,
          () => this.forget(),
          { once: true, flush: 'sync' },
        )
    },
    showUnpaid(page: Page) {
      toast('订单已生成，请前往我的订单进行支付')
      replace(route('/pages/order/my_order', { type: 1 }), page)
    },

    place({ confirm, create, refused, renew, payment, next }: Steps) {
      return this.run(async () => {
        const page = topPage()!
        this.recall()
        if (await withLoading(this.resumePurchase(next))) return
        if (!(await confirm())) return
        // The pre-order that cancels the lost order would also cancel this one.
        if (this.cancelling) await withLoading(this.cancelling)
        const before = this.attempt
        // Later than the time of all price requests.
        const startedAt = before.startedAt || Math.ceil(Date.now() / 1000)
        const sent: Attempt = { ...before, startedAt, state: 'sent' }
        this.turn(sent)
        const reply = await withLoading(create(startedAt), '提交中')
        if (!reply) {
          const isRefused = wasRequestRefused()
          this.turn(isRefused ? before : { ...sent, state: 'lost' })
          return isRefused && renew?.()
        }
        if (!('order_id' in reply.data)) {
          this.turn(before)
          return refused(reply.data)
        }
        const order = reply.data.order_id
        this.turn({ ...sent, state: 'placed', order })
        const paid = payment ? await payOrder(order, payment.code, payment.agreed) : null
        // A reply without a payment has a `code` for the reason.
        if (!paid || paid.status || paid.reply) this.end(next(paid), page)
        // The order may have been closed before its payment could start.
        else await withLoading(this.resumePurchase(next, { stays: true }))
      })
    },
  }
}
