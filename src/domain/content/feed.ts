import { ContentType } from '@/contract/codes'
import type { ContentRecord } from '@/contract/video'

export interface FilmFeed {
  films: ContentRecord[]
  /** Loads the next page. Does nothing while a page is loading or after the last one. */
  loadMore(): Promise<void>
}

/** Films to swipe through. Continues with the next pages of the list from which they were opened. */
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
      const rows = await load(page)
      isLoading = false
      if (!rows) return
      page++
      isAtEnd = !rows.length
      const known = new Set(this.films.map(({ id }) => id))
      // Most lists also contain image posts.
      this.films.push(...rows.filter((row) => row.content_type === ContentType.film && !known.has(row.id)))
    },
  }
}
