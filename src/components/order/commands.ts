import { withLoading } from '@/components/checkout/withLoading'
import { api } from '@/config/api'
import { navigateTo } from '@/config/common/navigation'
import { db } from '@/config/db'
import type { OrderLine, OrderState } from '@/contract/order'
import type { SubOrder } from '@/domain/order/details'
import { piecesOf } from '@/domain/order/pieces'
import type { Yuan } from '@/domain/money'
import { copyText } from '@/kit/clipboard'
import { route } from '@/kit/route'
import { modal, toast } from '@/kit/ui'

type OrderRef = Pick<OrderState, 'order_id' | 'merchant_id'>

/** Shows the loading indicator during the request, and resolves to whether it succeeded. */
export const submitRequest = async (request: Promise<unknown>) => Boolean(await withLoading(request))

/** An order that was cancelled before the payment is deleted as a whole, any other by the part of one shop. */
export async function deleteOrder({ order_id, merchant_id }: Partial<OrderRef> & Pick<OrderRef, 'order_id'>) {
  return (
    (await modal({ content: '确认删除此订单' })) &&
    submitRequest(api.order_del({ order_ids: order_id, merchant_id }))
  )
}

export async function confirmReceipt({ order_id, merchant_id }: OrderRef) {
  return (
    (await modal({ title: '温馨提示', content: '确认商品已到货？' })) &&
    submitRequest(api.order_confirm({ order_id, merchant_id }))
  )
}

/** The parcel page reads the order from storage. */
export function trackParcels(order: SubOrder) {
  const { logi_code: code, logi_no: no } = order.delivery[0]!
  db.set('order_Data', order)
  navigateTo(route('/pages/order/logistics', { code, no }))
}

interface OrderCard extends Pick<OrderState, 'order_id' | 'merchant_id' | 'merchant_name'> {
  products: Pick<OrderLine, 'nums' | 'image_url'>[]
}

/** Offers to send a card of the order. */
export function openOrderChat(order: OrderCard, price: Yuan) {
  const { order_id, merchant_id, merchant_name, products } = order
  db.set('orderMsg', {
    order_sn: order_id,
    num: piecesOf(products),
    price,
    imgs: products.map((line) => line.image_url),
  })
  navigateTo(
    route('/b2b/customer_service/customer_service_chat', { type: 'order', id: merchant_id, merchant_name }),
  )
}

export async function copy(text: string) {
  toast((await copyText(text)) ? '已复制' : '复制失败')
}
