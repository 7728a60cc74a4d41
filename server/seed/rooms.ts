import type { MoodName } from '../contents/music'
import type { LiveRoom } from '../live/records'
import { filmPicture } from '../contents/pictures'
import type { DrawnFilm } from '../../src/contract/video'
import { merchantIds } from './merchants'
import { HOUR, STREAM_HOUR, day } from '../time'

type Air = DrawnFilm['shots'][number]['air']

/** Contents of a simulated live room. */
interface Show {
  mood: MoodName
  /** Shown in turn between the goods. */
  scenes: [scene: string, air: Air][]
  /** Goods that are presented one after the other, and messages of the viewers about them. */
  goods: [id: number, lines: string[]][]
  /** Messages that can come at any time. */
  lines: string[]
  /** A lucky draw that is repeated. */
  draw?: { word: string; winners: number }
}

export const shows = {
  wheel: {
    mood: 'morning',
    scenes: [
      ['potter', 'dust'],
      ['clay-hands', 'dust'],
    ],
    goods: [
      [
        1001,
        [
          '这把壶出水好利落',
          '提梁烫不烫手呀',
          '收纳袋是棉麻的吗',
          '上次买的壶每天都在用',
          '壶盖和壶身是一起烧的吧',
        ],
      ],
      [
        1002,
        ['斗笠杯喝绿茶正好', '粉青这个颜色耐看', '杯口薄不薄', '四十块能买手作的，收了', '一个人喝够了'],
      ],
      [
        1004,
        ['侧把急须左手能用吗', '内置陶滤好洗吗', '梅子青比图上还润', '一个人泡岩茶够用', '单手出汤真方便'],
      ],
      [
        2204,
        [
          '马克杯能进微波炉吗',
          '早上喝咖啡就它了',
          '釉面摸起来什么感觉',
          '给同事也带了一只',
          '350 毫升刚好一包挂耳',
        ],
      ],
    ],
    lines: [
      '泥里要不要加砂？',
      '这只收口好稳，看得人安静下来',
      '拉坯的手真稳',
      '背景里那排瓶子也卖吗',
      '开窑那天也会直播吗',
      '第一次来，先看一会儿',
      '转盘的声音好治愈',
      '师傅做这行多少年了',
      '已拍两只小杯，等开窑',
    ],
    draw: { word: '一山一水一壶', winners: 3 },
  },
  yard: {
    mood: 'rain',
    scenes: [
      ['dye-yard', 'dust'],
      ['dye-vat.haze', 'steam'],
    ],
    goods: [
      [1404, ['茶席布会不会掉色', '35 宽配我家茶盘刚好', '每条花纹都不一样吗', '铺上去茶桌一下就静了']],
      [1405, ['托特包装得下电脑吗', '通勤背正合适', '里面有没有内袋', '这个蓝配白衬衫绝了']],
      [1408, ['材料包零基础能做吗', '周末和孩子一起染', '手套有没有送', '里面的染料够染几块布']],
      [2131, ['小方巾系在包上好看', '雪花是扎出来的吗', '送礼有没有盒子', '两条一起拍了']],
    ],
    lines: [
      '风吹过来布在动，好看',
      '蓝草是自己种的吗',
      '下缸几次才有这么深',
      '晒布要多久',
      '院子在哪儿，能去玩吗',
      '下雨天怎么晒布呀',
      '光看着就凉快了',
      '染坏了怎么办',
    ],
  },
  teahouse: {
    mood: 'hearth',
    scenes: [
      ['tea-master', 'steam'],
      ['tea-hills', 'mist'],
    ],
    goods: [
      [
        1101,
        ['肉桂的桂皮香明显吗', '小泡袋带去公司方便', '三坑两涧今年贵不贵', '第三泡最好喝', '水温多少合适'],
      ],
      [1102, ['明前的还有吗', '绿茶放冰箱要密封吗', '一芽一叶看着就嫩', '用玻璃杯泡行不行']],
      [1103, ['老白茶可以煮着喝', '五年陈的药香出来了没', '撬茶饼有什么窍门', '冬天煮一壶全家喝']],
      [2305, ['三罐送长辈合适', '春绿夏白秋红，名字好', '礼袋有没有', '过年就送这个了']],
    ],
    lines: [
      '陈叔今天喝什么',
      '听着炭火声好放松',
      '学到了，谢谢陈叔',
      '跟着泡了一杯',
      '第一泡要不要倒掉',
      '下午三点就该喝茶',
      '山里今天有雾吗',
      '陈叔的手法真稳',
    ],
    draw: { word: '山在杯子里', winners: 2 },
  },
  evening: {
    mood: 'night',
    scenes: [
      ['room-rain', 'rain'],
      ['room-moon', 'none'],
      ['room-dusk', 'none'],
    ],
    goods: [
      [2102, ['台灯晚上看书刺眼吗', '布罩会不会落灰', '暖光拍照好看', '开关在线上还是灯座上']],
      [1506, ['蜡梅的味道浓不浓', '烧完杯子能喝水吗', '一支能点多久', '点上以后屋里都是冬天']],
      [2402, ['披肩办公室也能用', '羊绒扎不扎', '这个白配什么都行', '盖腿刚好']],
      [1512, ['平安树多久浇一次水', '养死过三盆，再试一次', '粗陶盆有没有托盘', '放书桌上正合适']],
    ],
    lines: [
      '六十平住出了安静',
      '沙发后面那面墙是什么颜色',
      '下雨天看这个太舒服了',
      '一一晚上好',
      '刚下班，进来坐一会儿',
      '灯一开就不想出门了',
      '这个角落我也想要',
      '雨声是真的还是放的',
    ],
  },
  opening: {
    mood: 'hearth',
    scenes: [
      ['kiln', 'sparks'],
      ['young-potter', 'dust'],
    ],
    goods: [
      [1012, []],
      [1003, []],
      [1005, []],
    ],
    lines: [],
  },
  brewing: {
    mood: 'feast',
    scenes: [
      ['sake.porcelain.navy', 'steam'],
      ['tierbox.rouge.blossoming.wine', 'petals'],
    ],
    goods: [
      [2316, []],
      [1109, []],
      [2317, []],
    ],
    lines: [],
  },
} satisfies Record<string, Show>

