import type { RequestOf } from '../../src/contract'
import type { Advert, BannerTarget } from '../../src/contract/advert'
import { refuse, type Handlers } from '../call'
import { campaign, sceneIn, stillLife, thingsIn } from '../pictures/addresses'
import { places } from '../seed/places'
import { goodsOnSale, isInPlace } from '../shop/goodsSearch'
import { todaysGoods } from '../shop/sales'
import { store } from '../store'
import { topicAdverts } from './topics'

const route = (val: string): BannerTarget => ({ type: 1, val, module_id: 0, merchant_id: 0, module: null })
const goods = (id: number): BannerTarget => ({ ...route(String(id)), type: 0 })
const couponPage = (id: number) => route(`/pages/my/share_coupon?id=${id}`)
const advert = (id: number, name: string, img: string, target: BannerTarget): Advert => ({
  id,
  name,
  img,
  ...target,
})

/** One banner for each first-level category. Its name ends with the id of the category. */
const categoryBanners = () =>
  [...store.categories.values()]
    .filter(({ parentId }) => !parentId)
    .map(({ id, name, image }) => {
      const picture = campaign(name, '看看新到的', `${sceneIn(image)}.560x200`)
      return advert(20 + id, `banner.${id}`, picture, route(`/pages/home/category?id=${id}`))
    })

function placeBanner({ hot_cat_id }: RequestOf<'advert.getAdvertList'>) {
  const place = places.find(({ id }) => id === Number(hot_cat_id))
  const [first] = place ? goodsOnSale().filter((one) => isInPlace(one, place.id)) : []
  if (!place || !first) return []
  const picture = campaign(place.name, place.brief, `${thingsIn(first.image)}.sand.750x300`)
  return [advert(30 + place.id, place.name, picture, goods(first.id))]
}

function saleBanner(now: number) {
  const [first] = todaysGoods(now)
  const picture = campaign('今日限时购', '夜里十二点换一批', 'clock.dusk.750x300')
  return first ? [advert(2, '今日限时购', picture, goods(first.id))] : []
}

const positions: Record<string, (fields: RequestOf<'advert.getAdvertList'>, now: number) => Advert[]> = {
  tpl_index_float: () => [
    advert(1, '领券', stillLife('red-envelope.alone.200x200'), route('/pages-boost/coupon/coupon_center')),
  ],
  tpl1_class_banner1: categoryBanners,
  tpl_seckill_banner: (_fields, now) => saleBanner(now),
  tpl_activity_alert: placeBanner,
  tpl_coupon_center_banner: () => [
    advert(
      16,
      '岁末百宝格',
      campaign('岁末百宝格|每天抽三次', '一格一物，格格有礼', 'wrapped-gift.rouge.dusk.702x300'),
      { ...route(JSON.stringify({ func_addon_id: 1, func_addon_code: 0 })), type: 11 },
    ),
    advert(
      11,
      '岁末年货集',
      campaign('岁末|年货集', '礼券四张一起领', 'new-year-basket.wine.festoon.702x300'),
      route('/pages/activity/blocks/home?id=1'),
    ),
    advert(
      6,
      '丝织服饰券',
      campaign('岁寒添衣|先领一张券', '丝织服饰满300减40', 'scarf.rouge.dusk.702x300'),
      couponPage(16),
    ),
    advert(
      7,
      '雅集券包',
      campaign('雅集券包|一单回本', '八张优惠券，只要19.9元', 'gift-bag.jade.sand.702x300'),
      route('/pages/package/list'),
    ),
    advert(
      17,
      '活动日历',
      campaign('活动日历', '一年里的热闹都在这里', 'calendar.celadon.mist.702x300'),
      route('/pages/activity/blocks/home?id=4'),
    ),
    advert(18, '好物天天抽', campaign('好物|天天抽', '每天两次好运气', 'gift-tower.rouge.sand.702x300'), {
      ...route(JSON.stringify({ func_addon_id: 2, func_addon_code: 0 })),
      type: 11,
    }),
    advert(
      8,
      '礼盒精选券',
      campaign('年礼|早些备下', '礼盒精选满300减45', 'giftbox.jade.mist.702x300'),
      couponPage(17),
    ),
  ],
  tpl_coupon_center_alert: () => [
    advert(9, '茶器专享券', campaign('茶器专享', '满200减25', 'gaiwan.celadon.mist.341x168'), couponPage(13)),
    advert(
      10,
      '夜读时光券',
      campaign('灯下夜读', '每晚八点可用', 'threadbook.indigo.haze.341x168'),
      couponPage(18),
    ),
  ],
  tpl_group_buy: () => [
    advert(
      12,
      '好友助力',
      campaign('朋友帮一把|好物更便宜', '邀请好友助力，一件一价', 'gift-tower.rouge.sand.710x240'),
      route('/pages-boost/boost/list'),
    ),
  ],
  tpl_helping_activities_banner: () => [
    advert(
      13,
      '拼团好物',
      campaign('两人成团|四季常备', '拼着买，更划算', 'four-cups.sand.702x240'),
      route('/pages-boost/spell_group/list'),
    ),
    advert(14, '领券', campaign('岁寒添衣', '丝织服饰满300减40', 'scarf.rouge.dusk.702x240'), couponPage(16)),
  ],
  tpl_helping_activities_detail_banner: () => [
    advert(
      15,
      '灯市',
      campaign('岁末灯市', '一盏灯，照着归人', 'lantern.rouge.night.glow.702x160'),
      route('/pages-boost/boost/list'),
    ),
  ],
  tpl_theme_activities: ({ theme_id }) => topicAdverts(theme_id),
  tpl_gift_goods_page: () => [
    advert(
      4,
      '送礼',
      campaign('礼到，心到', '好友自己填地址', 'wrapped-gift.ochre.wine.750x300'),
      goods(1702),
    ),
    advert(5, '茶礼', campaign('清欢一盒', '四罐茶，一只杯', 'giftbox.jade.mist.750x300'), goods(1701)),
  ],
}

const HOME_POPUP = 'tpl_index_alert'
/**
 * Maximum number of phones in `popupsSeen`, since clients choose their ids. The oldest are removed, and see the popup
 * once more.
 */
const MAX_PHONES = 10_000

export const adverts: Handlers = {
  'advert.getAdvertList': (fields, { now }) => ({
    list: Object.hasOwn(positions, fields.code) ? positions[fields.code]!(fields, now) : [],
  }),

  'v3advert.getAdvertList'({ code }, { deviceId }) {
    if (code !== HOME_POPUP || !store.settings.popup || store.popupsSeen.has(deviceId)) return []
    return [
      {
        id: 1,
        code: 'image',
        name: '新人礼',
        img_url: campaign('见面礼', '注册送三张券', 'red-envelope.coupon.dusk.moon.566x754'),
        jump_target: '/b2b/common_topic/coupon_page',
        policy_list: [],
      },
    ]
  },
  'v3advert.click'({ action }, { deviceId }) {
    if (![13, 14, 16].includes(Number(action))) refuse('请求错误,请稍后重试')
    store.popupsSeen.add(deviceId)
    if (store.popupsSeen.size > MAX_PHONES) store.popupsSeen.delete(store.popupsSeen.values().next().value!)
  },
}
