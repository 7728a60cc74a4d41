import type { GoodsRow } from '@/contract/goods'
import type { MerchantCategory } from '@/contract/merchant'

export interface ShopCategory extends MerchantCategory {
  children: MerchantCategory[]
}

/** Categories in two levels. Deeper levels are not shown. */
export const categoryTree = <Row extends { id: number; parent_id: number }>(rows: readonly Row[]) =>
  rows
    .filter(({ parent_id }) => !parent_id)
    .map((top) => ({ ...top, children: rows.filter(({ parent_id }) => parent_id === top.id) }))

/** An item can have additional categories. */
export const isInCategory = ({ goods_cat_id, extend_cat = [] }: GoodsRow, id: number) =>
  [goods_cat_id, ...extend_cat].some((one) => Number(one) === id)
