import { watch } from 'vue'
import { db } from '@/config/db'
import type { Cents } from '@/domain/money'
import { oneAtATime } from '@/domain/oneAtATime'
import { route } from '@/kit/route'
import { replace, topPage, type Page } from '@/kit/stack'
import { toast, wasRefused } from '@/kit/ui'
import { covered } from './covered'
import { payOrder, standingOf, type Payment } from './payment'

const KEY = 'placed'
const kept = () => db.get(KEY) || {}

/** Something was paid by another road: the same things bought again are a new purchase. */
export const forgetPlaced = () => db.del(KEY)

interface Refusal {
  msg: string
  /** The order that holds these goods already. */
  placed_order_id?: string
}

interface Steps {
  /** Tells what is missing and asks the last questions. False: the shopper thinks again. */
  confirm(): boolean | Promise<boolean>
  /** Sends the order with `startedAt` as its `init_ts`: however often that is done, it leads to one order. */
  create(): Promise<{ data: { order_id: string } | Refusal } | false>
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
 * checkout names a purchase of its own: a meal that got lost says nothing of the goods bought next.
 */
export function placing(checkout: string) {
  return {
    ...oneAtATime(),
    content: '',
    startedAt: 0,
    /** The order that was placed. */
    order: '',
    /** The order that another visit has left. Its result is not what somebody comes for who buys the same again. */
    earlier: '',

    /** Takes up the purchase of these things where it was left. */
    begin(things: unknown) {
      this.content = JSON.stringify(things)
      if (!this.recall()) this.beginAnew()
      if (!topPage()?.isRestored) this.earlier = this.order
    },
    /** Another window may have gone further. */
    recall() {
      const known = kept()[checkout]
      const isSame = known?.content === this.content
      if (isSame) Object.assign(this, known)
      return isSame
    },
    beginAnew() {
      this.startedAt = Math.floor(Date.now() / 1000)
      this.order = ''
    },
    keep(order: string) {
      const { content, startedAt } = this
      this.order = order
      db.set(KEY, { ...kept(), [checkout]: { content, startedAt, order } })
    },
    forget() {
      db.set(KEY, { ...kept(), [checkout]: undefined })
    },

    /** An order was sent, and nobody knows what became of it. */
    hasLost: () => kept()[checkout]?.order === '',
    /** When the purchase of that order began. It may be another than this one. */
    lostAt: () => kept()[checkout]?.startedAt,

    /** How the order stands. One that is closed, or was paid on an earlier visit, makes room for a new purchase. */
    async look() {
      const { order } = this
      const payment = await standingOf(order)
      const { standing } = payment
      // Another look was quicker.
      if (order !== this.order) return payment
      const isOver = standing === 'closed' || (standing === 'paid' && order === this.earlier)
      // An order that cannot be found must not stand in the way for ever.
      if (isOver || !standing) this.forget()
      if (isOver) this.beginAnew()
      return payment
    },
    /**
     * Leads to the order that was placed before: to its result, or to where it can be paid. A page that is more than
     * a checkout `stays` for one that is unpaid.
     */
    async goesOn(next: (payment: Payment) => string | void, { stays = false } = {}) {
      const { order } = this
      if (!order) return false
      const page = topPage()!
      const payment = await this.look()
      if (order !== this.order) return false
      if (page.isClosed) return true
      if (payment.standing === 'paid') this.end(next(payment), page)
      else if (!stays) this.showUnpaid(page)
      return true
    },
    /** As long as the page has more to say, a reload must not find it ready for a second payment. */
    end(result: string | void, page: Page) {
      // Whatever was opened meanwhile, such as the login page: the way back never leads here again.
      if (result) replace(result, page)
      if (page.isClosed) this.forget()
      else watch(() => page.isClosed, this.forget, { once: true, flush: 'sync' })
    },
    showUnpaid(page = topPage()) {
      toast('订单已生成，请前往我的订单进行支付')
      replace(route('/pages/order/my_order', { type: 1 }), page)
    },

    place({ confirm, create, refused, renew, payment, next }: Steps) {
      return this.run(async () => {
        const page = topPage()!
        const lead = (payment: Payment | null) => this.end(next(payment), page)
        /** An order may come to its end before its payment could begin, and has nothing left to be paid. */
        const ends = async () => {
          const payment = await covered(standingOf(this.order))
          const isOver = payment.standing === 'paid' || payment.standing === 'closed'
          if (isOver) lead(payment)
          return isOver
        }
        this.recall()
        if (this.order && this.order === this.earlier) await covered(this.look())
        if (this.order) return (await ends()) || this.showUnpaid(page)
        if (!(await confirm())) return
        this.keep('')
        const reply = await covered(create(), '提交中')
        if (!reply) return wasRefused() && renew?.()
        if (!('order_id' in reply.data)) {
          this.forget()
          return refused(reply.data)
        }
        this.keep(reply.data.order_id)
        const paid = payment ? await payOrder(this.order, payment.code, payment.agreed) : null
        // A reply without a payment has a code that tells why.
        if (!paid || paid.standing || paid.reply) lead(paid)
        else await ends()
      })
    },
  }
}
