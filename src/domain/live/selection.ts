/** Goods selected in a list, to remove several at once. */
export function selection() {
  return {
    isEditing: false,
    ids: new Set<number>(),

    edit(isEditing: boolean) {
      this.isEditing = isEditing
      this.ids.clear()
    },
    toggle(id: number) {
      // `delete` returns false for an id that was not selected, and only then is it added.
      if (!this.ids.delete(id)) this.ids.add(id)
    },
    isAll(rows: { goods_id: number }[]) {
      // `every` is true for an empty list, which would otherwise count as fully selected.
      return rows.length > 0 && rows.every(({ goods_id }) => this.ids.has(goods_id))
    },
    toggleAll(rows: { goods_id: number }[]) {
      this.ids = new Set(this.isAll(rows) ? [] : rows.map(({ goods_id }) => goods_id))
    },
  }
}

export type Selection = ReturnType<typeof selection>
