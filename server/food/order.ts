import { randomInt } from 'node:crypto'
import { OrderSource, OrderType } from '../../src/contract/codes'
import type { FoodOrderRequest, OrderedMeal } from '../../src/contract/foodsorder'
import type { UserCoupon } from '../../src/contract/v2coupon'
import { scopeOf } from '../../src/domain/coupon/scope'
import { mealCoupons, type DishShop, type MealChoice } from '../../src/domain/coupon/meal'
import { isPacked } from '../../src/domain/food/amounts'
import { arrivalOf, deliveryFee, reaches, riderMode } from '../../src/domain/food/delivery'
import { canBring, isPaidLater, whyClosed, type Way } from '../../src/domain/food/ways'
import { split, sum, toCents, toYuan } from '../../src/domain/money'
import { PrefixInteger } from '../../src/domain/number'
import { isPhoneNumber } from '../../src/domain/text'
import { timeToDate } from '../../src/domain/time'
import { checkSupplies, couponsOf, type Buyer } from '../buying/buyer'
import { userCoupon } from '../buying/coupons'
import { takeRedPacketOff } from '../buying/discounts'
import { entries, idList, text } from '../buying/input'
import { lineAmount, linesOf, partAmount, PAY_WITHIN, type Plan } from '../buying/orders'
import type { Order, OrderLine } from '../buying/records'
import { refuse } from '../call'
import { rideBetween } from '../directions'
import { day } from '../seed/time'
import { store } from '../store'
import { checkNums, readChoice, readWay, type Chosen } from './choices'
import type { Meal, Restaurant } from './records'
import { orderAtTable } from './tables'
import { foodStore, namesOf, priceOf, restaurantOf } from './wire'

type DraftLine = Omit<OrderLine, 'id'>

/** Where a meal is brought to. */
interface Target {
  address: NonNullable<Plan['address']>
  location: string
  pointId?: number
}

interface Draft {
  restaurant: Restaurant
  asked: OrderedMeal
  lines: DraftLine[]
  chosen: Chosen[]
  target: Target | null
}

const MOST_LINES = 100

export function orderLine(
  { dish, serving, cookIds, nums }: Chosen,
  packs: boolean,
  cartId: number,
): DraftLine {
  return {
    skuId: dish.id,
    goodsId: dish.id,
    name: dish.name,
    image: dish.image,
    spec: namesOf(dish, serving, cookIds),
    price: priceOf(dish, serving, cookIds),
    nums,
    takes: serving.stock < Infinity ? [{ from: 'servings', id: serving.id, units: 1 }] : [],
    isAddOn: false,
    shopOff: 0,
    platformOff: 0,
    redPacketOff: 0,
    claimed: 0,
    packing: packs ? dish.packing * nums : 0,
    dish: { cartId, batch: 1 },
  }
}

export function readLines(asked: OrderedMeal, way: Way, now: number) {
  const restaurant = restaurantOf(asked.merchant_id)
  const place = foodStore(restaurant, now)
  const closed = whyClosed(place, way, canBring(place, timeToDate(now)))
  if (closed) refuse(closed)
  const products = entries(asked.products)
  if (!products.length) refuse('请选择商品')
  if (products.length > MOST_LINES) refuse(`一次最多点${MOST_LINES}种菜品`)
  const chosen = products.map((product) => readChoice(product, way))
  for (const { dish, serving, nums } of chosen) {
    if (dish.merchantId !== restaurant.id) refuse('菜品信息有变化，请返回重新选择')
    checkNums(dish, serving, nums)
  }
  const lines = chosen.map((one, at) =>
    orderLine(one, isPacked(place, way), Number(products[at]!.cart_id) || 0),
  )
  return { restaurant, place, chosen, lines }
}

/** The address or the fixed point of this id: they have no id in common. */
function readTarget({ food }: OrderedMeal, id: unknown, { user }: Buyer): Target {
  const own = store.mealAddresses.find((one) => one.userId === user.id && one.id === Number(id))
  if (own) {
    const address = `${own.place} ${own.door}`
    return {
      address: { id: own.id, areaId: 0, address, name: own.name, mobile: own.mobile },
      location: own.location,
    }
  }
  const point = store.mealPoints.get(Number(id)) ?? refuse('请选择地址')
  if (point.isClosed) refuse('点位已停用')
  const [name, mobile] = [text(food?.verify_name, 15), text(food?.verify_mobile, 11)]
  if (!name) refuse('请填写联系人')
  if (!isPhoneNumber(mobile)) refuse('请正确填写手机号')
  return {
    address: { id: 0, areaId: 0, address: `${point.name} ${point.address}`, name, mobile },
    location: point.location,
    pointId: point.id,
  }
}

