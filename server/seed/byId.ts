/** Of two records with one id the later would win without a word. */
export function byId<T extends { id: number }>(rows: T[]) {
  const found = new Map(rows.map((row) => [row.id, row]))
  if (found.size === rows.length) return found
  const repeated = rows.filter((row) => found.get(row.id) !== row).map(({ id }) => id)
  throw new Error(`Ids that come twice: ${repeated.join(', ')}`)
}
