/** The rows of one page, or false when they could not be had. */
export type LoadPage<Row = unknown> = (page: number, size: number) => Promise<readonly Row[] | false>

export interface PagedList<Row> {
  rows: Row[]
  /** idle: more may follow. end: everything is there; without rows the list is empty. */
  state: 'idle' | 'loading' | 'failed' | 'end'
  /** Empties the list and loads its first page. Later calls, for another tab or search, may leave `load` out. */
  start(load?: LoadPage<Row>): Promise<void>
  /** Loads the first page again; the rows stay until the new ones are there. Tells whether they came. */
  refresh(): Promise<boolean>
  /** Loads again every page that is there: who comes back to the list finds it as long as it was. */
  renew(): Promise<boolean>
  /** Loads the next page, or the one that failed once more. Does nothing while loading or at the end. */
  more(): Promise<void>
}

/**
 * The life of a list that is loaded page by page. A page keeps it in its data and draws `rows`. An empty page ends it; a
 * short one does not, since a server may leave rows out of a page. `keyOf` tells a row that new ones have pushed onto the
 * next page: it is not shown twice.
 */
export function pagedList<Row>(size = 10, keyOf = (row: Row): unknown => row): PagedList<Row> {
  let load: LoadPage<Row> | undefined
  let loadedPages = 0
  let lastRequest = 0

  /** Loads a page into the list, or all up to it anew. A reply that comes too late to matter changes nothing. */
  async function ask(list: PagedList<Row>, page: number, from = page) {
    const request = ++lastRequest
    list.state = 'loading'
    const pages: (readonly Row[] | false)[] = await Promise.all(
      Array.from({ length: page - from + 1 }, (_, index) => load!(from + index, size)),
    ).catch((error) => {
      console.error(error)
      return [false]
    })
    if (request !== lastRequest) return false
    if (!pages.every((rows) => !!rows)) {
      // What a failed refresh leaves on the screen is still good, and its next page can still be asked for.
      list.state = from === 1 && list.rows.length ? 'idle' : 'failed'
      return false
    }
    const known = new Set<unknown>()
    list.rows = [...(from === 1 ? [] : list.rows), ...pages.flat()].filter(
      // What is known already does not make the set any larger.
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
      await this.more()
    },
    refresh() {
      return ask(this, 1)
    },
    renew() {
      return ask(this, loadedPages || 1, 1)
    },
    async more() {
      if (load && this.state !== 'loading' && this.state !== 'end') await ask(this, loadedPages + 1)
    },
  }
}
