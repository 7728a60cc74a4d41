export interface SearchEntry {
  value: string
  /** Kind of results: 0 goods, 1 articles, 2 shops. */
  type: number
}

const MAX_SEARCHES = 10

/** The newest search comes first, and each text occurs only once. */
export function rememberSearch(history: SearchEntry[], searched: SearchEntry): SearchEntry[] {
  return [searched, ...history.slice(0, MAX_SEARCHES - 1).filter(({ value }) => value !== searched.value)]
}
