import { api } from '@/config/api'
import type { RequestOf } from '@/contract'
import { orderDetails } from '@/domain/order/details'

/** Resolves to the order in the form that pages use, or to false if the request failed. */
export async function fetchOrder(request: RequestOf<'order.details'>) {
  const reply = await api.order_details(request)
  return reply && { ...reply, data: orderDetails(reply.data) }
}
