import type { FoundContent, FoundPerson } from '../../src/contract/video'
import { AuthorType, MarkType } from '../../src/contract/codes'
import type { Call } from '../call'
import { countFollowers, isMarked } from '../people/marked'
import { merchantIndex } from '../shop/search'
import { store, type Merchant, type User } from '../store'
import { createTextIndex, type SearchTexts } from '../textIndex'
import type { Content } from './records'
import { shopFans } from './follows'
import { authorOf, isPublic } from './wire'

/** Contents and users change often, and there are few of them, so their index is created for each search. */
function searchRows<Row>(rows: Row[], word: string, textsOf: (row: Row) => SearchTexts) {
  const index = createTextIndex(rows, textsOf)
  return index.find(index.correct(word) ?? word)
}

export function findContents(word: string, { now }: Call): Content[] {
  const shown = [...store.contents.values()].filter((content) => isPublic(content, now))
  return searchRows(shown, word, (content) => ({
    name: content.title,
    kinds: content.topicIds.map((id) => store.topics.get(id)?.name ?? ''),
    details: [authorOf(content, null).name],
    description: content.text,
  }))
}

export function foundContent(content: Content, { user }: Call): FoundContent {
  const { id, kind, title, cover, likes } = content
  const { logo, name } = authorOf(content, null)
  const is_like = isMarked(user, MarkType.content, id, store.likes)
  return { id, content_type: kind, title, cover_img_id: cover, likes, avatar: logo, name, is_like }
}

export const findPeople = (word: string): (User | Merchant)[] => [
  ...searchRows(store.users, word, ({ nickname: name, summary: description }) => ({ name, description })),
  ...merchantIndex().find(word),
]

export function foundPerson(found: User | Merchant, { user }: Call): FoundPerson {
  const { id } = found
  if ('nickname' in found) {
    const { avatar, nickname: name } = found
    const is_collection = isMarked(user, MarkType.person, id)
    return { id, user_type: AuthorType.person, avatar, name, fans: countFollowers(found), is_collection }
  }
  const is_collection = isMarked(user, MarkType.shop, id)
  return {
    id,
    user_type: AuthorType.shop,
    avatar: found.logo,
    name: found.name,
    fans: shopFans(id),
    is_collection,
  }
}
