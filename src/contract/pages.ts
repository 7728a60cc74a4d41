import type { BannerTarget } from './advert'
import { get } from './method'
import type { Yuan } from './yuan'

export interface HotGoods {
  id: number
  name: string
  image: string
  price: Yuan
}

/** Contents of the modules of the hot page with the types 1 to 3. The app finds the others by their names. */
export interface HotTemplates {
  /** Goods. `goods_template` 1: a strip over the picture; any other value: a grid. */
  1: { goods_template: number; img_src: string; goods: HotGoods[] }
  /** A shop. */
  2: {
    img_src: string
    merchant_id: number
    merchant: { logo: string; name: string; summary: string }
    merchant_goods: HotGoods[]
  }
  /** A picture that can have a link. */
  3: BannerTarget & { img: string }
}

/** A module without a template is not shown, except the flash sale. */
type Module<Type, Name, Template> = { id: number; type: Type; module_name: Name; template?: Template | null }

export type HotModule =
  | {
      [Type in keyof HotTemplates]: Module<Type, string, HotTemplates[Type]>
    }[keyof HotTemplates]
  | Module<0, '签到提示', { is_sign?: number; conti_login_num?: number | string }>
  | Module<0, '抢购模块', null>
  | Module<0, '顶部banner', { img_src: string }>

export const pages = {
  'pages.hotpage': get<{ id?: number | string }, HotModule[]>(),
}
