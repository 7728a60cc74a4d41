import { MarkType } from '../../src/contract/codes'
import { timeToDate } from '../../src/domain/time'
import { refuse, type Handlers } from '../call'
import { articleTypes } from '../seed/articles'
import { store } from '../store'
import type { Article } from '../records'
import { isMarked } from '../people/marked'
import { latestFirst, pageOf } from '../paging'
import { indexTable } from '../textIndex'

const head = ({ id, title, brief, cover, at, views }: Article) => ({
  id,
  title,
  brief,
  cover,
  utime: timeToDate(at, true),
  pv: views,
})

const index = indexTable(
  () => store.articles,
  ({ title: name, brief: description }) => ({ name, description }),
)

export const articles: Handlers = {
  'articles.getArticleType': () => ({ list: articleTypes }),
  'articles.getArticleList'({ type_id, keyword, ...page }) {
    const found = index()
      .find(String(keyword ?? ''))
      .filter(({ typeId }) => !Number(type_id) || typeId === Number(type_id))
    if (!keyword) found.sort(latestFirst)
    return { list: pageOf(found, page, 10).map((article) => ({ ...head(article), logo: article.cover })) }
  },
  'articles.getArticleDetail'({ article_id }, { user }) {
    const article = store.articles.get(Number(article_id)) ?? refuse('文章不存在')
    return {
      ...head(article),
      auther: article.author,
      content: article.content,
      is_like: isMarked(user, MarkType.article, article.id, store.likes),
      likes: article.likes,
      is_collection: isMarked(user, MarkType.article, article.id),
      collections: article.collections,
    }
  },
}
