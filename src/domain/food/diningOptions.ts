import { Delivery } from '@/contract/delivery'
import type { FoodStore } from '@/contract/v2foods'
import { minutesOf } from './clock'

const { takeaway, dineIn, courier } = Delivery

export type DiningOption = typeof takeaway | typeof dineIn | typeof courier

interface DiningOptionInfo {
  label: string
  /** Codes of the dishes that are available for this option. */
  codes: number[]
}

/** In the order in which a restaurant shows them. */
export const diningOptions = new Map<DiningOption, DiningOptionInfo>([
  [takeaway, { label: '自提', codes: [5, 7, 10, 12] }],
  [dineIn, { label: '堂食', codes: [6, 7, 11, 12] }],
  [courier, { label: '外卖', codes: [9, 10, 11, 12] }],
])

export function toDiningOption(value: unknown): DiningOption | undefined {
  const option = Number(value) as DiningOption
  return diningOptions.has(option) ? option : undefined
}

export const labelOf = (option: unknown) => diningOptions.get(Number(option) as DiningOption)?.label ?? ''
export const codesOf = (option: unknown) =>
  diningOptions.get(Number(option) as DiningOption)?.codes.join(',') ?? ''

export const isAvailableAs = (code: number, option: DiningOption) =>
  diningOptions.get(option)!.codes.includes(Number(code))
export const diningOptionsOf = (code: number) =>
  [...diningOptions.keys()].filter((option) => isAvailableAs(code, option))

/** Dining option with which a restaurant opens if none was chosen, by the codes of its dishes. */
export function firstDiningOption(codes: number[]): DiningOption {
  return codes.flatMap(diningOptionsOf).sort()[0] ?? courier
}

/** Whether delivery is offered at `time`, "YYYY-MM-DD HH:MM:SS". The restaurant may still be closed. */
export function canDeliver(
  store: Pick<FoodStore, 'waimai_open' | 'waimai_start_time' | 'waimai_end_time'>,
  time: string,
) {
  const minute = minutesOf(time.slice(11, 16).replace('-', ':'))
  return (
    store.waimai_open === 1 &&
    minutesOf(store.waimai_start_time) <= minute &&
    minute <= minutesOf(store.waimai_end_time)
  )
}

export const BUSY = '该时段内店铺较忙，暂关闭在线点单，敬请谅解'
const DELIVERY_CLOSED = '当前外卖营业时间结束，暂不支持下单，敬请谅解'

/** Why a restaurant takes no orders for a dining option; empty if it does. `isDelivering`: result of `canDeliver`. */
export function closedReason(
  store: Pick<FoodStore, 'foods_open'> | null | undefined,
  option: DiningOption,
  isDelivering: boolean,
) {
  if (store?.foods_open === 0) return BUSY
  return option === courier && !isDelivering ? DELIVERY_CLOSED : ''
}

/** Some restaurants let dine-in guests pay after the meal. */
export const isPaidLater = ({ take_way }: Pick<FoodStore, 'take_way'>, option: DiningOption) =>
  option === dineIn && Number(take_way) === 2
