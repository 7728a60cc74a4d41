/** Groups goods by the day on which they were added to the shop, in the order of the rows. */
export function groupByDay<Row extends { ctime: string }>(goods: readonly Row[]) {
  const days = new Map<string, Row[]>()
  for (const row of goods) {
    const [, month, day] = row.ctime.slice(0, 10).split('-')
    const label = `${month}月${day}日`
    days.set(label, [...(days.get(label) ?? []), row])
  }
  return [...days].map(([day, rows]) => ({ day, rows }))
}
