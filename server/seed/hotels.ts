import { dayNumber, todayOf } from '../../src/domain/hotel/stay'
import type { Hotel, RoomType } from '../hotel/records'
import { campaign, seal, stillLife } from '../pictures/addresses'
import type { Comment, Merchant } from '../records'
import { authorOf } from './comments'
import { day } from '../time'

const HOTEL = 301
const NAME = '枕溪湖山客舍'

const photo = (scene: string) => stillLife(`${scene}.750x580`)

/** A hotel has a page of its own, but its orders need a merchant. */
export const hotelMerchants = (): Merchant[] => [
  {
    id: HOTEL,
    name: NAME,
    summary: '溪水进湖的地方，二十六间房',
    isHotel: true,
    shipFrom: '浙江省杭州市',
    fans: 2680,
    logo: seal('枕', 'pine', 'hills'),
    banner: stillLife('room-dusk.750x420'),
    mobile: '0571-8796-3010',
    agentId: 9000 + HOTEL,
    freight: 0,
    freeFrom: 0,
    categories: [],
  },
]

export const seedHotels = (): Hotel[] => [
  {
    id: HOTEL,
    storeId: 3010,
    name: NAME,
    mobile: '0571-8796-3010',
    address: '西湖区 桂花路 9 号 溪桥北岸',
    coordinate: '30.2386,120.1297',
    opened: [2023, 4],
    tags: ['湖景露台', '手作早餐', '自助洗衣', '可带宠物', '免费停车'],
    intro: [
      '<p>客舍在溪水进湖的地方，只有二十六间房。窗朝着山，床朝着窗；天亮时先醒的是鸟，再是厨房里的粥。晚上九点以后，廊下留一盏灯、一壶热茶，等晚归的人。</p>',
      '<p>房子原是茶农的老屋，梁柱和天井都还在原处。木匠、篾匠和窑上的师傅来来回回修了两年，每一间房用的杯子、灯和被面，都出自澜禾汇上的作坊。</p>',
      '<p>出门向左，沿溪走八分钟到湖边；向右上山，二十分钟就是茶园。若是下雨，就在书房里坐一天，也很好。</p>',
    ].join(''),
    arriveAfter: '14:00',
    leaveBefore: '12:00',
    papers: '请每位住客带好有效身份证件原件',
    guests: '欢迎所有住客；未满十八岁请由家人陪同',
    pets: 2,
    servicePets: '导盲犬、助听犬随时欢迎，不另收费',
    services: [
      [1, '中式早餐', '下午茶', '送餐到房', '儿童餐椅', '夜宵', '咖啡'],
      [2, '免费停车', '充电桩', '接站', '自行车', '行李寄送'],
      [3, '24小时前台', '行李寄存', '叫醒', '快速退房', '雨伞租借'],
      [4, '湖景露台', '书房', '茶室', '洗衣房'],
      [5, '每日整理', '熨烫', '干洗'],
      [6, '门禁', '烟雾报警', '急救箱', '夜间巡视'],
      [7, '宠物食盆', '宠物垫'],
      [8, '微信支付', '支付宝', '银行卡'],
    ],
    photos: [
      'room-dusk',
      'room-rain',
      'room-moon',
      'room-twin',
      'rainy-lake',
      'moon-gate',
      'tea-hills',
      'tea-master',
      'cup-of-tea.celadon.sill',
      'soup-buns',
      'plum-vase.celadon.bedside',
      'books.teatable',
    ].map(photo),
    licences: ['营业执照', '特种行业许可证', '卫生许可证'].map((name) =>
      campaign(name, `${NAME}（示例）`, 'inkstone.linen.750x420'),
    ),
  },
]

const ROOM_SERVICES: RoomType['services'] = [
  [1, '每日打扫', '更换床品'],
  [2, '皂角洗发水', '桂花香皂', '浴袍', '棉拖鞋'],
  [3, '书桌', '衣柜', '窗边榻', '遮光帘'],
  [4, '客房WiFi', '电话'],
  [5, '独立淋浴', '智能马桶', '吹风机', '24小时热水'],
  [6, '欢迎水果', '龙井一罐', '瓶装水'],
  [7, '空调', '地暖', '加湿器', '保险箱'],
  [8, '投影', '蓝牙音箱'],
  [10, '多种插座', '雨伞', '驱蚊灯'],
]

type Plan = RoomType['plans'][0]
const plan = (code: string, breakfasts: number, cancelUntil: string, extra: number, keeps = 0): Plan => ({
  code,
  breakfasts,
  cancelUntil,
  extra: extra * 100,
  keeps,
})

const shared = { hotelId: HOTEL, windows: 1, canSmoke: false, services: ROOM_SERVICES, fullUntil: 0 } as const

const album = (scene: string, ...more: string[]) => [scene, ...more].map(photo)

