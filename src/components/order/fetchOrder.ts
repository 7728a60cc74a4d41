import { api } from '@/config/api'
import type { RequestOf } from '@/contract'
import { orderDetails } from '@/domain/order/details'

/** Asks for an order as pages show it. Gives false where it could not be had. */
export async function fetchOrder(asked: RequestOf<'order.details'>) {
  const reply = await api.order_details(asked)
  return reply && { ...reply, data: orderDetails(reply.data) }
}
