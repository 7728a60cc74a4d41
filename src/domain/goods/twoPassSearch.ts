import type { LoadPage } from '../lists/pagedList'

export interface SearchRequest {
  text: string
  page: number
  limit: number
  /** The precise pass uses the chosen sorting, the other one the ranking of the server. */
  isPrecise: boolean
}

/**
 * Returns a function that loads the pages of a search. The first pass searches for the text without spaces, the second
 * for the text as typed. Items found by both are returned once.
 */
export function twoPassSearch<Row extends { id: number }>(
  typed: string,
  ask: (request: SearchRequest) => Promise<readonly Row[] | false>,
): LoadPage<Row> {
  const words = typed.trim()
  const joined = words.replaceAll(' ', '')
  const passes = words === joined ? [joined] : [joined, words]
  let pass = 0
  let asked = 0
  let seen = new Set<number>()
  let waiting: Row[] = []

  return async (page, limit) => {
    if (page === 1) {
      pass = asked = 0
      seen = new Set()
      waiting = []
    }
    while (waiting.length < limit && pass < passes.length) {
      const found = await ask({ text: passes[pass]!, page: asked + 1, limit, isPrecise: pass === 0 })
      if (!found) return false
      waiting.push(...found.filter((row) => !seen.has(row.id)))
      found.forEach((row) => seen.add(row.id))
      asked++
      if (found.length < limit) {
        pass++
        asked = 0
      }
    }
    return waiting.splice(0, limit)
  }
}
