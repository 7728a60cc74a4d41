import type { CategoryName } from './categories'
import type { MerchantName } from './merchants'

/** A collection of goods, such as those for a room, from a region or by an artist. */
export interface Place {
  id: number
  parentId: number
  name: string
  brief: string
  categories?: CategoryName[]
  merchants?: MerchantName[]
  goods?: number[]
}

export const places: Place[] = [
  { id: 10, parentId: 0, name: '住在家里', brief: '一间一间，慢慢布置' },
  { id: 11, parentId: 10, name: '茶室', brief: '坐下来，水就开了', categories: ['茶壶', '茶杯', '盖碗', '茶叶', '挂轴'] }, // prettier-ignore
  { id: 12, parentId: 10, name: '书房', brief: '灯下的半张桌子', categories: ['手帐本册', '笔墨', '画册', '书签', '灯'] }, // prettier-ignore
  { id: 13, parentId: 10, name: '卧室', brief: '留一点香，留一点光', categories: ['香氛', '软装', '灯'] },
  { id: 14, parentId: 10, name: '餐桌', brief: '好好吃饭', categories: ['碗碟', '糕点', '糖与蜜'] },
  {
    id: 24,
    parentId: 0,
    name: '江南',
    brief: '瓷、丝与一场小雨',
    merchants: ['tingshan', 'banmu', 'shixiang'],
  },
  {
    id: 25,
    parentId: 0,
    name: '巴蜀',
    brief: '竹子多的地方，手都巧',
    merchants: ['dengxia', 'zhuli', 'chunshan'],
  },
  { id: 26, parentId: 0, name: '澜园', brief: '一座园子的小铺与教室', merchants: ['lanyuan', 'jiaoshi'] },
  { id: 15, parentId: 0, name: '人气推荐', brief: '掌柜们挑出来的几样', goods: [1001, 1401, 1203, 1506, 1602, 1301, 1003, 2004, 1101, 1310, 1608, 2204] }, // prettier-ignore
  { id: 91, parentId: 0, name: '年中好物', brief: '过完半年，挑一件给自己', goods: [1511, 2303, 1010, 1602, 1104, 2214, 3470, 3472, 1512, 2205] }, // prettier-ignore
  { id: 20, parentId: 0, name: '美味年货', brief: '糖要甜，茶要热', categories: ['糕点', '糖与蜜', '食礼'] },
  {
    id: 21,
    parentId: 0,
    name: '生活专场',
    brief: '换几样新的，过新的一年',
    categories: ['软装', '灯', '收纳'],
  },
  {
    id: 22,
    parentId: 0,
    name: '新年就要美美哒',
    brief: '新衣新首饰',
    categories: ['衣裳', '首饰', '长巾', '包袋'],
  },
  {
    id: 23,
    parentId: 0,
    name: '过个趣味年',
    brief: '一家人一起玩',
    categories: ['玩具', '徽章摆件', '伞与扇'],
  },
  { id: 30, parentId: 0, name: '沈见山', brief: '每年春天只画一条河', goods: [3011, 3012, 3013, 1203, 2006] },
  { id: 31, parentId: 0, name: '许折枝', brief: '一枝画七遍', goods: [3014, 3015, 3016, 2004, 2002] },
  {
    id: 32,
    parentId: 0,
    name: '顾青',
    brief: '釉色停在天刚放晴的时候',
    goods: [3017, 3018, 3019, 2211, 2213],
  },
  { id: 33, parentId: 0, name: '陆一行', brief: '一口气写一个字', goods: [3020, 3021, 3022, 2007, 2508] },
  {
    id: 35,
    parentId: 0,
    name: '艺术家居',
    brief: '挂一张，摆一只',
    goods: [2014, 2004, 1006, 1506, 2212, 3505],
  },
  { id: 36, parentId: 0, name: '松石雅集', brief: '老物件，每一件只有一件', merchants: ['songshi'] },
  { id: 40, parentId: 0, name: '品质口碑', brief: '买过的人又来买', goods: [1001, 1101, 1401, 1203, 1506, 1010, 1303, 3472] }, // prettier-ignore
]
