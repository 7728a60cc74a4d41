import { db } from '@/config/db'
import type { Cents } from '@/domain/money'
import { oneAtATime } from '@/domain/oneAtATime'
import { route } from '@/kit/route'
import { replace, topPage } from '@/kit/stack'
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
 * While a request has no answer, or an order no result, the purchase is kept on the device. Whoever loads the page
 * again, or leaves it and buys the same anew, goes on with it: no order is left behind that nobody knows of. Each
 * checkout names a purchase of its own: a meal that got lost says nothing of the goods bought next.
 */
export function placing(checkout: string) {
  return {
    ...oneAtATime(),
    content: '',
    startedAt: 0,
    /** The order that was placed. */
    order: '',

    /** Takes up the purchase of these things where it was left. */
    begin(things: unknown) {
      this.content = JSON.stringify(things)
      if (!this.recall()) this.beginAnew()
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

    /** Leads to the order that was placed before, if it still has to be paid. */
    async goesOn() {
      if (!this.order) return false
      const page = topPage()
      const standing = await standingOf(this.order)
      const isOver = standing === 'paid' || standing === 'closed'
      // An order that cannot be found must not stand in the way for ever.
      if (!standing) this.forget()
      if (isOver) this.beginAnew()
      else this.showUnpaid(page)
      return !isOver
    },
    showUnpaid(page = topPage()) {
      toast('订单已生成，请前往我的订单进行支付')
      replace(route('/pages/order/my_order', { type: 1 }), page)
    },

    place({ confirm, create, refused, renew, payment, next }: Steps) {
      return this.run(async () => {
        const page = topPage()
        const lead = (payment: Payment | null) => {
          this.forget()
          const result = next(payment)
          // Whatever was opened meanwhile, such as the login page: the way back never leads here again.
          if (result) replace(result, page)
        }
        /** An order may come to its end before its payment could begin, and has nothing left to be paid. */
        const hasEnded = async () => (await covered(standingOf(this.order))) === 'closed'
        this.recall()
        if (this.order)
          return (await hasEnded()) ? lead({ standing: 'closed', reply: false }) : this.showUnpaid(page)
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
        else if (await hasEnded()) lead({ ...paid, standing: 'closed' })
      })
    },
  }
}
