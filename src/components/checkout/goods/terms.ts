import { api } from '@/config/api'
import { toCents, toYuan } from '@/domain/money'
import type { OrderRow } from '@/domain/order/orderList'
import type { Purchase } from '@/domain/order/purchaseKinds'
import { modal } from '@/kit/ui'

/** Text with the deposit and the balance of a presale, or with the price in points. */
export function termsOf({ presale, vomo_point, nums }: OrderRow) {
  if (vomo_point) return `需使用${vomo_point}积分`
  if (!presale) return ''
  const { deposit, price, expend = 0 } = presale.price
  const balance = toCents(price) - (toCents(expend) || toCents(deposit))
  return `定金￥${toYuan(toCents(deposit) * nums)}，尾款￥${toYuan(balance * nums)}`
}

export const confirmDeposit = () =>
  modal({
    title: '定金不可退',
    content: '预售商品定金不支持退款\n同意后可继续下单',
    cancelText: '我再想想',
    confirmText: '同意下单',
  })

/** Fetches a line with its current deposit or price in points. Resolves to false if the request failed. */
export async function fetchOrderRow({ isDeposit }: Purchase, row: OrderRow): Promise<OrderRow | false> {
  if (isDeposit) {
    const reply = await api.goods_getproductinfo({ product_id: row.products.id })
    return reply && { ...row, presale: reply.data.presale ?? row.presale }
  }
  const reply = await api.v2point_detail({ id: String(row.award_id) })
  return reply && { ...row, vomo_point: reply.data.point }
}
