import type { FoodStore } from '@/contract/v2foods'
import { toCents, toShortYuan, type Cents } from '../money'
import { Delivery } from '@/contract/delivery'
import type { DiningOption } from './diningOptions'

const isDelivery = (option: DiningOption) => option === Delivery.courier

/** Text about the amount from which delivery is free; empty for other dining options, and if there is none. */
export function freeDeliveryNote(
  { rider_free_amount }: Pick<FoodStore, 'rider_free_amount'>,
  option: DiningOption,
  amount: Cents,
) {
  const from = toCents(rider_free_amount)
  if (!isDelivery(option) || !from) return ''
  if (!amount) return `满${toShortYuan(from)}元免配送费`
  return amount < from ? `差${toShortYuan(from - amount)}元免配送费` : '已免配送费'
}

/** Text about the minimum amount for delivery; empty for other dining options, and if it is reached. */
export function minimumOrderNote(
  { waimai_min_amount }: Pick<FoodStore, 'waimai_min_amount'>,
  option: DiningOption,
  amount: Cents,
) {
  const least = toCents(waimai_min_amount)
  if (!isDelivery(option) || amount >= least) return ''
  return amount ? `差￥${toShortYuan(least - amount)}起送` : `￥${toShortYuan(least)}起送`
}
