/** Goods by the day they came into the shop, in the order in which the days first occur. */
export function byDay<Row extends { ctime: string }>(goods: readonly Row[]) {
  const days = new Map<string, Row[]>()
  for (const row of goods) {
    const [, month, day] = row.ctime.slice(0, 10).split('-')
    const label = `${month}月${day}日`
    days.set(label, [...(days.get(label) ?? []), row])
  }
  return [...days].map(([day, rows]) => ({ day, rows }))
}
