import type { OrderedProduct, OrderedShop, OrderRequest } from '../../src/contract/v2order'
import { chooseForPlatform, chooseForShop } from '../../src/domain/coupon/choice'
import {
  noCoupons,
  settlePlatform,
  usableCoupons,
  type CouponChoice,
  type StackLine,
  type UsableCoupon,
} from '../../src/domain/coupon/stacking'
import { Delivery } from '../../src/contract/delivery'
import { split, sum, toYuan } from '../../src/domain/money'
import { OrderStatus, OrderType } from '../../src/contract/codes'
import { redPacketDeduction } from '../../src/domain/redPacket'
import { isPhoneNumber } from '../../src/domain/text'
import { refuse } from '../call'
import { store, type Goods, type Sku, type User } from '../store'
import { copiesOf, isInWindow, isUsable, scopedProduct, userCoupon } from './coupons'
import { canReach, freightOf } from './freight'
import { entries, idList, text, whole } from './input'
import { checkAddOns } from './markup'
import type { Address, Invoice, Supply, Way } from './records'
import { left, limitOf, termsOf, wayOf } from './terms'

export interface DraftLine {
  sku: Sku
  goods: Goods
  nums: number
  price: number
  supply: Supply
  isAddOn: boolean
  way: Way
  /** Where and by whom it is collected. */
  store: { id: number; mobile: string } | null
  cartId: number
  /** What is left to pay of it, and what was taken off on the way there. */
  rest: number
  shopOff: number
  platformOff: number
  redPacketOff: number
}

export interface DraftShop {
  merchantId: number
  lines: DraftLine[]
  freight: number
  memo: string
  invoice?: Invoice
}

/** An order as the backend understands and prices it. Nothing of it is kept yet. */
export interface Draft {
  type: number
  shops: DraftShop[]
  address: Address | null
  couponIds: number[]
  redPacket: number
}

const linesOf = (draft: Pick<Draft, 'shops'>) => draft.shops.flatMap((shop) => shop.lines)

function readLine(shop: OrderedShop, product: OrderedProduct, request: OrderRequest, now: number): DraftLine {
  const sku = store.skus.get(Number(product.product_id)) ?? refuse('商品已下架')
  const goods = store.goods.get(sku.goodsId)!
  if (goods.merchantId !== Number(shop.merchant_id)) refuse('商品信息有变化，请返回重新下单')
  if (!goods.onSale) refuse(`“${goods.name}”已下架`)
  const nums = whole(product.nums, '请填写正确的购买数量')
  const isAddOn = Number(product.is_markup_sku) === 1
  const addOn = isAddOn
    ? store.markups.get(Number(product.markup_id))?.offers.find((offer) => offer.skuId === sku.id)
    : undefined
  if (isAddOn && !addOn) refuse(`“${goods.name}”的换购活动已结束`)
  const terms = addOn
    ? { price: addOn.price, supply: 'stock' as const }
    : termsOf(goods, sku, Number(request.order_type), now)
  const way = wayOf(goods, product.ship_method)
  return {
    ...terms,
    sku,
    goods,
    nums,
    isAddOn,
    way,
    store: way === Delivery.store ? readStore(goods, product, request) : null,
    cartId: Number(product.cart_id) || 0,
    rest: terms.price * nums,
    shopOff: 0,
    platformOff: 0,
    redPacketOff: 0,
  }
}

function readStore(goods: Goods, product: OrderedProduct, request: OrderRequest) {
  return {
    id: Number(product.store_id ?? request.store_id) || 0,
    mobile: text(product.verify_mobile ?? request.verify_mobile, 11),
  }
}

function readInvoice({ tax_type, tax_name, tax_code, tax_email }: OrderedShop): Invoice | undefined {
  const type = Number(tax_type)
  if (type !== 2 && type !== 3) return undefined
  return { type, title: text(tax_name, 100), code: text(tax_code, 30), email: text(tax_email, 100) }
}

/** Reads an order and refuses goods that cannot be had. */
export function readOrder(request: OrderRequest, user: User, now: number): Draft {
  const shops = entries(request.goodsinfo).map((shop) => ({
    merchantId: Number(shop.merchant_id),
    lines: entries(shop.products).map((product) => readLine(shop, product, request, now)),
    freight: 0,
    memo: text(shop.memo, 100),
    invoice: readInvoice(shop),
  }))
  const draft: Draft = {
    type: Number(request.order_type),
    shops: shops.filter((shop) => shop.lines.length),
    address:
      store.addresses.find((one) => one.userId === user.id && one.id === Number(request.uship_id)) ?? null,
    couponIds: [],
    redPacket: 0,
  }
  const lines = linesOf(draft)
  if (!lines.length) refuse('请选择要购买的商品')
  if (lines.some((line) => line.supply === 'presale')) {
    if (lines.length > 1) refuse('预售商品请单独购买')
    draft.type = OrderType.presale
  }
  checkSupply(lines, user)
  checkAddOns(lines)
  return draft
}

function checkSupply(lines: DraftLine[], user: User) {
  for (const { sku, goods, supply } of lines) {
    const same = lines.filter((line) => line.sku === sku)
    const asked = sum(same.map((line) => line.nums))
    if (asked > left(sku, supply)) refuse(`“${goods.name}”库存不足`)
    const limit = limitOf(sku, supply)
    if (limit && asked + boughtBefore(user.id, sku, supply) > limit)
      refuse(`“${goods.name}”每人限购${limit}件`)
  }
}

const GIVEN_BACK: number[] = [OrderStatus.cancelled, OrderStatus.closed]

