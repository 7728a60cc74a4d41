/** Map of the rows by id. Throws if an id occurs twice, since one of the rows would be lost. */
export function byId<T extends { id: number }>(rows: T[]) {
  const found = new Map(rows.map((row) => [row.id, row]))
  if (found.size === rows.length) return found
  const repeated = rows.filter((row) => found.get(row.id) !== row).map(({ id }) => id)
  throw new Error(`Duplicate ids: ${repeated.join(', ')}`)
}
