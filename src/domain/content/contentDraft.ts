import type { Published } from '@/contract/video'
import { truncate } from '../characters'

export const MAX_TITLE_LENGTH = 20
export const MAX_TEXT_LENGTH = 200
export const MAX_TOPICS = 5
export const MAX_GOODS = { 1: 1, 2: 4 }

/** Source of the linked goods: 1 bought, 2 sold by the author. */
export type GoodsTab = keyof typeof MAX_GOODS

export interface ChosenGoods {
  id: number
  image: string
}

export interface ContentDraft {
  /** Path of the original film, or "story" for an image post. */
  about: string
  /** The film that was uploaded. If its post is sent again, the server recognises it by this file. */
  uploadedFilm?: { path: string; video: string; obj: string }
  /** Addresses of uploaded pictures, by path. The server recognises a repeated image post by the first one. */
  uploadedPictures?: Record<string, string>
  /** Index of the frame that is the cover of an edited film; the first if missing. */
  frame?: number
  title: string
  content: string
  content_cat: { id: number; name: string }[]
  goods_id: number[]
  /** Source of `goods_id`. Goods of both sources are never mixed. */
  selTab: GoodsTab | ''
}

export const emptyDraft = (about: string): ContentDraft => ({
  about,
  title: '',
  content: '',
  content_cat: [],
  goods_id: [],
  selTab: '',
})

/** Tags begin with a letter, so that "<10cm" and ">80度" remain. */
const HTML_TAG = /<\/?[a-z][\w-]*(\s[^<>]*)?\/?>/gi

export const cleanText = (text: string, maxLength: number) => truncate(text.replace(HTML_TAG, ''), maxLength)

/** Converts a draft for the server, which swaps the numbers of the goods sources. */
export function toPublished({ title, content, content_cat, goods_id, selTab }: ContentDraft): Published {
  const text = cleanText(content, MAX_TEXT_LENGTH)
  return {
    title: cleanText(title, MAX_TITLE_LENGTH),
    content: text,
    keyword: text,
    content_cat: content_cat.map(({ id }) => id),
    goods_id: goods_id.map((id) => ({ id, type: selTab === 1 ? 2 : 1 })),
  }
}
