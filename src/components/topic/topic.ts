import type { Advert } from '@/contract/advert'
import type { listCards } from '@/domain/topic/cards'
import type { AppPages } from '@/kit/route'

/** A click that is counted: the name it is counted under, and what it is in words. */
export type Counted = readonly [cl: string, remark: string]

type PageAddress = `/${keyof AppPages}` | `/${keyof AppPages}?${string}`

/** What a tap on a campaign page opens. "coupon": a page that needs a login. */
export type Opens =
  { kind: 'common' | 'coupon'; target: string } | { kind: 'banner'; target: Pick<Advert, 'val' | 'type'> }

export type TopicGoods =
  | { from: 'boosts'; limit: number }
  | { from: 'sale' }
  | { from: 'place'; place: number; limit: number }
  | { from: 'teams'; limit: number }

/** A row of goods under a heading that leads to all of them. */
export interface GoodsSection {
  kind: 'goods'
  goods: TopicGoods
  title: string
  note: string
  /** The thing beside the title, in the words of the picture workshop. */
  thing: string
  /** The heading's light and its ink. */
  tint: string
  ink: string
  all: PageAddress
  /** The second one goes on with the goods' id. */
  counted?: { all: Counted; goods: Counted }
  /** Each day of the sale can be chosen. */
  hasDates?: boolean
  price?: keyof typeof listCards
}

/** Adverts in their numbered places; one that the server does not have leaves its place out. */
export interface AdvertSection {
  kind: 'adverts'
  slots: readonly number[]
  /** Width by height. */
  ratio: string
  /** Shown only while the server has more adverts than this. */
  above?: number
  isFramed?: boolean
}

/** A picture of the campaign that leads somewhere. */
interface LinkSection {
  kind: 'links'
  links: readonly {
    picture: string
    label: string
    opens: { kind: 'common' | 'coupon'; target: PageAddress }
    counted?: Counted
  }[]
  ratio: string
}

/** Land between two sections. */
interface ViewSection {
  kind: 'view'
  /** Of the scenery. */
  part: 'far' | 'near'
}

export type Section = GoodsSection | AdvertSection | LinkSection | ViewSection

/** A campaign page as its table tells it. */
export interface Topic {
  /** The theme whose name and adverts it shows where its address has none. */
  id: number
  /** Its scenery in the picture workshop. */
  scene: string
  title: string
  /** Above the title. */
  over: string
  /** Ink of the bar and of the words over it, and the ground that the bar gains. */
  ink: string
  bar: string
  /** Ink of the title; usually it is light, on what rises behind it. */
  words?: string
  /** From below the scenery down to the end. */
  ground: readonly string[]
  /** A line under the adverts in the head. */
  line?: string
  /** What the head's lower edge carries. */
  head?: AdvertSection | LinkSection
  sections: readonly Section[]
  /** What is wished at the end, line by line. */
  wish?: string
  /** What it is called when the server has no name for it. */
  unnamed?: string
  isDark?: boolean
  /** By advert place. */
  adverts?: readonly Counted[]
  /** Adverts are those of this theme, whatever the address says. */
  advertsOf?: number
  /** Cards say who sells, and one price. */
  isPlain?: boolean
  share: { path: (id: string) => string; title: string; desc: string; wxPath?: string }
}

/** A few words beside a still life, drawn by the picture workshop. "|" breaks the title. */
export const artwork = (title: string, note: string, scene: string) =>
  `/img/words/${[title, note].filter(Boolean).map(encodeURIComponent).join('/')}/${scene}.svg`
