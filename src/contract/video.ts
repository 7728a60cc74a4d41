import { get, post } from './method'
import type { Notice } from './notices'
import type { Yuan } from './yuan'

/** Author of a film or an image post. `id` is the id of a user or a shop, see `user_type`. */
export interface Author {
  id: number
  name: string
  logo: string
  /** Id of the author's current live room, or 0. */
  is_live: number
  /** Whether the user follows the author; true if unknown. */
  is_collections: boolean
}

export interface LinkedGoods {
  id: number
  name: string
  image: string
  price: Yuan
  /** 1 sold by the author, 2 sold on the usual page of the item. */
  type: 1 | 2
}

/** Fields of a film or an image post in most lists. */
interface ContentSummary {
  id: number
  /** See `ContentType`. */
  content_type: 1 | 2
  title: string
  cover_img_id: string
  likes: number
}

interface ContentFields extends ContentSummary {
  /** May be empty. */
  content: string
  topic: { id: number; name: string }[]
  goods: LinkedGoods[]
  merchant_id: number
  /** 1 a shop, 2 a person. */
  user_type: 1 | 2
  /** 1 in review, 2 accepted, -2 removed, any other value below 2: rejected. */
  status: number
  on_shelf: 0 | 1
  views: number
  collections: number
  is_like: boolean
  is_content_collection: boolean
}

/** A film, a recording or an image post, as the server sends it. */
export interface WireContent extends ContentFields {
  /** Address of the film. */
  video?: string
  /** Address of the recording of a live stream, if `video` is empty. */
  url?: string
  /** Pictures of an image post. */
  banner_imgs?: string[]
  merchant?: Author
  is_live?: number
  is_screen?: 0 | 1
  is_top?: 0 | 1
  create_time?: string
  message?: Notice | null
  livetv_id?: number
}

/**
 * A film, a recording or an image post, as the app uses it. `domain/content/record.ts` creates it from the server's
 * records.
 */
export interface ContentRecord extends ContentFields {
  /** Address of the film or the recording; may be empty. */
  video: string
  banner_imgs: string[]
  merchant: Author
  /** Whether the user follows the author; true if unknown. */
  is_collection: boolean
  /** Id of the author's current live room, or 0. */
  is_live: number
  /** For a recording: id of the live room whose goods it shows, or 0. */
  livetv_id: number
  /** 1: the film player does not show it in youth mode. */
  is_screen: 0 | 1
  /** 1: pinned to the top of the author's page. */
  is_top: 0 | 1
  /** Empty if unknown. */
  create_time: string
  /** Why it was rejected or removed. Only for the author. */
  message: Notice | null
}

export interface LikedContent extends ContentSummary {
  merchant_id: number
  avatar: string
  name: string
  content: string
  video?: string
  is_like?: boolean
}

/** `video` is missing if the content no longer exists. */
export interface CollectedContent {
  target_id: number
  target_name: string
  video?:
    | (Pick<ContentSummary, 'content_type' | 'cover_img_id' | 'likes'> &
        Partial<Omit<WireContent, 'id' | 'merchant'>> & { user: { logo: string; name: string } })
    | null
}

/** An entry of a topic. `id` is the id of the entry, `target_id` that of the content. */
export interface TopicEntry extends WireContent {
  target_id: number
}

export interface FoundContent extends ContentSummary {
  /** Used if there is no cover. */
  image_id?: string
  avatar: string
  name: string
  is_like?: boolean
}

/** Texts and links of a new film or image post. */
export interface Published {
  title: string
  content: string
  /** Text for the search, the same as `content`. */
  keyword: string
  /** Ids of topics. */
  content_cat: number[]
  /** `type` as in `LinkedGoods`. */
  goods_id: { id: number; type: 1 | 2 }[]
}

