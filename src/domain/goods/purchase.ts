import { Delivery } from '@/contract/delivery'
import { toYuan } from '../money'
import { chosenStep } from './teamPurchase'
import type { Offer } from './currentOffer'
import { findQuantityProblem } from './quantity'
import type { GoodsRecord } from './record'

interface Refused {
  problem: string
}

/** Source of the purchase, such as a live room or a film. */
export interface SellingContext {
  target_type?: string
  target_id?: number | string
}

function findPurchaseProblem(goods: GoodsRecord, offer: Offer, nums: number) {
  const { product } = goods
  if (goods.marketable !== 1 || product.marketable !== 1 || product.is_show !== 1) return '商品已下架'
  const short = findQuantityProblem(offer, nums)
  if (short) return short
  return goods.g_ship_method === Delivery.store && !goods.select_store ? '请选择门店' : ''
}

function contextQuery({ target_type, target_id }: SellingContext) {
  return target_type ? { target_type, target_id } : {}
}

/** Data to buy an item at once: the row that the checkout reads from `orderList`, and the query of its page. */
export function buyNow(
  goods: GoodsRecord,
  offer: Offer,
  nums: number,
  { isGift = false, ...context }: SellingContext & { isGift?: boolean } = {},
) {
  const problem = findPurchaseProblem(goods, offer, nums)
  if (problem) return { problem } satisfies Refused
  const isFlash = offer.kind === 'seckill'
  const price = toYuan(isFlash ? offer.price : offer.normal)
  return {
    orderList: [
      {
        ...goods,
        nums,
        merchant_id: goods.merchant_id || goods.product.merchant_id,
        product: { ...goods.product, price },
        ...(isFlash && { isBuy: true }),
      },
    ],
    query: { ...(isGift ? { is_gift: true } : offer.order), ...contextQuery(context) },
  }
}

/** Fields of the request `cart.add`. */
export function addToCart(goods: GoodsRecord, offer: Offer, nums: number) {
  const problem = findPurchaseProblem(goods, offer, nums)
  if (problem) return { problem } satisfies Refused
  const { o_ship_method, g_ship_method, select_store } = goods
  return {
    fields: {
      product_id: goods.product.id,
      nums,
      is_markup_sku: 0,
      ...((o_ship_method === Delivery.store || o_ship_method === Delivery.either) && {
        ship_method: g_ship_method,
      }),
      ...(g_ship_method === Delivery.store && { store_id: select_store!.id }),
      ...(offer.order?.is_original && { is_original: 1 }),
    },
  }
}

/** Record that the checkout of a team purchase reads from `goods_detail`. */
export function startGroupBuy(goods: GoodsRecord, offer: Offer, nums: number) {
  const problem = chosenStep(goods) ? findPurchaseProblem(goods, offer, nums) : '请选择规格'
  if (problem) return { problem } satisfies Refused
  return { goods_detail: { ...goods, nums } }
}
