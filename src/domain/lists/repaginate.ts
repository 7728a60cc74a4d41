import type { LoadPage } from './pagedList'

/** Turns a server's large pages into a list's small ones: most of them are there at once. */
export function repaginate<Row>(load: (page: number) => Promise<readonly Row[] | false>): LoadPage<Row> {
  let pool: Row[] = []
  let next = 1
  let isOver = false
  return async (page, size) => {
    if (page === 1) {
      const first = await load(1)
      // What is there from before stays as it is.
      if (!first) return false
      pool = [...first]
      next = 2
      isOver = !first.length
    }
    while (pool.length < size && !isOver) {
      const rows = await load(next)
      if (!rows) return false
      next++
      pool.push(...rows)
      isOver = !rows.length
    }
    return pool.splice(0, size)
  }
}
