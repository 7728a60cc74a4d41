import { get } from './method'

export interface ArticleType {
  id: number
  type_name: string
}

export interface ArticleRow {
  id: number
  title: string
  brief: string
  cover: string
  /** The cover again, for the search results. */
  logo: string
  /** Time of the last change, as text. */
  utime: string
  /** Readers. */
  pv: number
}

export interface Article extends Omit<ArticleRow, 'logo'> {
  type_id: number
  auther: string
  /** HTML. */
  content: string
  is_like: boolean
  likes: number
  is_collection: boolean
  collections: number
}

/** Articles: their tabs, paged lists and detail. */
export const articles = {
  'articles.getArticleType': get<object, { list: ArticleType[] }>(),
  'articles.getArticleList': get<
    { page: number; limit?: number; type_id?: number; keyword?: string },
    { list: ArticleRow[] }
  >(),
  'articles.getArticleDetail': get<{ article_id: number | string }, Article>(),
}
