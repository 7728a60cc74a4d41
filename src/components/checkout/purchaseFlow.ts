import { watch } from 'vue'
import { db, STORAGE_FULL } from '@/config/db'
import type { SavedPurchase } from '@/config/stored'
import type { Cents } from '@/domain/money'
import { oneAtATime } from '@/domain/oneAtATime'
import { preparePayment } from '@/kit/pay'
import { route } from '@/kit/route'
import { replace, topPage, type Page } from '@/kit/stack'
import { toast, wasRequestRefused } from '@/kit/ui'
import { withLoading } from './withLoading'
import { payOrder, fetchPaymentStatus, type Payment } from './payment'

const STORAGE_KEY = 'placed'

/** Seconds after which an unpaid order is closed at the latest. */
const UNPAID_TIME = 3600

const savedPurchases = () => db.get(STORAGE_KEY) || {}

/** Call this after a payment outside the checkouts: buying the same goods again is then a new purchase. */
export const clearPendingPurchases = () => db.del(STORAGE_KEY)

const newPurchase = (things: string): SavedPurchase => ({ things, startedAt: 0, state: 'chosen' })

interface Refusal {
  msg: string
  /** Id of an order that already contains some of the goods. */
  placed_order_id?: string
}

interface Steps {
  /** Resolves to true if the order can be sent. */
  confirm(): boolean | Promise<boolean | undefined>
  /**
   * Sends the order with `startedAt` as its `init_ts`. A repeated request with the same value creates no second order,
   * unless the first one was cancelled.
   */
  create(startedAt: number): Promise<{ data: { order_id: string } | Refusal } | false>
  onRefused(refusal: Refusal): unknown
  /** Called instead of `onRefused` if a toast has shown the refusal: the data of the checkout may be outdated. */
  reload?(): unknown
  /**
   * The payment method, empty if none is chosen yet, and the amount that the user has seen. Undefined if the order is
   * paid later.
   */
  payment?: { code: string; agreed?: Cents }
  /** Returns the page that replaces this one, or nothing if the checkout opens the next page itself. */
  next(payment: Payment | null): string | void
}

/**
 * Places an order, and starts its payment unless it is paid later. Kept in the data of a checkout.
 *
 * The purchase is saved on the phone. If the user reloads the page, or leaves it and buys the same goods again, an open
 * purchase is resumed, so that no unknown order is left behind. Each checkout saves its own purchase: a lost order of a
 * meal has nothing to do with the goods that are bought next.
 */
