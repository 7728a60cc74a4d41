import type { BannerTarget } from './advert'
import { get } from './method'
import type { Yuan } from './yuan'

export interface HotGoods {
  id: number
  name: string
  image: string
  price: Yuan
}

/** What the modules of the hot page hold, by `type`; three names have a role of their own. */
export interface HotTemplates {
  /** Goods. `goods_template` 1: a strip over the picture; otherwise a grid. */
  1: { goods_template: number; img_src: string; goods: HotGoods[] }
  /** A shop. */
  2: {
    img_src: string
    merchant_id: number
    merchant: { logo: string; name: string; summary: string }
    merchant_goods: HotGoods[]
  }
  /** A picture that leads somewhere. */
  3: BannerTarget & { img: string }
}

type Named<Name extends string, Template> = { id: number; type: 0; module_name: Name; template: Template }

export type HotModule =
  | {
      [Type in keyof HotTemplates]: {
        id: number
        type: Type
        module_name: string
        template: HotTemplates[Type]
      }
    }[keyof HotTemplates]
  | Named<'签到提示', { is_sign: number; conti_login_num: number | string }>
  | Named<'抢购模块', null>
  | Named<'顶部banner', { img_src: string }>

/** The hot page. */
export const pages = {
  'pages.hotpage': get<{ id?: number | string }, HotModule[]>(),
}
