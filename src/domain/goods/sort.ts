export type SortKey = 'buy_count' | 'ctime' | 'price'
type Direction = 'asc' | 'desc'
export type Sorting = Partial<Record<SortKey, Direction>>

const KEYS: SortKey[] = ['buy_count', 'ctime', 'price']

/**
 * Returns the sorting after a tap on a key: one direction, then the other, then off. The other keys stay unless `alone`
 * is set.
 */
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

/** Sorting in the format of the server; empty for the default order. */
export function orderText(sorting: Sorting) {
  return KEYS.filter((key) => sorting[key])
    .map((key) => `${key} ${sorting[key]}`)
    .join(',')
}
