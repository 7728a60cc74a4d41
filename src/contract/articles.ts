import { get } from './method'

export interface ArticleType {
  id: number
  type_name: string
}

/** A search may return the picture only as `logo`. */
export interface ArticleRow {
  id: number
  title?: string
  brief?: string
  cover?: string
  logo?: string
  /** Date, as text. */
  utime?: string
  /** Number of views. */
  pv?: number
}

export interface Article {
  id: number
  title: string
  brief: string
  auther?: string
  /** HTML. */
  content: string
  utime: string
  pv: number
  is_like?: boolean
  likes?: number
  is_collection?: boolean
  collections?: number
}

export const articles = {
  'articles.getArticleType': get<object, { list: ArticleType[] }>(),
  'articles.getArticleList': get<
    { page: number; limit?: number; type_id?: number; keyword?: string },
    { list: ArticleRow[] }
  >(),
  'articles.getArticleDetail': get<{ article_id: number | string }, Article>(),
}