export function purchaseFlow(checkout: string) {
  return {
    ...oneAtATime(),
    purchase: newPurchase(''),
    /** The pre-order that cancels a lost order, while its request is running. */
    cancelling: undefined as Promise<boolean> | undefined,

    /** Loads the saved purchase of these goods, or begins a new one. */
    start(things: unknown) {
      preparePayment()
      this.purchase = newPurchase(JSON.stringify(things))
      const known = savedPurchases()[checkout]
      // If another phone has paid its order, the server would return that order instead of a new one.
      if (known && !known.order && known.startedAt < Date.now() / 1000 - UNPAID_TIME) this.save(undefined)
      // This page cannot get the reply.
      else if (known?.state === 'sent') this.save({ ...known, state: 'lost' })
      this.loadSaved()
      const { purchase } = this
      if (purchase.order && !topPage()?.isRestored) this.purchase = { ...purchase, state: 'left' }
    },
    /**
     * Time for a price request, in seconds. It must differ from `startedAt`, which identifies the purchase: the server
     * would cancel its order.
     */
    priceTime() {
      const now = Math.floor(Date.now() / 1000)
      return now === this.purchase.startedAt ? now - 1 : now
    },
    /** Loads the saved purchase of these goods, which an earlier visit or another window may have continued. */
    loadSaved() {
      const known = savedPurchases()[checkout]
      const { things, startedAt, order } = this.purchase
      if (known?.things !== things) return
      if (known.startedAt !== startedAt || known.order !== order) this.purchase = known
    },
    save(attempt: SavedPurchase | undefined) {
      const isSaved = db.set(STORAGE_KEY, { ...savedPurchases(), [checkout]: attempt })
      // After a reload the same goods could be bought twice.
      if (attempt && !isSaved) toast(STORAGE_FULL)
    },
    setPurchase(attempt: SavedPurchase) {
      this.purchase = attempt
      this.save(attempt)
    },
    /** Keeps a purchase that another window has saved since. */
    clearSaved() {
      if (savedPurchases()[checkout]?.startedAt === this.purchase.startedAt) this.save(undefined)
    },

    /** Whether an order may exist whose reply was lost. */
    hasLostOrder: () => savedPurchases()[checkout]?.state === 'lost',

    /**
     * Cancels an order of these goods whose reply was lost, because it holds them, coupons and the red packet: a
     * pre-order with its `startedAt` does that. Resolves to false if the pre-order failed or was refused.
     *
     * An order that is paid later holds nothing and cannot be cancelled. It stays lost, so that the checkout can show it
     * before the user orders again.
     */
    cancelLostOrder(preOrder: (startedAt: number) => Promise<unknown>): Promise<boolean> {
      const lost = savedPurchases()[checkout]
      if (lost?.state !== 'lost' || lost.isPaidLater) return Promise.resolve(true)
      this.cancelling ??= preOrder(lost.startedAt).then((reply) => {
        this.cancelling = undefined
        // If the lost order was for other goods, it may still exist.
        if (reply && lost.things === this.purchase.things) this.setPurchase({ ...lost, state: 'chosen' })
        return Boolean(reply)
      })
      return this.cancelling
    },

    /**
     * Opens the result of an order that was placed before, or the list of unpaid orders. If an order from an earlier
     * visit is paid or closed, a new purchase starts instead. With `stays`, the page stays open for an unpaid order.
     */
    async resumePurchase(next: (payment: Payment) => string | void, { stays = false } = {}) {
      const { things, state, order } = this.purchase
      if (!order) return false
      const page = topPage()!
      const payment = await fetchPaymentStatus(order)
      // Another call was faster.
      if (order !== this.purchase.order) return false
      if (page.isClosed) return true
      const { status } = payment
      const isOver = status === 'closed' || status === 'paid'
      const isPast = isOver && state === 'left'
      // An order that cannot be found must not block the checkout for ever.
      if (isPast || (!status && wasRequestRefused())) this.clearSaved()
      if (isPast) this.purchase = newPurchase(things)
      else if (isOver || status === 'coming') this.finish(next(payment), page)
      else if (!stays) this.openOrders(page)
      return !isPast
    },
    /** Clears the saved purchase only when the page has closed: after a reload it could be paid twice. */
    finish(result: string | void, page: Page) {
      // Replaces this page even if another one, such as the login page, was opened above it: going back must not lead
      // here.
      if (result) replace(result, page)
      if (page.isClosed) this.clearSaved()
      else
        watch(
          () => page.isClosed,
          () => this.clearSaved(),
          { once: true, flush: 'sync' },
        )
    },
    openOrders(page: Page) {
      toast('订单已生成，请前往我的订单进行支付')
      replace(route('/pages/order/my_order', { type: 1 }), page)
    },

    place({ confirm, create, onRefused, reload, payment, next }: Steps) {
      return this.run(async () => {
        const page = topPage()!
        this.loadSaved()
        if (await withLoading(this.resumePurchase(next))) return
        if (!(await confirm())) return
        // The pre-order that cancels the lost order could also cancel this one.
        if (this.cancelling) await withLoading(this.cancelling)
        const before = this.purchase
        // Rounded up, so that a new purchase begins later than the price requests before it.
        const startedAt = before.startedAt || Math.ceil(Date.now() / 1000)
        const sent: SavedPurchase = { ...before, startedAt, state: 'sent', isPaidLater: !payment }
        this.setPurchase(sent)
        const reply = await withLoading(create(startedAt), '提交中')
        if (!reply) {
          const isRefused = wasRequestRefused()
          this.setPurchase(isRefused ? before : { ...sent, state: 'lost' })
          return isRefused && reload?.()
        }
        if (!('order_id' in reply.data)) {
          this.setPurchase(before)
          return onRefused(reply.data)
        }
        const order = reply.data.order_id
        this.setPurchase({ ...sent, state: 'placed', order })
        const paid = payment ? await payOrder(order, payment.code || 'wechatpay', payment.agreed) : null
        // A reply without a payment has a `code` for the reason.
        if (!paid || paid.status || paid.reply) this.finish(next(paid), page)
        // The order may have been closed before its payment could start.
        else await withLoading(this.resumePurchase(next, { stays: true }))
      })
    },
  }
}