function boughtBefore(userId: number, sku: Sku, supply: Supply) {
  const parts = store.orders.filter((order) => order.userId === userId).flatMap((order) => order.parts)
  const lines = parts.filter((part) => !GIVEN_BACK.includes(part.status)).flatMap((part) => part.lines)
  return sum(lines.map((line) => (line.skuId === sku.id && line.supply === supply ? line.nums : 0)))
}

/** By merchant, the SKUs that cannot be sent to the address. */
export function undeliverable({ shops, address }: Draft): Record<string, number[]> {
  const found = shops.map(({ merchantId, lines }) => {
    const unreachable = lines.filter(
      (line) => address && line.way === Delivery.parcel && !canReach(line.goods, address.areaId),
    )
    return [merchantId, unreachable.map((line) => line.sku.id)] as const
  })
  return Object.fromEntries(found.filter(([, skus]) => skus.length))
}

/** Whether the order may use coupons and the red packet. A flash sale is cheap enough for coupons. */
export const allowsCoupons = ({ type }: Draft) => type !== OrderType.flashSale && type !== OrderType.presale
export const allowsRedPacket = ({ type }: Draft) => type !== OrderType.presale

/** Completes what the shopper chose: delivery, freight, coupons, red packet. Refuses what does not hold. */
export function priceOrder(draft: Draft, request: OrderRequest, user: User, now: number) {
  checkDelivery(draft)
  for (const shop of draft.shops) {
    const isShipped = shop.lines.some((line) => line.way === Delivery.parcel)
    if (isShipped && draft.type !== OrderType.flashSale && draft.address)
      shop.freight = freightOf(
        shop.merchantId,
        draft.address.areaId,
        sum(shop.lines.map((line) => line.rest)),
      )
  }
  takeCouponsOff(draft, request, user, now)
  if (request.is_use_red_pck && allowsRedPacket(draft)) takeRedPacketOff(draft, user)
}

function checkDelivery(draft: Draft) {
  const lines = linesOf(draft)
  for (const { goods, store: chosen } of lines) {
    if (!chosen) continue
    if (!goods.storeIds.includes(chosen.id)) refuse('请选择门店地址')
    if (!isPhoneNumber(chosen.mobile)) refuse('请正确填写手机号')
  }
  if (draft.type === OrderType.gift) draft.address = null
  else if (lines.some((line) => line.way === Delivery.parcel) && !draft.address) refuse('请添加地址')
  if (Object.keys(undeliverable(draft)).length) refuse('部分商品无法配送至该地址，请更换后再试')
}

const stackLine = ({ goods, price, nums, isAddOn }: DraftLine): StackLine => ({
  products: { ...scopedProduct(goods), price: toYuan(price) },
  nums,
  is_markup_sku: isAddOn ? 1 : 0,
})

const UNUSABLE = '优惠券不可用，请重新选择'

function takeCouponsOff(draft: Draft, request: OrderRequest, user: User, now: number) {
  const lines = linesOf(draft)
  const stackLines = lines.map(stackLine)
  const held = copiesOf(user.id).filter((one) => isUsable(one, now))

  /** The coupons of these ids, as far as they may be used together. */
  function choose(
    ids: number[],
    add: (choice: CouponChoice, coupon: UsableCoupon) => CouponChoice,
    merchantId: number,
  ) {
    const records = held.filter((one) => ids.includes(one.id)).map((one) => userCoupon(one, now))
    const usable = usableCoupons(stackLines, records).filter(
      ({ record }) =>
        record.merchant_id === merchantId &&
        record.coupon.merchant_type === 0 &&
        isInWindow(record.coupon, now),
    )
    const choice = usable.reduce(add, noCoupons())
    return choice.coupons.length === new Set(ids).size ? choice : refuse(UNUSABLE)
  }

  const shops = entries(request.goodsinfo).map((shop) =>
    choose(idList(shop.coupon_ids), chooseForShop, Number(shop.merchant_id)),
  )
  const platform = choose(idList(request.platform_coupon_ids), chooseForPlatform, 0)
  const ofShops = shops.flatMap((shop) => shop.coupons)
  const all = [...ofShops, ...platform.coupons]
  if (!all.length) return
  if (!allowsCoupons(draft)) refuse(UNUSABLE)
  if (settlePlatform(stackLines, shops, platform, platform.coupons).dropped)
    refuse('优惠金额异常，无法使用平台券')

  for (const coupon of all) {
    const covered = lines.map((line, index) => (coupon.covers(stackLines[index]!.products) ? line.rest : 0))
    if (sum(covered) <= coupon.discount) refuse(UNUSABLE)
    const shares = split(coupon.discount, covered)
    const kind = ofShops.includes(coupon) ? 'shopOff' : 'platformOff'
    lines.forEach((line, index) => takeOff(line, kind, shares[index]!))
  }
  draft.couponIds = all.map(({ record }) => record.id)
}

function takeOff(line: DraftLine, kind: 'shopOff' | 'platformOff' | 'redPacketOff', amount: number) {
  line[kind] += amount
  line.rest -= amount
}

function takeRedPacketOff(draft: Draft, user: User) {
  const rests = draft.shops.map((shop) => sum(shop.lines.map((line) => line.rest)))
  draft.redPacket = redPacketDeduction(user.redPacket, sum(rests), rests.length)
  const byShop = split(
    draft.redPacket,
    rests.map((rest) => Math.max(0, rest - 1)),
  )
  draft.shops.forEach(({ lines }, at) => {
    const shares = split(
      byShop[at]!,
      lines.map((line) => line.rest),
    )
    lines.forEach((line, index) => takeOff(line, 'redPacketOff', shares[index]!))
  })
}
