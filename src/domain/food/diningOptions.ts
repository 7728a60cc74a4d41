import { Delivery } from '@/contract/delivery'
import type { FoodStore } from '@/contract/v2foods'
import { minutesOf } from './clock'

const { takeaway, dineIn, courier } = Delivery

/** How a meal is had: taken along, eaten there, or brought. */
export type DiningOption = typeof takeaway | typeof dineIn | typeof courier

interface WayWords {
  label: string
  /** The codes of dishes that can be had so. The order is that of the server. */
  codes: number[]
}

/** In the order in which they are offered. */
export const diningOptions = new Map<DiningOption, WayWords>([
  [takeaway, { label: '自提', codes: [5, 7, 10, 12] }],
  [dineIn, { label: '堂食', codes: [6, 7, 11, 12] }],
  [courier, { label: '外卖', codes: [9, 10, 11, 12] }],
])

/** A way as a query or an event tells it. */
export function toDiningOption(value: unknown): DiningOption | undefined {
  const way = Number(value) as DiningOption
  return diningOptions.has(way) ? way : undefined
}

export const labelOf = (way: unknown) => diningOptions.get(Number(way) as DiningOption)?.label ?? ''
export const codesOf = (way: unknown) => diningOptions.get(Number(way) as DiningOption)?.codes.join(',') ?? ''

/** Whether a dish with this code can be had in this way. */
export const isAvailableAs = (code: number, way: DiningOption) =>
  diningOptions.get(way)!.codes.includes(Number(code))
export const diningOptionsOf = (code: number) =>
  [...diningOptions.keys()].filter((way) => isAvailableAs(code, way))

/** What a restaurant is opened with, by the codes that it names. */
export function firstDiningOption(codes: number[]): DiningOption {
  return codes.flatMap(diningOptionsOf).sort()[0] ?? courier
}

/** At `time`, the server's "YYYY-MM-DD HH:MM:SS". Both ends of the window count. */
export function canBring(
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
const NOT_NOW = '当前外卖营业时间结束，暂不支持下单，敬请谅解'

/** Why nothing can be ordered in this way; empty while it can. `isBringing`: see `canBring`. */
export function whyClosed(
  store: Pick<FoodStore, 'foods_open'> | null | undefined,
  way: DiningOption,
  isBringing: boolean,
) {
  if (store?.foods_open === 0) return BUSY
  return way === courier && !isBringing ? NOT_NOW : ''
}

/** Whoever eats there pays at the end. */
export const isPaidLater = ({ take_way }: Pick<FoodStore, 'take_way'>, way: DiningOption) =>
  way === dineIn && Number(take_way) === 2
