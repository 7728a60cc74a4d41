import { Delivery } from '@/contract/delivery'
import type { FoodStore } from '@/contract/v2foods'
import { parseRecord } from '../json'
import { sum, toCents, type Cents } from '../money'
import { redPacketDeduction } from '../redPacket'
import { goodsAmount, type FoodOrderLine } from './order'
import type { DiningOption } from './diningOptions'

/** Name in `bag_price_rule` of the dining options that can have a packing fee. */
const PACKING_RULES: Partial<Record<DiningOption, string>> = {
  [Delivery.takeaway]: 'pickup',
  [Delivery.courier]: 'waimai',
}

export const hasPackingFee = ({ bag_price_rule }: Pick<FoodStore, 'bag_price_rule'>, option: DiningOption) =>
  Boolean(PACKING_RULES[option]) && Number(parseRecord(bag_price_rule)[PACKING_RULES[option]!]) === 1

export function packingFee(
  lines: readonly FoodOrderLine[],
  store: Pick<FoodStore, 'bag_price_rule'>,
  option: DiningOption,
): Cents {
  if (!hasPackingFee(store, option)) return 0
  return sum(lines.map(({ $product }) => toCents($product.bag_price) * $product.nums))
}

interface Meal {
  lines: readonly FoodOrderLine[]
  packing: Cents
  discount: Cents
  delivery: Cents
  redPacket: { balance: Cents; isOn: boolean; isAllowed: boolean }
  /** Number of restaurants. The red packet leaves at least one cent to pay for each. */
  shops?: number
}

/** The red packet never pays for the delivery. */
export function mealAmounts({ lines, packing, discount, delivery, redPacket, shops = 1 }: Meal) {
  const goods = goodsAmount(lines)
  const base = Math.max(0, goods - discount + packing)
  const { balance, isOn, isAllowed } = redPacket
  const deductible = isAllowed ? redPacketDeduction(balance, base, shops) : 0
  return { goods, packing, delivery, deductible, payable: base + delivery - (isOn ? deductible : 0) }
}

/** A single dish can forbid the red packet, even one that is not available for the dining option. */
export const allowsRedPacket = (lines: readonly FoodOrderLine[]) =>
  lines.every(({ can_use_red_packet }) => Number(can_use_red_packet) !== 2)
