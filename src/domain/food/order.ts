import { Delivery } from '@/contract/delivery'
import type { FoodOrderRequest, OrderedDish, OrderedMeal } from '@/contract/foodsorder'
import type { DishDetails, DishProduct, FoodCartRow, FoodStore } from '@/contract/v2foods'
import type { PointCartRow } from '@/contract/v2foodsposition'
import { sum, toCents, toYuan, type Yuan } from '../money'
import type { DishChoice } from './choice'
import { unavailableLabel } from './dish'
import { isAvailableAs, type DiningOption } from './diningOptions'

/** A dish in a checkout, from the cart or bought directly. */
export interface FoodOrderLine {
  goods_id: number
  nums: number
  can_use_red_packet?: number
  /** For orders for a fixed point, which can include several restaurants. */
  merchant_id?: number
  store?: FoodStore
  /** When the user tapped to buy the dish directly, in ms. */
  at?: number
  $product: Omit<DishProduct, 'price'> & {
    price: Yuan
    nums: number
    cart_id?: number
    spec_ids: string
    cook_ids: string
    feed_ids?: string
  }
}

/** A cart row whose dish still exists. */
export type CartRow = FoodCartRow & { products: DishProduct } & Partial<
    Pick<PointCartRow, 'merchant_id' | 'store'>
  >

export const hasDish = <Row extends FoodCartRow>(row: Row): row is Row & { products: DishProduct } =>
  Boolean(row.products)

export type CartLine = CartRow & { $product: FoodOrderLine['$product'] }

/** Converts a cart row. Its stock is 0 if one of its extras is sold out. */
export function cartLine(row: CartRow): CartLine {
  const isShort = row.products.feeds?.some(({ stock }) => stock === 0)
  const products = isShort ? { ...row.products, stock: 0 } : row.products
  const { id: cart_id, nums, spec_ids, cook_ids, feed_ids } = row
  return { ...row, products, $product: { ...products, nums, cart_id, spec_ids, cook_ids, feed_ids } }
}

export const unavailableLineLabel = ({ marketable, products: { stock, food } }: CartLine) =>
  unavailableLabel({ marketable, stock, food })

export const canBeOrdered = (line: CartLine) => !unavailableLineLabel(line)

export function directPurchaseLine(dish: DishDetails, choice: DishChoice): FoodOrderLine {
  const { nums, names, price, ids } = choice
  const { id, merchant_id, ship_method, bag_price, can_use_red_packet, store_lists } = dish
  return {
    merchant_id,
    goods_id: id,
    nums,
    can_use_red_packet,
    store: store_lists?.[0],
    $product: {
      ...dish.product,
      ...ids,
      ship_method,
      bag_price,
      nums,
      price: toYuan(price),
      addon_name: names,
    },
  }
}

/** The dish of a line in the form that placed orders have. */
export const toPlacedDish = ({ $product }: FoodOrderLine) => ({
  ...$product,
  image_url: $product.image_path,
  addon: $product.addon_name,
})

/**
 * `shown`: dishes available for this dining option. `hidden`: for dine-in and takeaway, dishes that are available for
 * the other of the two instead.
 */
export function splitByAvailability(lines: readonly FoodOrderLine[], option: DiningOption) {
  const code = ({ $product }: FoodOrderLine) => Number($product.ship_method)
  const isDelivery = option === Delivery.courier
  return {
    shown: lines.filter((line) => isAvailableAs(code(line), option)),
    hidden: lines.filter(
      (line) => !isDelivery && !isAvailableAs(code(line), option) && code(line) !== Delivery.courier,
    ),
  }
}

export const goodsAmount = (lines: readonly FoodOrderLine[]) =>
  sum(lines.map(({ $product }) => toCents($product.price) * $product.nums))

export function countsOf(lines: readonly { goods_id: number; nums: number }[]) {
  const counts = new Map<number, number>()
  for (const { goods_id, nums } of lines) counts.set(goods_id, (counts.get(goods_id) ?? 0) + nums)
  return counts
}

const toNumberedRecord = <Entry>(entries: Entry[]) =>
  Object.fromEntries(entries.map((entry, index) => [index, entry]))

/** The part of an order request for one restaurant. */
export function orderedMeal(
  lines: readonly FoodOrderLine[],
  option: DiningOption,
  meal: Omit<OrderedMeal, 'products'>,
): OrderedMeal {
  const products = lines.map(
    ({ $product: { cart_id, nums, id, spec_ids, cook_ids, feed_ids } }): OrderedDish => ({
      ...(cart_id && { cart_id }),
      is_markup_sku: 0,
      nums,
      product_id: id,
      ship_method: option,
      spec_ids,
      cook_ids,
      ...(feed_ids && { feed_ids }),
    }),
  )
  return { ...meal, products: toNumberedRecord(products) }
}

export const cartIds = (lines: readonly FoodOrderLine[]) =>
  lines.flatMap(({ $product }) => $product.cart_id ?? []).join(',')

export const mealsOf = (meals: OrderedMeal[]) => toNumberedRecord(meals)

/** Key by which a checkout recognises that the same dishes are bought again. */
export const purchaseKey = (lines: readonly FoodOrderLine[]) =>
  lines.map(({ $product: { id, cart_id, nums, spec_ids, cook_ids, feed_ids } }) => [
    id,
    cart_id,
    nums,
    spec_ids,
    cook_ids,
    feed_ids,
  ])

interface Order {
  option: DiningOption
  meals: OrderedMeal[]
  usesRedPacket: boolean
  platformCoupon: number | undefined
  /** Id of the address or of the fixed point. */
  target?: number
  /** Whether a code was scanned to open the app or a food page. */
  isScanned: boolean
  fromCart: readonly FoodOrderLine[]
}

export const mealOrder = (order: Order): FoodOrderRequest => ({
  order_type: 15,
  ship_method: order.option,
  is_use_red_pck: order.usesRedPacket ? 1 : 0,
  platform_coupon_ids: String(order.platformCoupon ?? ''),
  goodsinfo: mealsOf(order.meals),
  ...(order.target !== undefined && { uship_id: order.target }),
  ...(order.isScanned && { source: 6 }),
  ...(order.fromCart.length && { cart_ids: cartIds(order.fromCart) }),
})
