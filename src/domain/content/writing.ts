import type { Published } from '@/contract/video'
import { cutTo } from '../characters'

export const TITLE = 20
export const TEXT = 200
export const MOST_TOPICS = 5
/** Of goods that were bought only one is recommended; nobody sells more than four at once. */
export const MOST_GOODS = { 1: 1, 2: 4 }

/** Where linked goods come from. 1: bought, 2: sold by the author. */
export type GoodsTab = keyof typeof MOST_GOODS

export interface ChosenGoods {
  id: number
  image: string
}

/** What somebody writes to a film or a story before it is published. */
export interface Writing {
  /** The film or the first picture that it is about. */
  about: string
  /** Where the finished film is kept, once it is. */
  film?: string
  /** Which of its pictures is the cover: the first unless another was chosen. */
  frame?: number
  title: string
  content: string
  content_cat: { id: number; name: string }[]
  goods_id: number[]
  /** The kind of these goods; they are never mixed. */
  selTab: GoodsTab | ''
}

export const blankWriting = (about: string): Writing => ({
  about,
  title: '',
  content: '',
  content_cat: [],
  goods_id: [],
  selTab: '',
})

/** Begins with a letter: what is <10cm and >80度 is told of a cup. */
const TAG = /<\/?[a-z][\w-]*(\s[^<>]*)?\/?>/gi

/** Takes out markup, and whatever is too long. */
export const cleanText = (text: string, longest: number) => cutTo(text.replace(TAG, ''), longest)

/** How it goes to the server, where the kinds of goods have other numbers. */
export function published({ title, content, content_cat, goods_id, selTab }: Writing): Published {
  const text = cleanText(content, TEXT)
  return {
    title: cleanText(title, TITLE),
    content: text,
    keyword: text,
    content_cat: content_cat.map(({ id }) => id),
    goods_id: goods_id.map((id) => ({ id, type: selTab === 1 ? 2 : 1 })),
  }
}
