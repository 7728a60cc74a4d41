interface ShopRow {
  products: { merchant_id: number | string }
}

/** A shop: a copy of its last row, with all its rows as `children`. */
export type ShopNode<Row extends ShopRow> = Row & { children: Row[] }

/** Groups rows by shop, sorted by merchant id. */
export function listToTree<Row extends ShopRow>(rows: Row[]): ShopNode<Row>[] {
  const shops = new Map<number, Row[]>()
  for (const row of rows) {
    const id = Number(row.products.merchant_id)
    shops.set(id, [...(shops.get(id) ?? []), row])
  }
  return [...shops]
    .sort(([one], [other]) => one - other)
    .map(([, children]) => ({ ...children.at(-1)!, children }))
}
