/*
 * Describes the restaurants once and derives two kinds of record from the same plans: the
 * merchant, with name and pictures, and the restaurant, with hours, location and delivery terms.
 * Both carry the same id, which links them. The points, places that serve one or more of these
 * restaurants, are built separately and refer to the same ids. Ids of stores and points follow the
 * order of their lists.
 */
import { locationOf, toCoordinates, type Spot } from '../../town/coordinates'
import { findPlace } from '../../town/places'
import type { Point, Restaurant } from '../../food/records'
import { campaign, stillLife } from '../../pictures/addresses'
import type { Merchant, OpeningHours } from '../../records'

/** Merchant ids of the restaurants. */
export const restaurants = { banshan: 201, canteen: 202, noodles: 203, sweet: 204, songfeng: 205 }

export type RestaurantName = keyof typeof restaurants

const workdays = ['周一', '周二', '周三', '周四', '周五']
const weekend = ['周六', '周日']
const daily = [...workdays, ...weekend]
/**
 * Serves both as an explicit value in some plans and as the default in `seedRestaurants`.
 */
const always: OpeningHours[] = [{ weeks: daily, startTime: '00:00', endTime: '24:00' }]

/**
 * `storeId` and `location` are left out because they are computed, from the order and from
 * `place`. Other fields of a restaurant are optional here, as `seedRestaurants` has defaults for
 * most of them; `brings` has none and stays absent.
 */
interface Plan extends Partial<Omit<Restaurant, 'id' | 'storeId' | 'location'>> {
  id: number
  name: string
  summary: string
  logo: string
  banner: string
  place: Spot
  address: string
}

/** Corners of the delivery area around the garden. */
const NEAR: Spot[] = [
  [-1100, 1150],
  [300, 1250],
  [1250, 850],
  [1300, -500],
  [500, -1150],
  [-1000, -1100],
]
/**
 * Worked out once at load and shared by all restaurants that deliver, so changing the array in one
 * record would change it for all. The corners are listed going round the area; swapping two would
 * make its outline cross itself.
 */
const reach = NEAR.map((spot) => {
  const { lat, lng } = toCoordinates(spot)
  return [lat, lng] as [number, number]
})

/**
 * Amounts are given in yuan and stored in cents: `brings(20, 180)` gives a `least` of 2000 and a
 * `freeFrom` of 18000.
 */
const brings = (least: number, freeFrom: number, from = '00:00', until = '23:59') => ({
  from,
  until,
  least: least * 100,
  freeFrom: freeFrom * 100,
  reach,
})

/**
 * The adverts contain dish ids as text, such as 2010022 for the 糖藕, so they have to be updated
 * when the kitchen's menu is reordered. 松风茶席 uses `workdays.slice(1)`, which drops 周一: it has no
 * opening hours on Mondays.
 */