/** Called out at the counter: counted anew every day. */
function nextNumber(storeId: number, now: number) {
  const today = store.orders.filter(
    (order) => order.at >= day(now, 0) && order.parts.some(({ meal }) => meal?.storeId === storeId),
  )
  return PrefixInteger(today.length + 1, 3)
}

const UNUSABLE = '优惠券不可用，请重新选择'

/** A user has one coupon of each restaurant and one of the platform in an order. */
const couponIn = (ids: unknown, own: UserCoupon[]) => {
  const wanted = idList(ids)
  const found = own.filter(({ id }) => wanted.includes(id))
  return found.length === wanted.length && found.length <= 1 ? (found[0] ?? null) : refuse(UNUSABLE)
}
/** Takes off what the chosen coupons are worth, by the rules of the page that chose them. */
function takeCouponsOff(drafts: Draft[], request: FoodOrderRequest, way: Way, buyer: Buyer): number[] {
  const own = couponsOf(buyer)
    .map((held) => userCoupon(held, buyer.now))
    .filter(({ coupon }) => coupon.merchant_type === 1)
  const choice: MealChoice = { 0: couponIn(request.platform_coupon_ids, own) }
  for (const { restaurant, asked } of drafts) choice[restaurant.id] = couponIn(asked.coupon_ids, own)
  const records = Object.values(choice).flatMap((one) => one ?? [])
  if (!records.length) return []

  const scoped = ({ dish }: Chosen) => ({
    goods_id: dish.id,
    goods_cat_id: dish.category.id,
    admin_goods_cat_id: 0,
    merchant_id: dish.merchantId,
  })
  const shops = drafts.map(({ restaurant, chosen, lines }): DishShop => ({
    merchant_id: restaurant.id,
    selectShipMethod: way,
    children: chosen.map((one, at) => ({
      nums: one.nums,
      products: { ...scoped(one), price: toYuan(lines[at]!.price) },
    })),
  }))
  const offers = mealCoupons(shops, records, { time: timeToDate(buyer.now).slice(-8) })
  for (const [owner, wanted] of Object.entries(choice)) {
    const option = offers.options(Number(owner), {}).options.find(({ coupon }) => coupon.id === wanted?.id)
    if (wanted && !option?.canSelect) refuse(UNUSABLE)
  }
  if (offers.settled(choice) !== choice) refuse(UNUSABLE)

  const all = drafts.flatMap(({ lines, chosen }) => lines.map((line, at) => ({ line, chosen: chosen[at]! })))
  for (const { coupon, merchant_id } of records) {
    const covers = scopeOf(coupon)
    const weights = all.map(({ line, chosen }) =>
      covers(scoped(chosen)) ? lineAmount(line) - line.packing! : 0,
    )
    const shares = split(coupon.discount_num, weights)
    all.forEach(({ line }, at) => (line[merchant_id ? 'shopOff' : 'platformOff'] += shares[at]!))
  }
  return records.map(({ id }) => id)
}

function planPart(draft: Draft, way: Way, now: number): Plan['parts'][0] {
  const { restaurant, asked, lines, target } = draft
  const place = foodStore(restaurant, now)
  const goods = sum(lines.map(({ price, nums }) => price * nums))
  const ride = target && rideBetween(place.coordinate, target.location, riderMode(place))
  // Whoever waits at a fixed point pays for no way: one rider brings the meals of all.
  const freight = ride && !target.pointId ? deliveryFee(place, ride.distance, goods) : 0
  const meal: Meal = {
    storeId: restaurant.storeId,
    number: nextNumber(restaurant.storeId, now),
    code: way === 5 ? String(randomInt(1e11, 1e12)) : '',
    table: way === 6 ? text(asked.food?.table_no, 20) : '',
    until: ride ? arrivalOf(place, { ...ride, at: now }) : 0,
    ...(target?.pointId && { pointId: target.pointId }),
    batches: [],
  }
  return { merchantId: restaurant.id, way, lines, freight, memo: text(asked.memo, 100), meal }
}

