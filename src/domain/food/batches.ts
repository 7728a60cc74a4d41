import type { TableDish, TableOrder } from '@/contract/v2foods'
import { sum, toCents, type Cents } from '../money'
import { numberToChinese } from '../text'

/** Dishes that the user ordered at a table at one time, or those that were returned. */
export interface Batch {
  /** Number of the batch from 1; 0 for returned dishes. */
  pici: number
  title: string
  list: TableDish[]
  amount: Cents
}

const UNACCEPTED = 6
const STATES = new Map([
  [1, '已接单'],
  [UNACCEPTED, '未接单'],
])

const statusOf = (order: TableOrder | null | undefined) => Number(order?.order_info?.food_status)

/** Whether the kitchen has not accepted the last dishes of a table yet. */
export const isUnaccepted = (order: TableOrder | null | undefined) => statusOf(order) === UNACCEPTED

/** The batches in the order in which they were placed, then the returned dishes. */
export function batchesOf(order: TableOrder | null | undefined): Batch[] {
  const batches = new Map<number, TableDish[]>()
  for (const dish of order?.pici ?? []) {
    const pici = Number(dish.pici)
    if (pici >= 0) batches.set(pici, [...(batches.get(pici) ?? []), dish])
  }
  const state = STATES.get(statusOf(order)) ?? '未知'
  return [...batches]
    .sort(([one], [other]) => (one || Infinity) - (other || Infinity))
    .map(([pici, list]) => ({
      pici,
      list,
      title: pici ? `第${numberToChinese(pici)}批（${state}）` : '退菜信息',
      amount: sum(list.map(({ price, nums }) => toCents(price) * Number(nums))),
    }))
}

export const tableTotal = (batches: readonly Batch[]): Cents =>
  sum(batches.map(({ pici, amount }) => (pici ? amount : -amount)))