const plans: Plan[] = [
  {
    id: restaurants.banshan,
    name: '半山灶房',
    summary: '江南家常菜，一口柴火灶',
    logo: 'dongpo-pork.sand',
    banner: 'feast',
    address: '上海市徐汇区澜园路 18 号东门一层',
    place: [20, 40],
    hours: always,
    brings: brings(20, 180),
    adverts: [
      {
        id: 1,
        name: '桂花开了',
        img_url: campaign('桂花开了', '糯米糖藕，当天现煮', 'osmanthus.702x212'),
        jump_type: 2,
        jump_target: '/pages/food/dish_detail?id=2010022&merchant_id=201&_isEntry=0',
      },
      {
        id: 2,
        name: '一碗热汤',
        img_url: campaign('一碗热汤', '砂锅老豆腐，小火慢煨', 'tofu-pot.linen.702x212'),
        jump_type: 2,
        jump_target: '/pages/food/dish_detail?id=2010003&merchant_id=201&_isEntry=0',
      },
    ],
  },
  {
    id: restaurants.canteen,
    name: '澜园大食堂',
    summary: '三百样家常味，一人也能吃好',
    logo: 'rice.haze',
    banner: 'noodles.rice.bamboo-shoots.pine',
    address: '上海市徐汇区澜园路 22 号 1 号楼',
    place: [90, -120],
    hours: always,
    brings: brings(15, 60),
  },
  {
    id: restaurants.noodles,
    name: '桥头面馆',
    summary: '手擀面，现炒浇头，坐下慢慢吃',
    logo: 'noodles.sand',
    banner: 'noodles.bamboo-shoots.wine',
    address: '上海市徐汇区临溪路 31 号',
    place: [-420, 400],
    hours: always,
    isPaidLater: true,
  },
  {
    id: restaurants.sweet,
    name: '一碗甜',
    summary: '糖水、糕团与冰镇梅子汤',
    logo: 'rice-balls.blush',
    banner: 'rice-balls.lotus-root.plum-drink.plum',
    address: '上海市徐汇区听雨巷 9 号',
    place: [540, -20],
    hours: [{ weeks: daily, startTime: '10:00', endTime: '22:30' }],
    brings: brings(25, 0, '10:00', '22:00'),
    kind: 'drink',
  },
  {
    id: restaurants.songfeng,
    name: '松风茶席',
    summary: '一壶茶，两样点心，一个下午',
    logo: 'matcha.celadon.mist',
    banner: 'hat-cup-of-tea.celadon.qingtuan.pine',
    address: '上海市徐汇区澜园路 18 号文化馆二层',
    place: [-110, 60],
    hours: [
      { weeks: workdays.slice(1), startTime: '10:00', endTime: '18:00' },
      { weeks: weekend, startTime: '09:30', endTime: '21:00' },
    ],
    kind: 'drink',
  },
]

/**
 * Numbers are derived from the id to differ between restaurants: 201 gets agent 9201 and 1200 +
 * 201 × 7 = 2607 fans.
 */
export const seedRestaurantMerchants = (): Merchant[] =>
  plans.map(({ id, name, summary, logo, banner }) => ({
    id,
    name,
    summary,
    isRestaurant: true,
    logo: stillLife(`${logo}.200x200`),
    banner: stillLife(`${banner}.750x400`),
    shipFrom: '上海市徐汇区',
    mobile: `400-820-${id}0`,
    agentId: 9000 + id,
    fans: 1200 + id * 7,
    freight: 0,
    freeFrom: 0,
    categories: [],
  }))

/**
 * The plan is spread last so that its own values replace the defaults: 一碗甜 keeps its kind 'drink'
 * and its shorter hours. Moved to the front, the defaults would win. The underscored names are
 * taken out only to keep the merchant's fields from the record.
 */
export const seedRestaurants = (): Restaurant[] =>
  plans.map(({ name: _name, summary: _summary, logo: _logo, banner: _banner, place, ...plan }, index) => ({
    storeId: 501 + index,
    location: locationOf(place),
    mobile: `021-6400190${index + 1}`,
    hours: always,
    isTaking: true,
    isPaidLater: false,
    fee: { kilometres: 1, base: 400, further: 50 },
    cooksFor: 15,
    window: 10,
    packs: { pickup: false, waimai: true },
    adverts: [],
    kind: 'rice',
    ...plan,
  }))

/**
 * The numbers are ids from `restaurants`, written out, so they have to be changed together with
 * it.
 */
const points: [place: string, merchantIds: number[], scene: string, isClosed?: boolean][] = [
  ['澜园 东门', [201, 202, 204], 'pavilion.mist'],
  ['云栖写字楼', [201, 202], 'stool.haze'],
  ['石桥邮局', [202], 'parcel.sand', true],
]

export const seedPoints = (): Point[] =>
  points.map(([name, merchantIds, scene, isClosed], index) => {
    // The name shown is also the key of the lookup, so renaming a point means renaming the place
    // as well.
    const { address, location } = findPlace(name)
    // `isClosed` is added only when it is set, so open points lack the field altogether.
    return {
      id: index + 1,
      name,
      address,
      location,
      merchantIds,
      image: stillLife(`${scene}.600x400`),
      ...(isClosed && { isClosed }),
    }
  })
