import { Delivery } from '../../../src/contract/delivery'
import type { OrderedProduct, OrderedShop, OrderRequest } from '../../../src/contract/v2order'
import { sum } from '../../../src/domain/money'
import { piecesOf } from '../../../src/domain/order/pieces'
import { isPhoneNumber } from '../../../src/domain/text'
import { refuse } from '../../call'
import { store, type Goods, type Sku } from '../../store'
import { findAddress } from '../addresses'
import { boughtPieces, checkUserLimit, findCartLine, checkSupplies, MAX_UNPAID_PIECES } from '../buyer'
import { canShipTo, freightOf } from '../freight'
import { readEntries, readIds, readText, readPositiveInteger } from '../input'
import { checkAddOns, hasOnlyAddOns, withEarnedAddOns } from '../markup'
import { lineAmount } from '../orders'
import {
  NEW_LINE,
  type Address,
  type Invoice,
  type OrderLine,
  type SupplyUnits,
  type DeliveryMethod,
} from '../records'
import { hasFreight, deliveryMethodOf } from '../terms'
import type { OrderInput } from './kind'

interface Terms {
  price: number
  takes: SupplyUnits[]
  limit: number
  /** Whether the limit applies to all SKUs of the goods together. */
  limitsGoods?: true
  /** Only pieces that were ordered since this time count towards the limit. */
  limitedSince?: number
}

export interface DraftLine extends Omit<OrderLine, 'id'> {
  sku: Sku
  goods: Goods
  way: DeliveryMethod
  /** Maximum number of pieces for one user; 0 for no limit. */
  limit: number
  limitsGoods?: true
  limitedSince?: number
  /** The store where the goods are collected, and the mobile number of the person who collects them. */
  store?: { id: number; mobile: string }
}

/** Removes the fields that the lines of an order do not have. */
export const orderLine = ({
  sku: _,
  goods: _goods,
  way: _way,
  limit: _limit,
  limitsGoods: _goodsLimit,
  limitedSince: _since,
  store: _store,
  ...line
}: DraftLine) => line

export interface DraftShop {
  merchantId: number
  lines: DraftLine[]
  freight: number
  memo: string
  invoice?: Invoice
  /** Ids of the user's copies of the chosen coupons of the shop, see `HeldCoupon`. */
  coupons: number[]
}

/** An order of goods that is being checked and priced. Nothing of it is saved yet. */
export interface Draft {
  shops: DraftShop[]
  address: Address | null
}

export const linesOf = ({ shops }: Draft) => shops.flatMap((shop) => shop.lines)

export const fromStock = ({ id }: Sku): SupplyUnits => ({ from: 'stock', id, units: 1 })

export type ReadTerms = (goods: Goods, sku: Sku, input: OrderInput) => Terms

/** Terms of an add-on in its activity; undefined if there is no such offer. */
function addOnTerms(sku: Sku, { markup_id }: OrderedProduct): Terms | undefined {
  const offer = store.markups.get(Number(markup_id))?.offers.find(({ skuId }) => skuId === sku.id)
  return offer && { price: offer.price, takes: [fromStock(sku)], limit: 0 }
}

function readLine(
  shop: OrderedShop,
  product: OrderedProduct,
  input: OrderInput,
  readTerms: ReadTerms,
): DraftLine {
  const sku = store.skus.get(Number(product.product_id)) ?? refuse('商品已下架')
  const goods = store.goods.get(sku.goodsId)!
  const { name } = goods
  if (goods.merchantId !== Number(shop.merchant_id)) refuse('商品信息有变化，请返回重新下单')
  if (!goods.onSale) refuse(`“${name}”已下架`)
  const nums = readPositiveInteger(product.nums, '请填写正确的购买数量')
  const isAddOn = Number(product.is_markup_sku) === 1
  const terms = isAddOn
    ? (addOnTerms(sku, product) ?? refuse(`“${name}”的换购活动已结束`))
    : readTerms(goods, sku, input)
  const cartId = Number(product.cart_id)
  const way = deliveryMethodOf(goods, product.ship_method)
  return {
    sku,
    goods,
    way,
    ...(way === Delivery.store && { store: readStore(product, input.request) }),
    skuId: sku.id,
    goodsId: goods.id,
    name,
    image: sku.image,
    spec: sku.specs.join(' '),
    ...terms,
    nums,
    ...NEW_LINE,
    isAddOn,
    ...(cartId && { cartLine: findCartLine(input, cartId, sku.id, nums) }),
  }
}

