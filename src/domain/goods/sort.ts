export type SortKey = 'buy_count' | 'ctime' | 'price'
type Direction = 'asc' | 'desc'
export type Sorting = Partial<Record<SortKey, Direction>>

const KEYS: SortKey[] = ['buy_count', 'ctime', 'price']

/** A tap on a sort key: one way, the other way, off. Several keys add up unless `alone`. */
export function toggleSort(
  sorting: Sorting,
  key: SortKey,
  { alone = false, first = 'desc' as Direction } = {},
): Sorting {
  const { [key]: direction, ...others } = sorting
  const rest = alone ? {} : others
  if (!direction) return { ...rest, [key]: first }
  return direction === first ? { ...rest, [key]: first === 'desc' ? 'asc' : 'desc' } : rest
}

/** As the server wants it; empty for the shop's own order. */
export function orderText(sorting: Sorting) {
  return KEYS.filter((key) => sorting[key])
    .map((key) => `${key} ${sorting[key]}`)
    .join(',')
}
