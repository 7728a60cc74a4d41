export interface SearchEntry {
  value: string
  /**
   * Kind of results: 0 goods, 1 articles, 2 shops. In the search for films and image posts: 0 contents, 1 users and
   * shops.
   */
  type: number
}

const MAX_SEARCHES = 10

/** The newest search comes first, and each text occurs only once. */
export function rememberSearch(history: SearchEntry[], searched: SearchEntry): SearchEntry[] {
  return [searched, ...history.slice(0, MAX_SEARCHES - 1).filter(({ value }) => value !== searched.value)]
}
