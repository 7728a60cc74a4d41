import { latestOnly } from './latestOnly'
import type { LoadPage } from './pagedList'

/**
 * Serves the large pages of a server as small ones, so that most of them need no request. A reply is ignored if another
 * page was requested meanwhile, as by a refresh.
 */
export function repaginate<Row>(load: (page: number) => Promise<readonly Row[] | false>): LoadPage<Row> {
  let pool: Row[] = []
  let next = 1
  let isAtEnd = false
  const startRequest = latestOnly()
  return async (page, size) => {
    const isLatest = startRequest()
    if (page === 1) {
      const first = await load(1)
      // Keeps the rows that are left from before.
      if (!first || !isLatest()) return false
      pool = [...first]
      next = 2
      isAtEnd = !first.length
    }
    while (pool.length < size && !isAtEnd) {
      const rows = await load(next)
      if (!rows || !isLatest()) return false
      next++
      pool.push(...rows)
      isAtEnd = !rows.length
    }
    return pool.splice(0, size)
  }
}
