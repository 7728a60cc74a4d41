import { AuthorType } from '@/contract/codes'
import type { DiscoverEntry } from '@/contract/discover'
import type {
  Author,
  CollectedContent,
  ContentRecord,
  FollowedWork,
  FoundContent,
  LikedContent,
  TopicEntry,
  WireContent,
} from '@/contract/video'

/** A film, a recording or an image post from any reply. Some replies leave out fields. */
type Row = { [Field in keyof Omit<WireContent, 'merchant'>]?: WireContent[Field] | null } & {
  id: number
  content_type: ContentRecord['content_type']
  merchant?: Partial<Author> | null
  image_id?: string | null
}

/** Values for fields that a reply leaves out. Content without a status counts as public. */
const DEFAULTS: Omit<ContentRecord, 'id' | 'content_type' | 'merchant' | 'is_collection'> = {
  title: '',
  content: '',
  video: '',
  cover_img_id: '',
  banner_imgs: [],
  topic: [],
  goods: [],
  merchant_id: 0,
  user_type: AuthorType.person,
  status: 2,
  on_shelf: 1,
  views: 0,
  likes: 0,
  collections: 0,
  is_like: false,
  is_content_collection: false,
  is_live: 0,
  livetv_id: 0,
  is_screen: 0,
  is_top: 0,
  create_time: '',
  message: null,
}

const withoutNulls = <Fields extends object>(fields: Fields) =>
  Object.fromEntries(Object.entries(fields).filter(([, value]) => value !== null && value !== undefined))

/**
 * Converts a row of any list, or the details of a content. An author counts as followed unless the row says otherwise:
 * a server that ignores `wanted` would unfollow them if they were followed again.
 */
export function contentRecord(row: Row): ContentRecord {
  const { merchant, image_id, url, ...fields } = row
  const record: Omit<ContentRecord, 'merchant' | 'is_collection'> = {
    ...structuredClone(DEFAULTS),
    ...(withoutNulls(fields) as Pick<Row, 'id' | 'content_type'>),
  }
  const author = { id: record.merchant_id, name: '', logo: '', is_live: 0, is_collections: true }
  Object.assign(author, withoutNulls(merchant ?? {}))
  return {
    ...record,
    video: record.video || url || '',
    cover_img_id: record.cover_img_id || image_id || '',
    merchant: author,
    merchant_id: record.merchant_id || author.id,
    is_live: record.is_live || author.is_live || 0,
    is_collection: author.is_collections,
  }
}

/** Null if the content does not exist. */
export const detailOf = (data: WireContent | null | undefined) => (data?.id ? contentRecord(data) : null)

export const likedContent = ({ avatar: logo, name, ...row }: LikedContent) =>
  contentRecord({ ...row, merchant: { logo, name } })

/** Returns an empty array for deleted content, for use with `flatMap`. */
export function collectedContent({ target_id: id, target_name: title, video }: CollectedContent) {
  if (!video) return []
  const { user, ...row } = video
  return contentRecord({ ...row, id, title, merchant: user, status: 2, on_shelf: 1 })
}

export const topicContent = ({ target_id: id, ...row }: TopicEntry) => contentRecord({ ...row, id })

export const foundContent = ({ avatar: logo, name, ...row }: FoundContent) =>
  contentRecord({ ...row, merchant: { logo, name } })

/** The fields of the feed entry take precedence over those of the content in it. */
export function discoveredContent({ content, ...entry }: DiscoverEntry) {
  const record = typeof content === 'string' ? { content } : (content ?? {})
  return contentRecord({ ...record, ...entry, merchant: { ...record.merchant, ...entry.merchant } })
}

export const followedContent = ({ content, target_id: id, cover_img, ...work }: FollowedWork) =>
  contentRecord({
    ...content,
    ...work,
    id,
    cover_img_id: cover_img || work.banner_imgs?.[0],
    merchant: { ...work.merchant, is_collections: true },
  })
