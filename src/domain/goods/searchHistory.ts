export interface Searched {
  /** As it stood in the box. */
  value: string
  /** Where it was searched: 0 goods, 1 articles, 2 shops. */
  type: number
}

const KEPT = 10

/** The newest search first, each text once. */
export function rememberSearch(history: Searched[], searched: Searched): Searched[] {
  return [searched, ...history.slice(0, KEPT - 1).filter(({ value }) => value !== searched.value)]
}
