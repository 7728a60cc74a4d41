import type { AdvertSection, GoodsSection, Topic } from './topic'

type Look = Pick<GoodsSection, 'title' | 'note' | 'thing' | 'tint' | 'ink'>

/**
 * Sections that the campaigns for Christmas and New Year's Day share, each in its own colours. Taps on both are counted
 * as one campaign.
 */
export const winterHolidays = (
  looks: Record<'boosts' | 'place' | 'sale', Look>,
  last: Pick<AdvertSection, 'ratio' | 'isFramed'>,
): Pick<Topic, 'adverts' | 'head' | 'sections'> => ({
  adverts: [
    ['christmas_topicPage_banner1', '活动专题页1banner点击数'],
    ['christmas_topicPage_banner2', '活动专题页2banner点击数'],
    ['christmas_topicPage_banner3', '活动专题页3banner点击数'],
    ['christmas_topicPage_banner4', '活动专题页4banner点击数'],
    ['christmas_topicPage_banner5', '活动专题页5banner点击数'],
  ],
  head: { kind: 'adverts', slots: [0, 1], ratio: '344 / 222' },
  sections: [
    {
      ...looks.boosts,
      kind: 'goods',
      goods: { from: 'boosts', limit: 15 },
      all: '/pages-boost/boost/list',
      counted: {
        all: ['christmas_help_banner', '助力假期出游查看全部点击数'],
        goods: ['christmas_help_goods_', '助力每个商品的点击数'],
      },
    },
    { kind: 'adverts', slots: [2], ratio: '702 / 220' },
    { kind: 'view', part: 'far' },
    {
      ...looks.place,
      kind: 'goods',
      goods: { from: 'place', place: 15, limit: 20 },
      all: '/pages/shangpin/shangpin_remen?id=15&module_id=2',
      counted: {
        all: ['christmas_recommend_banner', '人气推荐按钮查看全部点击数'],
        goods: ['christmas_recommend_goods_', '人气推荐每个商品的点击数'],
      },
    },
    { kind: 'adverts', slots: [3], ratio: '702 / 220' },
    { kind: 'view', part: 'near' },
    {
      ...looks.sale,
      kind: 'goods',
      goods: { from: 'sale' },
      all: '/pages/xianshi/shangpin_xianshi',
      counted: {
        all: ['christmas_limitedTime_banner', '限时购按钮查看全部点击数'],
        goods: ['christmas_limitedTime_goods_', '限时购每个商品的点击数'],
      },
    },
    { kind: 'adverts', slots: [4], ...last },
  ],
})
