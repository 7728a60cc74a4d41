import type { Advert, BannerTarget } from '../../src/contract/advert'
import { refuse, type Handlers } from '../call'
import { campaign } from '../pictures/addresses'

type Target = [type: number, val: string, moduleId?: number]

const page = (path: string): Target => [1, path]
const goods = (id: number): Target => [0, String(id)]
const place = (id: number): Target => [5, String(id), 2]
const shop = (id: number): Target => [6, String(id)]
const boosts: Target = [9, '1']
const topic = (id: number): Target => [10, String(id)]
const lottery: Target = [11, JSON.stringify({ func_addon_id: 34, func_addon_code: 0 })]
const teams: Target = [12, '1']

type Plan = [title: string, note: string, scene: string, target: Target]

/** The adverts of each page are in the order of their places. */
const topics: Record<number, { name: string; adverts: Plan[] }> = {
  1: {
    name: '双十二年终盛典',
    adverts: [
      ['年度|尖货', '', 'teapot.celadon.navy.glow.344x222', goods(1001)],
      ['今夜|上新', '', 'lantern.night.glow.344x222', goods(1501)],
      ['一年的|好手艺', '漆与木，慢慢做', 'round-box.lacquer.music-box.wine.702x220', shop(11)],
      ['拼一拼', '两个人买，更便宜', 'four-cups.celadon.pine.702x220', teams],
      ['下单抽奖', '格格有礼', 'giftbox.rouge.night.glow.702x220', lottery],
    ],
  },
  2: {
    name: '圣诞暖冬',
    adverts: [
      ['雪夜|礼物', '', 'snow-globe.pine.344x222', goods(2322)],
      ['毛线|与茶', '', 'blanket.checked.dusk.344x222', goods(3299)],
      ['壁炉边', '一对杯子，一支香薰蜡烛', 'candlejar.mug.striped.wine.702x220', shop(12)],
      [
        '送给他们',
        '替你包好，替你写卡片',
        'wrapped-gift.rouge.mist.702x220',
        page('/pages/shangpin/shangpin_songli'),
      ],
      ['拆一个盒子', '每天一次好运气', 'gift-tower.rouge.pine.702x220', lottery],
    ],
  },
  3: {
    name: '元旦迎新',
    adverts: [
      ['灯市|看灯', '', 'written-lantern.night.glow.344x222', goods(2104)],
      ['岁朝|清供', '', 'branch.blush.dusk.344x222', goods(1006)],
      ['一岁一礼', '把新年装进漆盒', 'tierbox.rouge.sand.702x220', goods(1510)],
      ['新历|上墙', '每月一张木版画', 'calendar.celadon.mist.702x220', goods(2010)],
      ['百宝迎新', '下单抽奖，格格有礼', 'giftbox.rouge.wine.640x226', lottery],
    ],
  },
  4: {
    name: '年货大街',
    adverts: [
      ['岁末|红包', '', 'red-envelope.wine.375x387', page('/pages/activity/red_packet/home?id=1')],
      ['写一副|春联', '', 'couplets.sand.375x387', goods(2505)],
      ['第一口年味', '糕点、糖与食礼', 'snack-tray.tierbox.rouge.sand.750x240', place(20)],
      ['一起拼年货', '多一个人，少一点钱', 'new-year-basket.wine.festoon.750x231', teams],
    ],
  },
  5: {
    name: '一起去春游',
    adverts: [
      ['放风筝', '', 'kite.haze.186x236', goods(1607)],
      ['去野餐', '', 'basket.sand.186x236', goods(1509)],
      ['做陶去', '', 'potters-wheel.mist.186x236', goods(1801)],
      ['蓝染半日', '大手小手一起染', 'dye-vat.indigo.haze.664x220', goods(2526)],
      ['回家接着玩', '玩具、摆件和扇子', 'cloth-tiger.spinning-top.mist.664x220', place(23)],
      ['好友来助力', '请朋友帮一把，价钱再低些', 'gift-tower.rouge.teddy-bear.sand.716x240', boosts],
    ],
  },
  6: {
    name: '澄怀画展',
    adverts: [
      ['展厅里的课', '周末来画一页园子', 'watercolours.jade.linen.725x160', goods(1802)],
      ['年货大街', '写春联，备年礼', 'couplets.sand.725x125', topic(4)],
    ],
  },
  7: { name: '618年中盛夏', adverts: [] },
}

export function topicAdverts(id: unknown): Advert[] {
  return (topics[Number(id)]?.adverts ?? []).map(([title, note, scene, [type, val, module_id = 0]], n) => {
    const target: BannerTarget = { type, val, module_id, merchant_id: 0, module: null }
    return {
      id: 100 + Number(id) * 10 + n,
      name: [title.replace('|', ''), note].filter(Boolean).join('，'),
      img: campaign(title, note, scene),
      ...target,
    }
  })
}

export const topicMethods: Handlers = {
  'themeactivities.index'({ id }) {
    const { name } = topics[Number(id)] ?? refuse('活动已结束')
    return { name }
  },
}
