import { get } from './method'

/** Articles: their tabs, paged lists and detail. */
export const articles = {
  'articles.getArticleType': get(),
  'articles.getArticleList': get(),
  'articles.getArticleDetail': get(),
}
