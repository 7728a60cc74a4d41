import { get, post } from './method'
import type { Notice } from './notices'
import type { Yuan } from './yuan'

/** Who made a content: `id` is a user's or a shop's, see `user_type`. */
export interface Author {
  id: number
  name: string
  logo: string
  /** His live room that is on air, or 0. */
  is_live: number
  /** The user follows him. */
  is_collections: boolean
}

export interface LinkedGoods {
  id: number
  name: string
  image: string
  price: Yuan
  /** 2 bought and recommended, 1 sold by the author. */
  type: 1 | 2
}

/** What every list tells of a film or a story in pictures. */
interface Work {
  id: number
  /** See `ContentType`. */
  content_type: 1 | 2
  title: string
  cover_img_id: string
  likes: number
}

interface Told extends Work {
  /** May be empty. */
  content: string
  topic: { id: number; name: string }[]
  goods: LinkedGoods[]
  merchant_id: number
  /** 1 a shop, 2 a person. */
  user_type: 1 | 2
  /** 1 looked at, 2 passed, -2 taken down, others below 2 refused. */
  status: number
  on_shelf: 0 | 1
  views: number
  collections: number
  is_like: boolean
  is_content_collection: boolean
}

/** A film or a story as the server tells it. */
export interface WireContent extends Told {
  /** What plays a film. */
  video?: string
  /** What plays a recording, where `video` is empty. */
  url?: string
  /** Of a story. */
  banner_imgs?: string[]
  merchant?: Author
  is_live?: number
  is_screen?: 0 | 1
  is_top?: 0 | 1
  create_time?: string
  message?: Notice | null
  livetv_id?: number
}

/** A film or a story as the pages know it, whichever list it comes from: see domain/content/record.ts. */
export interface ContentRecord extends Told {
  /** What plays a film; empty for a story. */
  video: string
  banner_imgs: string[]
  merchant: Author
  /** The user follows its author. */
  is_collection: boolean
  /** Its author's live room that is on air, or 0. */
  is_live: number
  /** Of a recording: the live whose goods it sells, or 0. */
  livetv_id: number
  /** 1: not for young people. */
  is_screen: 0 | 1
  /** 1: stands before its author's other works. */
  is_top: 0 | 1
  /** Empty for not told. */
  create_time: string
  /** To its author: why it is not shown. */
  message: Notice | null
}

/** What somebody likes. */
export interface LikedContent extends Work {
  merchant_id: number
  avatar: string
  name: string
  content: string
  video?: string
}

/** What the user has collected. Its content is missing once it is gone. */
export interface CollectedContent {
  target_id: number
  target_name: string
  video?:
    | (Pick<Work, 'content_type' | 'cover_img_id' | 'likes'> &
        Partial<Omit<WireContent, 'id' | 'merchant'>> & { user: { logo: string; name: string } })
    | null
}

/** What a topic holds: `id` is the entry's, `target_id` the content's. */
export interface TopicEntry extends WireContent {
  target_id: number
}

/** A film or a story that was searched for. */
export interface FoundContent extends Work {
  /** Where there is no cover. */
  image_id?: string
  avatar: string
  name: string
}

/** What its author says of a film or a story. */
export interface Published {
  title: string
  content: string
  /** What it is found by: the text again. */
  keyword: string
  /** Ids of topics. */
  content_cat: number[]
  /** `type` as in `LinkedGoods`. */
  goods_id: { id: number; type: 1 | 2 }[]
}

/** The public side of whoever makes contents. */
export interface AuthorProfile {
  id: number
  name: string
  logo: string
  summary?: string
  concerned: number
  collections: number
  likes: number
  is_collection: boolean
  /** `forecast_time`: when the next one begins, "0000-00-00 00:00:00" for not known. */
  live_room?: { id: number; live_status: 1 | 3; forecast_time: string } | null
  /** "0000-00-00 00:00:00" for none. */
  video_unban_time?: string
  video_ban_status: 0 | 1
}

/**
 * What is seen while a drawn film sounds. Its address is that of the sound with another ending.
 */
export interface DrawnFilm {
  shots: {
    /** Seconds. */
    from: number
    until: number
    picture: string
    /** Where the eye goes. */
    move: 'in' | 'out' | 'left' | 'right' | 'up'
    /** What is in the air. */
    air: 'none' | 'rain' | 'snow' | 'sparks' | 'petals' | 'steam' | 'mist' | 'dust'
    /** "|" breaks the line. */
    words: string
    /** White words could not be read on its picture. */
    isLight: boolean
  }[]
}

/** What somebody has made whom the user follows. `type` 1: nothing to be shown. */
export interface FollowedWork {
  type: number
  target_id: number
  /** 1 a shop, 2 a person. */
  user_type: 1 | 2
  merchant: Omit<Author, 'is_live' | 'is_collections'> & { is_live?: number }
  /** Of a film. */
  cover_img?: string
  /** Of a story. */
  banner_imgs?: string[]
  collections: number
  is_content_collection: boolean
  content: Omit<Work, 'cover_img_id'> & Pick<WireContent, 'content' | 'video' | 'is_like' | 'create_time'>
}

/** A maker of films, or a shop. */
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
/** `type` 1: a film or a story; 2: the recording of a live. */
type Which = { target_id: number | string; type: 1 | 2 }

/** Films and stories in pictures, and who makes them. */
export const video = {
  /** What those have made whom the user follows. */
  'video.index': get<Paged & { tab: 'collection' }, FollowedWork[]>(),
  'video.merchant': get<{ merchant_id: number | string; type?: 2 }, AuthorProfile>(),
  /** `wanted`: whether it is liked from now on. */
  'video.like': get<Which & { wanted?: boolean }, null>({ acts: true }),
  'video.cates': get<{ merchant_id: number | string }, { id: number; cate_name: string }[]>({ none: [] }),
  'video.videos': get<
    Paged & { merchant_id: number | string; user_type?: 2; cate_id?: number },
    WireContent[],
    { count: number }
  >(),
  /** Recordings of lives. */
  'video.records': get<Paged & { merchant_id: number | string }, WireContent[]>(),
  /** Those of them who are on air. */
  'video.livetv': get<object, { livetv_id: number; logo: string; name: string }[]>({ none: [] }),
  /** Nothing, or a record without an `id`: there is no such content any more. */
  'video.detail': get<Which, WireContent | null | undefined>({ mayBeEmpty: true }),
  /** `tab` 1 films and stories, 2 those who make them. */
  'video.search': get<Paged & { tab: 1 | 2; key_word: string }, (FoundContent | FoundPerson)[]>(),
  'video.likes_video': get<Paged & { uid: number | string }, LikedContent[]>(),
  'video.views': post<Which & { cid: string }, null>({ silent: 'always' }),
  'video.click_goods': post<{ video_id: number; goods_id: number }, null>({ silent: 'always' }),
  'video.del_video': post<{ id: number | string }, null>(),
  /** `video`: a film that was sent before, see `images.video_uploader`; `obj` names it in the store. */
  'video.create': post<Published & { cover_img_id: string; video: string; obj: string }, null>(),
  /** `content_imgs`: addresses of pictures, joined by commas. The first is the cover. */
  'video.image_txt_create': post<Published & { cover_img_id: string; content_imgs: string }, null>(),
}
