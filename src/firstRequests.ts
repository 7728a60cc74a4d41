import type { DataOf, MethodName, RequestOf } from '@/contract'
import type { Verb } from '@/contract/method'
import type { Query } from '@/kit/route'

export interface Picture {
  path?: string
  /** Width with which the page itself requests the picture. With another width, the picture would be loaded twice. */
  width: number
}

interface FirstRequest {
  method: MethodName
  fields: object
  verb: Verb
  /** Returns the largest picture at the top of the page, if the reply contains its address. */
  picture?(data: unknown): Picture
}

const request = <M extends MethodName>(
  method: M,
  fields: RequestOf<M>,
  picture?: (data: DataOf<M>) => Picture,
  verb: Verb = 'GET',
): FirstRequest => ({ method, fields: fields as object, verb, picture: picture as FirstRequest['picture'] })

/** First requests of pages that links from outside can open, to send them while the app itself is still loading. */
export const firstRequests: Record<string, (query: Query) => FirstRequest[]> = {
  'pages/tab/live_list': () => [
    request('discover.synthesis', { page: 1, limit: 100 }, (entries) => ({
      path: entries[0]?.cover_img_id,
      width: 360,
    })),
    request('contentcat.index', {}),
  ],
  'pages/shangpin/shangpin_details': ({ id = '', product_id }) => [
    request('goods.getdetial', { id, product_id: product_id || undefined }),
  ],
  'pages/shangpin/shangpin': ({ id = '' }) => [request('categories.getchildcat', { parent_id: id })],
  'pages/home/pinpaijie': ({ id = '', page_id }) => [
    request('merchant.getdetail', { merchant_id: id }),
    request('v2merdeco.index', { merchant_id: id, page_id }, firstShopPicture, 'POST'),
    request('v2merdeco.notice', { merchant_id: id }, undefined, 'POST'),
  ],
  'pages/food/dish_home': ({ s_id: merchant_id }) => [
    request('v2foods.index', { where: JSON.stringify({ merchant_id }) }, ({ merchant }) => ({
      path: merchant?.food_merchant_image_url,
      width: 750,
    })),
  ],
  'pages-boost/coupon/coupon_center': () => [
    request('couponcenter.index', { page: 1, limit: 10, merchant_type: 0 }),
    request('advert.getAdvertList', { code: 'tpl_coupon_center_banner' }, ({ list }) => ({
      path: list?.[0]?.img,
      width: 702,
    })),
    request('advert.getAdvertList', { code: 'tpl_coupon_center_alert' }),
  ],
  'pages-live/zhibo/video_detail': ({ id = '' }) => [request('video.detail', { target_id: id, type: 1 })],
  'pages-live/zhibo/live_player': ({ id = '' }) => [
    request('live.alive', { live_id: id }, ({ image }) => ({ path: image, width: 750 })),
  ],
  'topic/page/nianhuo': ({ id = '' }) => [request('themeactivities.index', { id })],
}

function firstShopPicture([block]: DataOf<'v2merdeco.index'>): Picture {
  const first = block?.data[0]
  // Blocks with two columns and rows that scroll sideways show small pictures.
  const width = block?.type === 2 || block?.type === 4 ? 340 : 694
  return { path: first && 'img' in first ? first.img : undefined, width }
}
