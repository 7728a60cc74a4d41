export interface Searched {
  value: string
  /** Kind of results: 0 goods, 1 articles, 2 shops. */
  type: number
}

const KEPT = 10

/** Adds a search to the history. The newest comes first, and each text occurs only once. */
export function rememberSearch(history: Searched[], searched: Searched): Searched[] {
  return [searched, ...history.slice(0, KEPT - 1).filter(({ value }) => value !== searched.value)]
}
