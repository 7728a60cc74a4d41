import type { ThemePage } from '../../src/contract/v2themepage'
import { refuse, type Handlers } from '../call'
import { campaign } from '../pictures/addresses'
import { store } from '../store'
import { feedGoods } from '../shop/goodsRecords'
import { sortGoods } from '../shop/goodsSearch'
import { goodsPage } from './homeModules'
import { pageOf } from '../paging'

interface Theme {
  title: string
  /**
   * Whether the banners are shown together; otherwise they are a carousel. A theme without banners is one list of
   * goods.
   */
  isSideBySide?: boolean
  banners: { image: string; href: string }[]
  tabs: { name: string; goods: number[] }[]
}

const themes: Record<number, Theme> = {
  1: {
    title: '节令之选',
    banners: [],
    tabs: [
      {
        name: '',
        goods: [
          1501, 1702, 1103, 1107, 2203, 1109, 2316, 1701, 2402, 1506, 1502, 1504, 2104, 1513, 2317, 2318,
          2319, 1703, 2505, 2506, 2103, 2313, 2305, 2010, 1704,
        ],
      },
    ],
  },
  2: {
    title: '秋水煎茶',
    banners: [
      {
        image: campaign('秋水煎茶', '青瓷与茶器新展', 'gaiwan.celadon.hat-cup-of-tea.celadon.mist.750x360'),
        href: goodsPage(1803),
      },
      {
        image: campaign('一杯的大小', '主人杯专场', 'four-cups.haze.750x360'),
        href: goodsPage(1002),
      },
    ],
    tabs: [
      { name: '壶', goods: [1001, 1004, 1012, 1003] },
      { name: '杯', goods: [1002, 1005, 1011, 1801] },
      { name: '茶', goods: [1101, 1102, 1103, 1104, 1701] },
      { name: '茶席', goods: [1203, 1404, 1006, 1007, 1507] },
    ],
  },
  3: {
    title: '见字如面',
    banners: [
      {
        image: campaign('见字如面', '写给很久没见的人', 'stationery.blush.dusk.750x360'),
        href: goodsPage(1303),
      },
    ],
    tabs: [
      { name: '信笺', goods: [1303, 1304, 1310] },
      { name: '笔墨', goods: [1305, 1306, 1307] },
      { name: '本册', goods: [1301, 1302, 1308, 1309] },
    ],
  },
  4: {
    title: '书桌一角',
    isSideBySide: true,
    banners: [
      {
        image: campaign('书桌|一角', '坐下来写几行字', 'brushpot.bamboo.linen.354x550'),
        href: goodsPage(1305),
      },
      { image: campaign('一盏灯', '', 'table-lamp.ochre.night.glow.354x270'), href: goodsPage(2102) },
      { image: campaign('一张画', '', 'round-painting.lotus.mist.354x270'), href: goodsPage(2004) },
    ],
    tabs: [
      { name: '写', goods: [1305, 1306, 1307, 2507, 2508, 2509, 1303, 2504] },
      { name: '记', goods: [1301, 1302, 2501, 2502, 2503, 1310, 2010] },
      { name: '读', goods: [1204, 1205, 2008, 1308, 1309, 2511, 2512, 2513, 2514] },
      { name: '看', goods: [2004, 2012, 2009, 1612, 1614, 2116, 1602] },
      { name: '亮', goods: [2102, 1503, 2101, 2106, 1502] },
    ],
  },
}

const themeOf = (id: unknown) => themes[Number(id)] ?? refuse('活动已结束')
const goodsOf = (ids: number[]) => ids.map((id) => store.goods.get(id)!).filter(({ onSale }) => onSale)
/** First page of goods, sent with the theme. The app requests the next ones. */
const firstGoods = (ids: number[], now: number) =>
  pageOf(goodsOf(ids), {}).map((goods) => feedGoods(goods, now))

export const themePages: Handlers = {
  'v2themepage.index'({ page_id }, { now }): ThemePage {
    const { title, isSideBySide, banners, tabs } = themeOf(page_id)
    if (!banners.length) {
      const items = firstGoods(tabs[0]!.goods, now)
      return { title, type: 1, style: 1, banner_status: 0, items }
    }
    const tab = tabs.map(({ name, goods }, n) => ({
      id: n + 1,
      tab_name: name,
      // The app requests the goods of the other tabs when they are opened.
      ...(n === 0 && { goods: firstGoods(goods, now) }),
    }))
    return { title, type: 2, style: isSideBySide ? 2 : 1, banner_status: 1, items: { banner: banners, tab } }
  },
  'v2themepage.get_tab_goods'({ page_id, tab_id, order, ...page }, { now }) {
    const { tabs } = themeOf(page_id)
    const tab = tabs[(Number(tab_id) || 1) - 1] ?? refuse('活动已结束')
    return pageOf(sortGoods(goodsOf(tab.goods), order, now), page).map((goods) => feedGoods(goods, now))
  },
}