function checkTarget({ restaurant, target, lines }: Draft, now: number) {
  if (!target) return
  const place = foodStore(restaurant, now)
  const isReached = target.pointId
    ? store.mealPoints.get(target.pointId)!.merchantIds.includes(restaurant.id)
    : reaches(place, target.location)
  if (!isReached) refuse('该地址超出配送范围，请重新选择')
  const short = toCents(place.waimai_min_amount) - sum(lines.map(({ price, nums }) => price * nums))
  if (!target.pointId && short > 0) refuse(`差￥${toYuan(short)}起送`)
}

/** Another window may have ordered them before: nobody gets the same dishes twice. */
export function checkCart({ products }: OrderedMeal, { user, replaces }: Buyer) {
  const ids = entries(products).flatMap(({ cart_id }) => Number(cart_id) || [])
  const holds = (order: Order, id: number) => linesOf(order).some(({ dish }) => dish?.cartId === id)
  const isThere = (id: number) =>
    store.foodLines.some((line) => line.id === id && line.userId === user.id) ||
    (replaces && holds(replaces, id))
  const gone = ids.filter((id) => !isThere(id))
  if (!gone.length) return
  const isOrdered = store.orders.some(
    (order) => order.userId === user.id && gone.some((id) => holds(order, id)),
  )
  refuse(isOrdered ? '这些菜品已经下单，请在我的订单中查看' : '菜品已不在购物车中，请返回重新选择')
}

/** A table has one order. It grows, and is not begun anew. */
function checkTable({ restaurant, asked }: Draft, { user }: Buyer) {
  if (orderAtTable(user, restaurant.id, text(asked.food?.table_no, 20)))
    refuse('本桌已有订单，请返回后继续加餐')
}

/** What is asked for, by restaurant. */
export function mealsIn({ goodsinfo }: Pick<FoodOrderRequest, 'goodsinfo'>): OrderedMeal[] {
  const meals = entries(goodsinfo)
  if (!meals.length) refuse('请选择商品')
  if (new Set(meals.map(({ merchant_id }) => Number(merchant_id))).size < meals.length)
    refuse('菜品信息有变化，请返回重新选择')
  return meals
}

/**
 * Reads and prices a meal, and refuses what cannot be had. Changes nothing. `isPaidNow`: also where tables pay at the end.
 */
export function planMeal(request: FoodOrderRequest, buyer: Buyer, isPaidNow = false): Plan {
  const { now } = buyer
  const way = readWay(request.ship_method)
  const drafts = mealsIn(request).map((asked): Draft => {
    const target = way === 9 ? readTarget(asked, request.uship_id ?? asked.food?.uship_id, buyer) : null
    return { ...readLines(asked, way, now), asked, target }
  })
  if (way === 6 && !drafts.every(({ asked }) => text(asked.food?.table_no))) refuse('请先扫描桌面二维码')
  for (const draft of drafts) {
    checkCart(draft.asked, buyer)
    checkTarget(draft, now)
  }
  checkSupplies(
    drafts.flatMap(({ lines }) => lines),
    buyer,
  )

  const isLater = !isPaidNow && drafts.some(({ restaurant }) => isPaidLater(foodStore(restaurant, now), way))
  // The bill of a table is that of one restaurant.
  if (isLater && drafts.length > 1) refuse('堂食请在每家店铺分开下单')
  if (isLater) checkTable(drafts[0]!, buyer)
  const couponIds = isLater ? [] : takeCouponsOff(drafts, request, way, buyer)
  const allowsRedPacket = drafts.every(({ chosen }) => chosen.every(({ dish }) => !dish.hasNoRedPacket))
  const usesRedPacket = Number(request.is_use_red_pck) === 1 && allowsRedPacket && !isLater
  const redPacket = usesRedPacket ? takeRedPacketOff({ shops: drafts }, buyer) : 0
  const parts = drafts.map((draft) => planPart(draft, way, now))
  const amount = sum(parts.map(partAmount))
  return {
    type: OrderType.food,
    parts,
    address: drafts[0]!.target?.address ?? null,
    couponIds,
    redPacket,
    source: { type: OrderSource.restaurant, id: drafts[0]!.restaurant.id },
    dues: [{ amount, from: 0, until: isLater ? 0 : now + PAY_WITHIN, paidAt: 0 }],
  }
}
