import type { Advert } from '@/contract/advert'
import type { listCards } from '@/domain/topic/cards'
import type { AppPages } from '@/kit/route'

/** A tap that is counted: its key in the statistics, and a description. */
export type CountedTap = readonly [cl: string, remark: string]

type PageAddress = `/${keyof AppPages}` | `/${keyof AppPages}?${string}`

/** Targets of taps on a campaign page. "coupon": a page that opens only after the login. */
export type TapTarget =
  { kind: 'common' | 'coupon'; target: string } | { kind: 'banner'; target: Pick<Advert, 'val' | 'type'> }

export type TopicGoods =
  | { from: 'boosts'; limit: number }
  | { from: 'sale' }
  | { from: 'place'; place: number; limit: number }
  | { from: 'teams'; limit: number }

/** A row of goods under a heading that opens all of them. */
export interface GoodsSection {
  kind: 'goods'
  goods: TopicGoods
  title: string
  note: string
  /** The item in the picture beside the title, as named in `server/pictures`. */
  thing: string
  /** Background and text colour of the heading. */
  tint: string
  ink: string
  all: PageAddress
  /** Statistics of taps on the heading and on an item. The id of the item is added to the key of `goods`. */
  counted?: { all: CountedTap; goods: CountedTap }
  hasDates?: boolean
  price?: keyof typeof listCards
}

/** Adverts in numbered slots. A slot without an advert is left out. */
export interface AdvertSection {
  kind: 'adverts'
  slots: readonly number[]
  /** Width / height. */
  ratio: string
  /** The section is left out if the server has no more adverts than this. */
  above?: number
  isFramed?: boolean
}

/** Pictures of the campaign that open other pages. */
interface LinkSection {
  kind: 'links'
  links: readonly {
    picture: string
    label: string
    opens: { kind: 'common' | 'coupon'; target: PageAddress }
    counted?: CountedTap
  }[]
  ratio: string
}

interface ViewSection {
  kind: 'view'
  part: 'far' | 'near'
}

export type Section = GoodsSection | AdvertSection | LinkSection | ViewSection

export interface Topic {
  /** Theme of the page if its address has no id. */
  id: number
  /** Name of the scenery in `server/pictures`. */
  scene: string
  title: string
  subtitle: string
  /** `ink`: colour of texts such as `subtitle`. `bar`: colour of the sky, and of the title bar after scrolling. */
  ink: string
  bar: string
  /** Colour of the title, if it is not the usual light one. */
  titleColour?: string
  /** Background colours from below the scenery to the end of the page. */
  ground: readonly string[]
  line?: string
  /** Shown in the lower part of the scenery. */
  head?: AdvertSection | LinkSection
  sections: readonly Section[]
  /** A wish at the end of the page, with its line breaks. */
  wish?: string
  /** Text of the title bar if the server has no name for the theme. */
  defaultName?: string
  isDark?: boolean
  /** Statistics of the taps on adverts, by slot. */
  adverts?: readonly CountedTap[]
  /** Theme whose adverts are shown, whatever id the address has. */
  advertsOf?: number
  /** Cards show the shop, and a single price. */
  isPlain?: boolean
  share: { path: (id: string) => string; title: string; desc: string; wxPath?: string }
}

/** Address of a picture with words and a still life, drawn by `server/pictures`. "|" breaks a horizontal title. */
export const artwork = (title: string, note: string, scene: string) =>
  `/img/words/${[title, note].filter(Boolean).map(encodeURIComponent).join('/')}/${scene}.svg`
