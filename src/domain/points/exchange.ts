import { Delivery } from '@/contract/delivery'
import type { PointGoods, PointRow } from '@/contract/v2point'
import { readGoods } from '../goods/record'
import { toYuan, toCents } from '../money'
import type { StoredRow } from '../order/orderList'

const PARCEL = 0
export const COUPON = 1

export type PointOffer = ReturnType<typeof readOffer>

export const readOffer = (reply: PointGoods) => ({
  ...reply,
  point: reply.point ?? 0,
  remark: reply.remark ?? '',
  balance: reply.user_info?.point ?? 0,
  goods: reply.type !== COUPON && reply.goods_info?.data ? readGoods(reply.goods_info.data) : null,
})

/**
 * Text of the button on a card, and whether the offer is available. For guests `balance` is null, and all offers look
 * available.
 */
export function offerLabel({ stock, point }: Pick<PointRow, 'stock' | 'point'>, balance: number | null) {
  if (balance === null) return { text: '去兑换', isOpen: true }
  if (stock <= 0) return { text: '无库存', isOpen: false }
  return balance < point ? { text: '积分不足', isOpen: false } : { text: '去兑换', isOpen: true }
}

/** Like `offerLabel`, for the page of the offer. */
export function exchangeLabel(offer: PointOffer, isLogin: boolean) {
  const { id_limit, exchange_count, balance } = offer
  if (isLogin && id_limit && exchange_count >= id_limit) return { text: '已兑换', isOpen: false }
  const { text, isOpen } = offerLabel(offer, isLogin ? balance : null)
  return isOpen ? { text: '立即兑换', isOpen } : { text, isOpen }
}

export function unavailableReason({ balance, point, stock, exchange_count, id_limit }: PointOffer) {
  if (balance < point) return '你的积分不足'
  if (stock <= 0) return '库存不足'
  return id_limit && exchange_count >= id_limit ? '兑换次数已达上限' : ''
}

export const moneyText = ({ pay }: Pick<PointRow, 'pay'>) => `${toYuan(toCents(pay))}元`

/** Row for the checkout: one piece for `point` points and `pay` yuan. */
export function exchangeRow({ id, type, point, pay, goods }: PointOffer): StoredRow {
  const { product, id: goodsId, store_lists } = goods!
  return {
    id: goodsId,
    nums: 1,
    ship_method: type === PARCEL ? Delivery.parcel : Delivery.store,
    product: { ...product, price: pay },
    select_store: store_lists[0] ?? null,
    award_id: id,
    vomo_point: point,
  }
}