export interface AuthorProfile {
  id: number
  name: string
  logo: string
  summary?: string
  concerned: number
  collections: number
  likes: number
  is_collection: boolean
  /** `forecast_time`: start of the current or next live stream; "0000-00-00 00:00:00" if unknown. */
  live_room?: { id: number; live_status: 1 | 3; forecast_time: string } | null
  /** "0000-00-00 00:00:00" for none. */
  video_unban_time?: string
  video_ban_status: 0 | 1
}

/**
 * Pictures for a film that has only a sound track. The file has the address of the sound track, with another ending.
 */
export interface DrawnFilm {
  shots: {
    /** In seconds. */
    from: number
    until: number
    picture: string
    /** Movement of the camera. */
    move: 'in' | 'out' | 'left' | 'right' | 'up'
    /** Effect over the picture. */
    air: 'none' | 'rain' | 'snow' | 'sparks' | 'petals' | 'steam' | 'mist' | 'dust'
    /** "|" is a line break. */
    words: string
    /** The picture is too bright for white text. */
    isLight: boolean
  }[]
}

/** A film or an image post of an author whom the user follows. `type` 1: has no content to show. */
export interface FollowedWork {
  type: number
  target_id: number
  /** 1 a shop, 2 a person. */
  user_type: 1 | 2
  merchant: Omit<Author, 'is_live' | 'is_collections'> & { is_live?: number }
  /** May be missing for an image post. */
  cover_img?: string
  /** Only for an image post. */
  banner_imgs?: string[]
  collections: number
  is_content_collection: boolean
  content: Omit<ContentSummary, 'cover_img_id'> &
    Pick<WireContent, 'content' | 'video' | 'is_like' | 'create_time'>
}

export interface FoundPerson {
  id: number
  /** 1 a shop, 2 a person. */
  user_type: 1 | 2
  avatar: string
  name: string
  fans: number
  is_collection: boolean
}

type Paged = { page: number; limit: number }
/** `type`: 1 a film or an image post, 2 the recording of a live stream. */
type ContentTarget = { target_id: number | string; type: 1 | 2 }

/** Films, image posts and their authors. */
export const video = {
  /** Contents of the authors whom the user follows. */
  'video.index': get<Paged & { tab: 'collection' }, FollowedWork[]>(),
  'video.merchant': get<{ merchant_id: number | string; type?: 2 }, AuthorProfile>(),
  /** `wanted`: the new state, so that a repeated request does not undo the first. */
  'video.like': get<ContentTarget & { wanted?: boolean }, null>({ acts: true }),
  'video.cates': get<{ merchant_id: number | string }, { id: number; cate_name: string }[]>({ none: [] }),
  'video.videos': get<
    Paged & { merchant_id: number | string; user_type?: 2; cate_id?: number },
    WireContent[],
    { count: number }
  >(),
  /** Recordings of live streams. */
  'video.records': get<Paged & { merchant_id: number | string }, WireContent[]>(),
  /** Followed authors who are live now. */
  'video.livetv': get<object, { livetv_id: number; logo: string; name: string }[]>({ none: [] }),
  /** Empty, or without an `id`, if the content no longer exists. */
  'video.detail': get<ContentTarget, WireContent | null | undefined>({ mayBeEmpty: true }),
  /** `tab`: 1 films and image posts, 2 users and shops. */
  'video.search': get<Paged & { tab: 1 | 2; key_word: string }, (FoundContent | FoundPerson)[]>(),
  'video.likes_video': get<Paged & { uid: number | string }, LikedContent[]>(),
  'video.views': post<ContentTarget & { cid: string }, null>({ silent: 'always' }),
  'video.click_goods': post<{ video_id: number; goods_id: number }, null>({ silent: 'always' }),
  'video.del_video': post<{ id: number | string }, null>(),
  /** `video`: id of an uploaded film, see `images.video_uploader`. `obj`: its name in the file store. */
  'video.create': post<Published & { cover_img_id: string; video: string; obj: string }, null>(),
  /** `content_imgs`: addresses of the pictures, joined by commas. The first is the cover. */
  'video.image_txt_create': post<Published & { cover_img_id: string; content_imgs: string }, null>(),
}
