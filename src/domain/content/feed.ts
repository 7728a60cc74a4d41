import { ContentType } from '@/contract/codes'
import type { ContentRecord } from '@/contract/video'

export interface FilmFeed {
  films: ContentRecord[]
  /** Loads pages until there is another film, an error or no further page. Does nothing while a page is loading. */
  loadMore(): Promise<void>
}

/** Films to swipe through. `nextPage`: number of the first page that `loadMore` requests. */
export function filmFeed(
  films: ContentRecord[],
  nextPage: number,
  load: (page: number) => Promise<readonly ContentRecord[] | false>,
): FilmFeed {
  let page = nextPage
  let isLoading = false
  let isAtEnd = false
  return {
    films,
    async loadMore() {
      if (isLoading || isAtEnd) return
      isLoading = true
      const known = new Set(this.films.map(({ id }) => id))
      let added: ContentRecord[] = []
      while (!added.length && !isAtEnd) {
        const rows = await load(page)
        if (!rows) break
        page++
        isAtEnd = !rows.length
        // Most lists also contain image posts, some pages nothing else.
        added = rows.filter((row) => row.content_type === ContentType.film && !known.has(row.id))
      }
      isLoading = false
      this.films.push(...added)
    },
  }
}
