import { get } from './method'

/** Goods: filtered lists, details, one SKU, all SKUs, freight, comments, preview, recommended goods and search keywords. */
export const goods = {
  'goods.getlist': get(),
  'goods.getdetial': get(),
  'goods.getproductinfo': get(),
  'goods.getrecommendkeys': get(),
  'goods.getcostfreight': get(),
  'goods.getgoodscomment': get(),
  'goods.getallproducts': get(),
  'goods.getpreview': get(),
  'goods.detail_recommend': get(),
  'goods.getsearchrecommendkeys': get(),
}
