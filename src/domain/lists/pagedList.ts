import { latestOnly } from './latestOnly'

/** Resolves to the rows of a page, or to false if they could not be loaded. */
export type LoadPage<Row = unknown> = (page: number, size: number) => Promise<readonly Row[] | false>

export interface PagedList<Row> {
  rows: Row[]
  /** `idle`: there may be more rows. `end`: all rows are loaded; without rows the list is empty. */
  state: 'idle' | 'loading' | 'failed' | 'end'
  /** Clears the list and loads its first page. Later calls, for another tab or search, can leave out `load`. */
  start(load?: LoadPage<Row>): Promise<void>
  /**
   * Loads the first page again. The old rows stay until the reply. Resolves to false if that fails or a newer request
   * is made.
   */
  refresh(): Promise<boolean>
  /** Loads again all pages that were loaded, at least the first one. */
  reload(): Promise<boolean>
  /** Loads the next page, or repeats one that failed. Does nothing while loading or at the end. */
  loadMore(): Promise<void>
  /** The present version of a row: a reload may have replaced it. */
  find(row: Row): Row | undefined
}

/**
 * State of a list that is loaded page by page. Only an empty page ends the list, because the server may leave rows out
 * of a page. `keyOf` identifies a row, so that one that has moved to the next page is not shown twice.
 */
export function pagedList<Row>(
  size = 10,
  keyOf = (row: Row): unknown => Object(row).id ?? row,
): PagedList<Row> {
  let load: LoadPage<Row> | undefined
  let loadedPages = 0
  const startRequest = latestOnly()

  /** Loads a page, or all pages from `from` to `page`. The reply to an outdated request is ignored. */
  async function loadPages(list: PagedList<Row>, page: number, from = page) {
    const isLatest = startRequest()
    list.state = 'loading'
    const pages: (readonly Row[] | false)[] = await Promise.all(
      Array.from({ length: page - from + 1 }, (_, index) => load!(from + index, size)),
    ).catch((error) => {
      console.error(error)
      return [false]
    })
    if (!isLatest()) return false
    if (!pages.every((rows) => !!rows)) {
      // After a failed refresh the old rows stay, and the next page can still be loaded.
      list.state = from === 1 && list.rows.length ? 'idle' : 'failed'
      return false
    }
    const known = new Set<unknown>()
    list.rows = [...(from === 1 ? [] : list.rows), ...pages.flat()].filter(
      // Adding a known key does not make the set larger.
      (row) => known.size < known.add(keyOf(row)).size,
    )
    list.state = pages.every((rows) => rows.length) ? 'idle' : 'end'
    loadedPages = page
    return true
  }

  return {
    rows: [],
    state: 'idle',
    async start(newLoad) {
      load = newLoad ?? load
      loadedPages = 0
      this.rows = []
      this.state = 'idle'
      await this.loadMore()
    },
    refresh() {
      return loadPages(this, 1)
    },
    reload() {
      return loadPages(this, loadedPages || 1, 1)
    },
    async loadMore() {
      if (load && this.state !== 'loading' && this.state !== 'end') await loadPages(this, loadedPages + 1)
    },
    find(row) {
      return this.rows.find((one) => keyOf(one) === keyOf(row))
    },
  }
}
