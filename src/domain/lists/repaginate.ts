import type { LoadPage } from './pagedList'

/** Serves the large pages of a server as small ones, so that most of them need no request. */
export function repaginate<Row>(load: (page: number) => Promise<readonly Row[] | false>): LoadPage<Row> {
  let pool: Row[] = []
  let next = 1
  let isAtEnd = false
  return async (page, size) => {
    if (page === 1) {
      const first = await load(1)
      // Keeps the rows that are left from before.
      if (!first) return false
      pool = [...first]
      next = 2
      isAtEnd = !first.length
    }
    const current = pool
    while (pool.length < size && !isAtEnd) {
      const rows = await load(next)
      // The list may have been refreshed meanwhile.
      if (!rows || pool !== current) return false
      next++
      pool.push(...rows)
      isAtEnd = !rows.length
    }
    return pool.splice(0, size)
  }
}