export type ShowName = keyof typeof shows
export const showOf = (name: ShowName): Show => shows[name]

/** Simulated viewers. */
export const audience = [
  '陈皮糖',
  '平淡是真',
  '南枝',
  '阿禾',
  '云间十三先生',
  '苏小满',
  '开心就好',
  '喝茶的猫',
  '周末不加班',
  '一只柚子',
  '程程妈',
  '老顾',
  '七月半糖',
  '慢半拍',
  '卷卷',
  '爱笑的老周',
  '去海边',
  '阿宽',
  '小王同学',
  '青青子衿',
  'Lily',
  '木木夕',
  '爱吃糖藕',
  '大刘',
]

interface Plan {
  show: ShowName
  title: string
  /** The shop, or the id of the user. */
  by: keyof typeof merchantIds | number
  views: number
  likes: number
  /** Number of days since the live stream. Without it, the stream is still running. */
  daysAgo?: number
  isForAdults?: boolean
}

const plans: Plan[] = [
  { show: 'wheel', by: 'tingshan', title: '拉坯日，看一把壶站起来', views: 12840, likes: 34620 },
  { show: 'teahouse', by: 34, title: '老陈泡茶，坐下来喝一杯', views: 8216, likes: 15302 },
  { show: 'yard', by: 'lanran', title: '晒布的下午', views: 3908, likes: 7714 },
  { show: 'evening', by: 35, title: '下雨的晚上，在家', views: 21077, likes: 48260 },
  { show: 'opening', by: 31, title: '第十二窑，开窑', views: 56310, likes: 120480, daysAgo: 1 },
  {
    show: 'brewing',
    by: 'xiaoji',
    title: '冬酿开坛，温一壶',
    views: 9630,
    likes: 18044,
    daysAgo: 2,
    isForAdults: true,
  },
]

const FIRST_ID = 701
/** Live room that the first user can open for a shop. */
export const SHOPS_ROOM = 700
const MORNING_HOUR = 9
const DURATION = 2 * HOUR

export const filmOfShow = (show: ShowName) => `/films/${show}.wav`

export function seedRooms(now: number): LiveRoom[] {
  const starts = [day(now, 0, STREAM_HOUR), day(now, 0, MORNING_HOUR), day(now, -1, STREAM_HOUR)]
  const lastStart = starts.find((at) => at <= now)!
  return plans.map(({ show, by, title, views, daysAgo = 0, isForAdults }, n) => {
    const at = daysAgo ? day(now, -daysAgo, STREAM_HOUR) : lastStart
    return {
      id: FIRST_ID + n,
      ...(typeof by === 'number' ? { userId: by } : { userId: 0, merchantId: merchantIds[by] }),
      title,
      image: filmPicture(shows[show].scenes[0]![0]),
      key: '',
      at,
      endedAt: daysAgo && at + DURATION,
      film: daysAgo ? filmOfShow(show) : '',
      views,
      goods: shows[show].goods.map(([goodsId], index) => ({
        id: (FIRST_ID + n) * 10 + index,
        goodsId,
        isShelved: true,
        isExplained: false,
      })),
      notice: '',
      isStopped: false,
      show,
      isForAdults,
    }
  })
}

export const seedShopsRoom = (now: number): LiveRoom => ({
  id: SHOPS_ROOM,
  userId: 0,
  merchantId: merchantIds.tingshan,
  title: '师傅在窑边，有问必答',
  image: filmPicture('potter'),
  key: '',
  at: now,
  endedAt: now,
  film: '',
  views: 0,
  goods: [1001, 1002, 1005].map((goodsId, index) => ({
    id: SHOPS_ROOM * 10 + index,
    goodsId,
    isShelved: true,
    isExplained: false,
  })),
  notice: '',
  isStopped: false,
})

export const seedRoomLikes = () =>
  new Map(plans.map(({ likes }, n): [number, number] => [FIRST_ID + n, likes]))
