import type { MethodName } from '@/contract'
import type { Query } from '@/kit/route'

type Call = [method: MethodName, fields?: object]

/**
 * The pages to which links from outside lead, with what each asks first: it is on its way, as the page's files are, while
 * the app itself still comes.
 */
export const firstCalls: Record<string, (query: Query) => Call[]> = {
  'pages/tab/live_list': () => [['discover.synthesis', { page: 1, limit: 100 }], ['contentcat.index']],
  'pages/shangpin/shangpin_details': ({ id }) => [['goods.getdetial', { id }]],
  'pages/shangpin/shangpin': ({ id }) => [['categories.getchildcat', { parent_id: id }]],
  'pages/home/pinpaijie': ({ id }) => [['merchant.getdetail', { merchant_id: id }]],
  'pages/food/dish_home': ({ s_id }) => [['v2foods.index', { where: { merchant_id: s_id } }]],
  'pages-boost/coupon/coupon_center': () => [
    ['couponcenter.index', { page: 1, limit: 10, merchant_type: 0 }],
    ['advert.getAdvertList', { code: 'tpl_coupon_center_banner' }],
    ['advert.getAdvertList', { code: 'tpl_coupon_center_alert' }],
  ],
  'pages-live/zhibo/video_detail': ({ id }) => [['video.detail', { target_id: id, type: 1 }]],
  'pages-live/zhibo/live_player': ({ id }) => [['live.alive', { live_id: id }]],
  'topic/page/nianhuo': ({ id }) => [['themeactivities.index', { id }]],
}
