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

/** Something was paid by another road: the same things bought again are a new purchase. */
export const clearPendingPurchases = () => db.del(KEY)

const newAttempt = (things: string): Attempt => ({ things, startedAt: 0, state: 'chosen' })

interface Refusal {
  msg: string
  /** The order that holds these goods already. */
  placed_order_id?: string
}

interface Steps {
  /** Tells what is missing and asks the last questions. False: the shopper thinks again. */
  confirm(): boolean | Promise<boolean>
  /** Sends the order with `startedAt` as its `init_ts`: however often that is done, it leads to one order. */
  create(startedAt: number): Promise<{ data: { order_id: string } | Refusal } | false>
  refused(refusal: Refusal): unknown
  /** The server said no, and why. What the page offers may be out of date. */
  renew?(): unknown
  /** The way to pay, and the amount that the shopper has seen. None: it is paid later. */
  payment?: { code: string; agreed?: Cents }
  /** The page that takes the place of this one. None: this one has more to say. */
  next(payment: Payment | null): string | void
}

/**
 * Places an order and has it paid. Kept in the data of every checkout.
 *
 * The purchase is kept on the device until its page is left with a result. Whoever loads the page again, or leaves it
 * without one and buys the same anew, goes on with it: no order is left behind that nobody knows of. Each
 * checkout keeps a purchase of its own: a meal that got lost says nothing of the goods bought next.
 */
export function placing(checkout: string) {
  return {
    ...oneAtATime(),
    attempt: newAttempt(''),
    /** The pre-order that lets a lost order go, as long as it is on its way. */
    cancelling: undefined as Promise<boolean> | undefined,

    /** Takes up the purchase of these things where it was left. */
    begin(things: unknown) {
      preparePayment()
      this.attempt = newAttempt(JSON.stringify(things))
      const known = kept()[checkout]
      // The page that waited for the answer is gone.
      if (known?.state === 'sent') this.keep({ ...known, state: 'lost' })
      this.recall()
      const { attempt } = this
      if (attempt.order && !topPage()?.isRestored) this.attempt = { ...attempt, state: 'left' }
    },
    /**
     * The time of a question, as the server wants it told. It must not be that of the purchase, which names this to the
     * server: its order would give way.
     */
    askedAt() {
      const now = Math.floor(Date.now() / 1000)
      return now === this.attempt.startedAt ? now - 1 : now
    },
    /** Another window may have gone further. */
    recall() {
      const known = kept()[checkout]
      const { things, startedAt, order } = this.attempt
      if (known?.things !== things) return
      if (known.startedAt !== startedAt || known.order !== order) this.attempt = known
    },
    keep(attempt: Attempt | undefined) {
      const lasts = db.set(KEY, { ...kept(), [checkout]: attempt })
      // After a reload the same would be bought twice.
      if (attempt && !lasts) toast(NO_ROOM)
    },
    turn(attempt: Attempt) {
      this.attempt = attempt
      this.keep(attempt)
    },
    forget() {
      this.keep(undefined)
    },

    /** There may be an order that the shopper has never seen, nor its number. */
    hasLost: () => kept()[checkout]?.state === 'lost',

    /**
     * An order that got lost holds goods, coupons and red packet until a pre-order names its purchase. That may be
     * another one than this: whoever fills the cart anew buys other lines. False: it may hold them still.
     */
    cancelLostOrder(preOrder: (startedAt: number) => Promise<unknown>): Promise<boolean> {
      const lost = kept()[checkout]
      if (lost?.state !== 'lost') return Promise.resolve(true)
      this.cancelling ??= preOrder(lost.startedAt).then((reply) => {
        this.cancelling = undefined
        // An order of other things may not have gone with it.
        if (reply && lost.things === this.attempt.things) this.turn({ ...lost, state: 'chosen' })
        return Boolean(reply)
      })
      return this.cancelling
    },

    /**
     * Leads from a placed order to its result, or to where it can be paid. One that was left on an earlier visit and is
     * over makes room for a new purchase. A page that is more than a checkout `stays` for one that is unpaid.
     */
    async resumePurchase(next: (payment: Payment) => string | void, { stays = false } = {}) {
      const { things, state, order } = this.attempt
      if (!order) return false
      const page = topPage()!
      const payment = await fetchPaymentStatus(order)
      // Another look was quicker.
      if (order !== this.attempt.order) return false
      if (page.isClosed) return true
      const { status } = payment
      const isOver = status === 'closed' || status === 'paid'
      const isPast = isOver && state === 'left'
      // An order that cannot be found must not stand in the way for ever.
      if (isPast || (!status && wasRequestRefused())) this.forget()
      if (isPast) this.attempt = newAttempt(things)
      else if (isOver || status === 'coming') this.end(next(payment), page)
      else if (!stays) this.showUnpaid(page)
      return !isPast
    },
    /** As long as the page has more to say, a reload must not find it ready for a second payment. */
    end(result: string | void, page: Page) {
      // Whatever was opened meanwhile, such as the login page: the way back never leads here again.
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
        // The pre-order that lets the lost order go would take this one for it.
        if (this.cancelling) await withLoading(this.cancelling)
        const before = this.attempt
        // Later than all that was asked before.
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
        // A reply without a payment has a code that tells why.
        if (!paid || paid.status || paid.reply) this.end(next(paid), page)
        // An order may come to its end before its payment could begin, and has nothing left to be paid.
        else await withLoading(this.resumePurchase(next, { stays: true }))
      })
    },
  }
}
