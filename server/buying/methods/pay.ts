import type { FastifyInstance } from 'fastify'
import { toYuan } from '../../../src/domain/money'
import { applyDueChanges } from '../dueChanges'
import { kindOf } from '../kinds'
import { findOrder, linesOf } from '../orders'
import { completePayment, startPayment } from '../payments'
import { paymentMethods } from '../wire'
import { refuse, Reply, type Handlers } from '../../call'
import { nextFault, PAYMENT_NOTICE, waitForFault } from '../../faults'
import { isSaveFailing, saveIfNeeded } from '../../snapshot'
import { store } from '../../store'
import { thisSecond } from '../../time'

export const pay: Handlers = {
  'payments.getlist': () => paymentMethods,

  'user.pay': (fields, call) => {
    const order = findOrder(call.requireUser(), fields.ids)
    if (!paymentMethods.some(({ code }) => code === fields.payment_code)) refuse('请选择支付方式')
    const start = kindOf(order).beforePayment?.(order, call.now) ?? {}
    if (start.code) return new Reply(null, start)
    const payment = startPayment(order, fields.payment_code, call.now)
    const info = {
      trade_no: payment.id,
      subject: linesOf(order)[0]!.name,
      total_amount: toYuan(payment.amount),
      notify_url: `${call.origin}/pay/${payment.id}`,
    }
    return new Reply(info, start)
  },
}

/** Returns the HTTP status. */
function handlePaymentNotice(id: string) {
  if (!store.payments.has(id)) return 404
  const now = thisSecond()
  // Cancels overdue orders first, since they must not accept the payment.
  applyDueChanges(now)
  const isDone = !isSaveFailing() && completePayment(id, now)
  // The payment cannot be saved now, so the notice has to be repeated.
  if (isSaveFailing() || !saveIfNeeded()) return 503
  return isDone ? 200 : 409
}

export function payRoutes(server: FastifyInstance) {
  server.post('/pay/:id', (request, reply) => {
    const { id } = request.params as { id: string }
    // The app sends this notice in place of the payment service. With a fault, the app gets its reply before the shop
    // knows of the payment.
    const fault = nextFault(PAYMENT_NOTICE)
    if (fault) void waitForFault(fault).then(() => handlePaymentNotice(id))
    const code = fault ? 200 : handlePaymentNotice(id)
    return reply.code(code).send({ paid: code === 200 })
  })
}