function readStore(product: OrderedProduct, request: OrderRequest) {
  return {
    id: Number(product.store_id ?? request.store_id) || 0,
    mobile: readText(product.verify_mobile ?? request.verify_mobile, 11),
  }
}

function readInvoice({ tax_type, tax_name, tax_code, tax_email }: OrderedShop): Invoice | undefined {
  const type = Number(tax_type)
  if (type !== 2 && type !== 3) return undefined
  return {
    type,
    title: readText(tax_name, 100),
    code: readText(tax_code, 30),
    email: readText(tax_email, 100),
  }
}

function checkLimits(lines: DraftLine[], input: OrderInput) {
  for (const { name, skuId, goodsId, limit, limitsGoods, limitedSince } of lines) {
    if (!limit) continue
    const isSame = (line: Pick<OrderLine, 'skuId' | 'goodsId'>) =>
      limitsGoods ? line.goodsId === goodsId : line.skuId === skuId
    const pieces = piecesOf(lines.filter(isSame))
    const bought = boughtPieces(input, input.type, isSame, limitedSince)
    const note = bought.length ? `，您已下单${piecesOf(bought)}件` : ''
    checkUserLimit(pieces, limit, `“${name}”每人限购${limit}件${note}`, bought)
  }
}

/** Maximum number of lines in an order, because every line is compared with all others. */
const MAX_LINES = 100

export function readDraft(input: OrderInput, readTerms: ReadTerms): Draft {
  const { request, user } = input
  const requestedShops = readEntries(request.goodsinfo)
  if (sum(requestedShops.map(({ products }) => readEntries(products).length)) > MAX_LINES)
    refuse(`一次最多购买${MAX_LINES}种商品，请分开下单`)
  const shops = requestedShops.map((shop) => ({
    merchantId: Number(shop.merchant_id),
    lines: readEntries(shop.products).map((product) => readLine(shop, product, input, readTerms)),
    freight: 0,
    memo: readText(shop.memo, 100),
    invoice: readInvoice(shop),
    coupons: readIds(shop.coupon_ids),
  }))
  const draft = {
    shops: shops.filter(({ lines }) => lines.length),
    address: findAddress(user, request.uship_id) ?? null,
  }
  const lines = linesOf(draft)
  if (!lines.length) refuse('请选择要购买的商品')
  // A shop that occurs twice could use its coupons twice.
  if (new Set(shops.map(({ merchantId }) => merchantId)).size < shops.length)
    refuse('商品信息有变化，请返回重新下单')
  const cartLines = lines.flatMap(({ cartLine }) => cartLine ?? [])
  // A cart line that occurs twice could be restored twice when the order is cancelled.
  if (new Set(cartLines).size < cartLines.length) refuse('商品信息有变化，请返回重新下单')
  checkSupplies(lines, input)
  if (piecesOf(lines) > MAX_UNPAID_PIECES) refuse(`一次最多购买${MAX_UNPAID_PIECES}件商品，请分开下单`)
  checkLimits(lines, input)
  checkAddOns(lines)
  return draft
}

/** SKU ids that cannot be shipped to the address, by shop, and those of add-ons that need them. */
export function findUndeliverable(draft: Draft): Record<string, number[]> {
  const { shops, address } = draft
  const isReachable = ({ way, goods }: DraftLine) =>
    !address || way !== Delivery.parcel || canShipTo(goods, address.areaId)
  const reachable = withEarnedAddOns(linesOf(draft).filter(isReachable))
  const found = shops.map(({ merchantId, lines }) => {
    const others = lines.filter((line) => !reachable.includes(line))
    return [merchantId, others.map((line) => line.skuId)] as const
  })
  return Object.fromEntries(found.filter(([, skus]) => skus.length))
}

export function checkDelivery(draft: Draft, isAddressLater: boolean) {
  const lines = linesOf(draft)
  for (const { goods, store: chosen } of lines) {
    if (!chosen) continue
    if (!goods.storeIds.includes(chosen.id)) refuse('请选择门店地址')
    if (!isPhoneNumber(chosen.mobile)) refuse('请正确填写手机号')
  }
  if (isAddressLater) draft.address = null
  else if (lines.some(({ way }) => way === Delivery.parcel) && !draft.address) refuse('请添加地址')
  if (Object.keys(findUndeliverable(draft)).length) refuse('部分商品无法配送至该地址，请更换后再试')
}

export function addFreight({ shops, address }: Draft) {
  if (!address) return
  for (const shop of shops)
    if (!hasOnlyAddOns(shop.lines) && shop.lines.some(({ way }) => hasFreight(way)))
      shop.freight = freightOf(shop.merchantId, address.areaId, sum(shop.lines.map(lineAmount)))
}
