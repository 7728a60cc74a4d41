import { get, post } from './method'

/** Shop home decoration: modules, recommended goods, notice, category ad, theme pages and their goods. */
export const v2merdeco = {
  'v2merdeco.theme': get(),
  'v2merdeco.theme_goods': get(),
  'v2merdeco.rec_goods': post(),
  'v2merdeco.index': post(),
  'v2merdeco.notice': post(),
  'v2merdeco.cate_ad': post(),
}