export const seedRoomTypes = (now: number): RoomType[] => [
  {
    ...shared,
    id: 30101,
    productId: 3010101,
    code: 'RAIN',
    name: '听雨大床房',
    scene: 'room-rain',
    album: album('room-rain', 'cup-of-tea.celadon.sill', 'towels.celadon.shelf', 'rainy-lake'),
    beds: 1,
    bedWidth: 1.8,
    area: 36,
    persons: 2,
    floor: '1-2',
    rooms: 9,
    price: 56800,
    plans: [plan('RAIN-2', 2, '18:00', 60), plan('RAIN-0', 0, '', 0), plan('RAIN-4', 4, '12:00', 130, 9)],
  },
  {
    ...shared,
    id: 30102,
    productId: 3010201,
    code: 'LAKE',
    name: '观湖露台套房',
    scene: 'room-dusk',
    album: album('room-dusk', 'plum-vase.celadon.bedside', 'tea-hills', 'books.teatable'),
    beds: 1,
    bedWidth: 2,
    area: 58,
    persons: 2,
    floor: '3',
    rooms: 5,
    price: 128000,
    plans: [plan('LAKE-2', 2, '18:00', 0), plan('LAKE-T', 2, '20:00', 120)],
  },
  {
    ...shared,
    id: 30103,
    productId: 3010301,
    code: 'TWIN',
    name: '晨光双床房',
    scene: 'room-twin',
    album: album('room-twin', 'towels.sky.shelf', 'soup-buns'),
    beds: 2,
    bedWidth: 1.2,
    area: 40,
    persons: 3,
    floor: '1-2',
    rooms: 8,
    price: 59800,
    plans: [plan('TWIN-3', 3, '18:00', 80), plan('TWIN-0', 0, '18:00', 0)],
  },
  {
    ...shared,
    id: 30104,
    productId: 3010401,
    code: 'MOON',
    name: '望月庭院房',
    scene: 'room-moon',
    album: album('room-moon', 'moon-gate', 'moon-lamp.bedside'),
    beds: 1,
    bedWidth: 1.8,
    area: 44,
    persons: 2,
    floor: '1',
    rooms: 4,
    price: 76800,
    plans: [plan('MOON-2', 2, '18:00', 0)],
    fullUntil: dayNumber(todayOf(new Date(now * 1000))) + 2,
  },
]

type EvaluationPlan = [room: number, score: number, content: string, images?: string[], answer?: string]

/** The latest first. */
const evaluations: EvaluationPlan[] = [
  [
    30101,
    5,
    '下了一夜的雨，躺着就能听见溪水涨起来。早上管家把粥端到窗边，说今天的笋是屋后刚挖的。',
    ['room-rain', 'cup-of-tea.celadon.sill'],
    '那天的雨也是我们今年最喜欢的一场。笋还有一个月，等您再来；若是带上家人，提前说一声，厨房会多煨一锅腌笃鲜，廊下的炭炉也给您留着。',
  ],
  [30102, 5, '房间干净，露台对着湖，孩子玩得很开心。', ['room-dusk']],
  [30103, 4.8, '和妈妈一起住的，两张床都很宽。地暖开着，她说比家里还暖。', [], '祝阿姨身体健康，冬天常来。'],
  [30101, 4.5, '位置有点难找，导航到溪桥以后要走两分钟。其他都好，停车免费。'],
  [
    30104,
    5,
    '院子里真的能看见月亮，前台还送了一小碟桂花糕。',
    ['room-moon', 'moon-gate', 'mung-cakes.teatable', 'tea-hills'],
  ],
  [30103, 5, ''],
  [30101, 4.8, '床垫偏硬，是我喜欢的。热水很快，被子也舒服。'],
  [
    30102,
    4.5,
    '周末人多，早餐要等一会儿，但每一样都是现做的。',
    ['soup-buns'],
    '谢谢您的耐心，周末我们已加开一口灶。',
  ],
  [30103, 5, '带了狗，给准备了食盆和垫子，比我的待遇还好。'],
  [30101, 5, '书房里的书可以带回房间看，我把那本没看完的记下来了，回家又买了一本。'],
  [30104, 4.8, '安静，晚上九点以后只有虫声。'],
  [
    30102,
    5,
    '结婚十年回到杭州，管家记得我们随口说的纪念日，床头放了一枝桂花。',
    ['plum-vase.celadon.bedside'],
    '祝二位岁岁有今朝。',
  ],
  [30101, 4.3, '隔音一般，能听见楼上走路，好在大家睡得都早。', [], '已经在二楼加铺了软木，下次请再试试。'],
]

export const seedHotelReviews = (now: number): Comment[] =>
  evaluations.map(([goodsId, score, content, images = [], answer = ''], n) => {
    const inTs = day(now, -4 - n * 6)
    const side = Math.round(score)
    return {
      id: 900000 + n,
      goodsId,
      userId: 0,
      author: authorOf(n * 5 + 2),
      at: inTs + 2 * 86400,
      score,
      addon: '',
      content,
      images: images.map((scene) => stillLife(`${scene}.600x600`)),
      answer,
      stay: {
        hotelId: HOTEL,
        orderId: '',
        inTs,
        outTs: inTs + 86400,
        nights: 1,
        rooms: 1,
        sides: { clean: side, service: side, environment: side, facilities: side },
      },
    }
  })
