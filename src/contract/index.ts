import { addonsturntable } from './addonsturntable'
import { advert } from './advert'
import { appplus } from './appplus'
import { articles } from './articles'
import { card } from './card'
import { cart } from './cart'
import { categories } from './categories'
import { channel } from './channel'
import { chat } from './chat'
import { contentcat } from './contentcat'
import { coupon } from './coupon'
import { couponcenter } from './couponcenter'
import { discover } from './discover'
import { exchange } from './exchange'
import { foods } from './foods'
import { foodsorder } from './foodsorder'
import { foodsposition } from './foodsposition'
import { gather } from './gather'
import { gift } from './gift'
import { goods } from './goods'
import { group } from './group'
import { groupbuy } from './groupbuy'
import { guide } from './guide'
import { helpingactivities } from './helpingactivities'
import { hotel } from './hotel'
import { hotelorder } from './hotelorder'
import { images } from './images'
import { imagetxtgoods } from './imagetxtgoods'
import { live } from './live'
import { markupbuy } from './markupbuy'
import { merchant } from './merchant'
import { order } from './order'
import { pages } from './pages'
import { paycoupons } from './paycoupons'
import { payments } from './payments'
import { physicalcard } from './physicalcard'
import { pintuan } from './pintuan'
import { policy } from './policy'
import { pushtask } from './pushtask'
import { questionnaire } from './questionnaire'
import { recommend } from './recommend'
import { redpacket } from './redpacket'
import { seckill } from './seckill'
import { sharepage } from './sharepage'
import { shopwindow } from './shopwindow'
import { telvarin } from './telvarin'
import { themeactivities } from './themeactivities'
import { user } from './user'
import { userlive } from './userlive'
import { v2coupon } from './v2coupon'
import { v2foods } from './v2foods'
import { v2foodsposition } from './v2foodsposition'
import { v2homepage } from './v2homepage'
import { v2merdeco } from './v2merdeco'
import { v2order } from './v2order'
import { v2point } from './v2point'
import { v2themepage } from './v2themepage'
import { v3advert } from './v3advert'
import { v3homepage } from './v3homepage'
import { v4homepage } from './v4homepage'
import { video } from './video'
import { weixinshare } from './weixinshare'
import { wordjump } from './wordjump'
import type { Method } from './method'

export const methods = {
  ...addonsturntable,
  ...advert,
  ...appplus,
  ...articles,
  ...card,
  ...cart,
  ...categories,
  ...channel,
  ...chat,
  ...contentcat,
  ...coupon,
  ...couponcenter,
  ...discover,
  ...exchange,
  ...foods,
  ...foodsorder,
  ...foodsposition,
  ...gather,
  ...gift,
  ...goods,
  ...group,
  ...groupbuy,
  ...guide,
  ...helpingactivities,
  ...hotel,
  ...hotelorder,
  ...images,
  ...imagetxtgoods,
  ...live,
  ...markupbuy,
  ...merchant,
  ...order,
  ...pages,
  ...paycoupons,
  ...payments,
  ...physicalcard,
  ...pintuan,
  ...policy,
  ...pushtask,
  ...questionnaire,
  ...recommend,
  ...redpacket,
  ...seckill,
  ...sharepage,
  ...shopwindow,
  ...telvarin,
  ...themeactivities,
  ...user,
  ...userlive,
  ...v2coupon,
  ...v2foods,
  ...v2foodsposition,
  ...v2homepage,
  ...v2merdeco,
  ...v2order,
  ...v2point,
  ...v2themepage,
  ...v3advert,
  ...v3homepage,
  ...v4homepage,
  ...video,
  ...weixinshare,
  ...wordjump,
}

/** Wrappers whose names do not follow the rule `group_action`. */
export const irregularNames = {
  'merchant.list': 'metchant_list',
  'goods.getdetial': 'goods_appgetdetial',
  'user.smslogin': 'login_phone',
  'user.login': 'login',
  'user.sms': 'sms',
  'user.applelogin': 'applelogin',
  'user.applebind': 'applebind',
  'user.getafterpaymentsetting': 'usergetafterpaymentsetting',
  'user.collection': 'user_goodscollection_add',
  'user.batchuncollection': 'user_collection_del',
  'chat.reply': 'chat_replay',
  'live.view': 'live_views',
  'redpacket.act_sche_get_record': 'act_sche_get_record',
  'foods.index': 'food_index',
  'foods.cart': 'food_cart',
  'foods.waimai_cart': 'food_waimai_cart',
  'v2foods.index': 'v2food_index',
  'v2foods.cart': 'v2food_cart',
  'v2foods.waimai_cart': 'v2food_waimai_cart',
  'v2foods.getdetial': 'v2food_getdetial',
  'v2foods.cartadd': 'v2food_cartadd',
  'v2foods.cartsetnums': 'v2food_cartsetnums',
  'v2foods.cartdel': 'v2food_cartdel',
  'sharepage.click': 'v2coupon_sharepage_click',
  'sharepage.item': 'v2coupon_sharepage_item',
  'hotelorder.pre': 'hotel_pre',
  'hotelorder.create': 'hotel_create',
} as const

export type Methods = typeof methods
export type MethodName = keyof Methods
export type RequestOf<M extends MethodName> =
  Methods[M] extends Method<infer Request, unknown, unknown> ? Request : never
export type DataOf<M extends MethodName> =
  Methods[M] extends Method<never, infer Data, unknown> ? Data : never
export type BesideOf<M extends MethodName> =
  Methods[M] extends Method<never, unknown, infer Beside> ? Beside : never

export type WrapperName<M extends MethodName> = M extends keyof typeof irregularNames
  ? (typeof irregularNames)[M]
  : M extends `${infer Group}.${infer Action}`
    ? `${Group}_${Action}`
    : never
