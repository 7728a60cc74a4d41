import type { FoodStore } from '@/contract/v2foods'
import { parseRecord } from '../json'
import { sum, toCents, type Cents } from '../money'
import { redPacketDeduction } from '../redPacket'
import { goodsAmount, type FoodOrderLine } from './order'
import type { DiningOption } from './diningOptions'

/** Where packing is charged, by the name of the way in the restaurant's rule. */
const PACKED: Partial<Record<DiningOption, string>> = { 5: 'pickup', 9: 'waimai' }

export const isPacked = ({ bag_price_rule }: Pick<FoodStore, 'bag_price_rule'>, way: DiningOption) =>
  Boolean(PACKED[way]) && Number(parseRecord(bag_price_rule)[PACKED[way]!]) === 1

export function packing(
  lines: readonly FoodOrderLine[],
  store: Pick<FoodStore, 'bag_price_rule'>,
  way: DiningOption,
): Cents {
  if (!isPacked(store, way)) return 0
  return sum(lines.map(({ $product }) => toCents($product.bag_price) * $product.nums))
}

interface Meal {
  /** What is ordered. */
  lines: readonly FoodOrderLine[]
  packing: Cents
  /** What coupons take off. */
  off: Cents
  delivery: Cents
  redPacket: { balance: Cents; isOn: boolean; isAllowed: boolean }
  /** How many restaurants: each keeps a cent to be paid. */
  shops?: number
}

/** All that is to be paid for a meal. The red packet pays for everything but the way. */
export function mealAmounts({ lines, packing, off, delivery, redPacket, shops = 1 }: Meal) {
  const goods = goodsAmount(lines)
  const base = Math.max(0, goods - off + packing)
  const { balance, isOn, isAllowed } = redPacket
  const deductible = isAllowed ? redPacketDeduction(balance, base, shops) : 0
  return { goods, packing, delivery, deductible, payable: base + delivery - (isOn ? deductible : 0) }
}

/** One dish that forbids it is enough, whether it can be had now or not. */
export const allowsRedPacket = (lines: readonly FoodOrderLine[]) =>
  lines.every(({ can_use_red_packet }) => Number(can_use_red_packet) !== 2)
