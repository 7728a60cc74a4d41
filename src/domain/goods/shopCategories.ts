import type { GoodsRow } from '@/contract/goods'
import type { MerchantCategory } from '@/contract/merchant'

export interface ShopCategory extends MerchantCategory {
  children: MerchantCategory[]
}

/** A shop's categories in two levels; what lies deeper is shown nowhere. */
export function shopCategories(rows: readonly MerchantCategory[]): ShopCategory[] {
  return rows
    .filter(({ parent_id }) => !parent_id)
    .map((top) => ({ ...top, children: rows.filter(({ parent_id }) => parent_id === top.id) }))
}

/** A goods stands in its own category of the shop and may stand in further ones. */
export const isInCategory = ({ goods_cat_id, extend_cat = [] }: GoodsRow, id: number) =>
  [goods_cat_id, ...extend_cat].some((one) => Number(one) === id)
