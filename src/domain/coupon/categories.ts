interface Row {
  id: number
  name: string
  image: string
  parent_id: number
}

export interface CouponCategory extends Row {
  children: Row[]
}

export function categoryTree(rows: readonly Row[]): CouponCategory[] {
  return rows
    .filter(({ parent_id }) => !parent_id)
    .map((top) => ({ ...top, children: rows.filter(({ parent_id }) => parent_id === top.id) }))
}
