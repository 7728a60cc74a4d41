import type { LoadPage } from '../lists/pagedList'

export interface SearchRequest {
  text: string
  page: number
  limit: number
  /** Whether this is the first pass. */
  isPrecise: boolean
}

/**
 * Returns a function that loads the pages of a search. The first pass searches for the text without spaces. If there
 * are spaces between words, a second pass searches for the text with them. Items found by both are returned once.
 */
export function twoPassSearch<Row extends { id: number }>(
  typed: string,
  search: (request: SearchRequest) => Promise<readonly Row[] | false>,
): LoadPage<Row> {
  const words = typed.trim()
  const joined = words.replaceAll(' ', '')
  const passes = words === joined ? [joined] : [joined, words]
  let pass = 0
  let loadedPages = 0
  let seen = new Set<number>()
  let pendingRows: Row[] = []

  return async (page, limit) => {
    if (page === 1) {
      pass = loadedPages = 0
      seen = new Set()
      pendingRows = []
    }
    while (pendingRows.length < limit && pass < passes.length) {
      const found = await search({ text: passes[pass]!, page: loadedPages + 1, limit, isPrecise: pass === 0 })
      if (!found) return false
      pendingRows.push(...found.filter((row) => !seen.has(row.id)))
      found.forEach((row) => seen.add(row.id))
      loadedPages++
      if (found.length < limit) {
        pass++
        loadedPages = 0
      }
    }
    return pendingRows.splice(0, limit)
  }
}
