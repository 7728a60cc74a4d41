import type { GoodsListRequest, SearchKeys, ShopAdvert } from '../../src/contract/goods'
import type { Suggestions } from '../../src/contract/user'
import { Reply, type Handlers } from '../call'
import { themePage } from '../home/homeModules'
import { campaign, sceneIn, stillLife } from '../pictures/addresses'
import { dishIndex } from '../food/search'
import { store, type Goods } from '../store'
import { indexTable } from '../textIndex'
import { findGoods, goodsIndex } from './goodsSearch'

const MAX_SUGGESTIONS = 10
const SHOP_SEARCH = 2

export const merchantIndex = indexTable(
  () => store.merchants,
  ({ name, categories, summary: description }) => ({
    name,
    kinds: categories.map((category) => category.name),
    description,
  }),
  ({ isHotel }) => !isHotel,
)

type HotWord = NonNullable<SearchKeys['search_hot']>[number]

/** Dishes that are shown instead of the goods found: if there are none, or if only dishes are called that. */
export function findDishes(text: string, goods: Goods[]) {
  const areMeant = !goods.length || (!goodsIndex().knows(text) && dishIndex().knows(text))
  const dishes = text.trim() && areMeant ? dishIndex().find(text) : []
  return dishes.filter(({ state }) => state === 'offered')
}

const hotWord = (word: string, style = 1): HotWord => ({
  word,
  type: 1,
  jump_url: '',
  style,
})

const hotWords: HotWord[] = [
  { word: '秋水煎茶', type: 2, jump_url: themePage(2), style: 2 },
  hotWord('蓝染', 2),
  ...['柴窑', '一人食', '桂花', '手帐', '竹编', '香薰', '体验课'].map((text) => hotWord(text)),
  hotWord('纸灯', 2),
  ...['盖碗', '花瓶', '岩茶', '长巾', '题字', '风铃', '非遗', '折扇', '木梳', '年货'].map((text) =>
    hotWord(text),
  ),
]

const advert = (title: string, sub_title: string, scene: string, jump_url: string) => ({
  title,
  sub_title,
  image_url: stillLife(`${scene}.200x200`),
  jump_url,
})

const pagePhrase = (id: number, content: string, target: string) => ({
  id,
  content,
  status_code: 2,
  jump_type: 2,
  target,
})

const hotelPage = (id: number) => `/pages/hotel/home?s_id=${id}`

/** Search words that open a page directly, unless they have expired. */
const phrases: Suggestions['word_jump'] = [
  pagePhrase(1, '秋水煎茶', themePage(2)),
  { id: 2, content: '提梁壶', status_code: 2, jump_type: 1, target: '1001' },
  { id: 3, content: '春日花市', status_code: 3, jump_type: 2, target: themePage(1) },
  pagePhrase(4, '酒店', hotelPage(301)),
  pagePhrase(5, '民宿', hotelPage(301)),
  pagePhrase(6, '住宿', hotelPage(301)),
  pagePhrase(7, '餐厅', '/pages/food/dish_set'),
]

/** Restaurants and hotels are not among the goods, but people search for them by their names. */
const placePhrases = (): Suggestions['word_jump'] =>
  [...store.merchants.values()]
    .filter(({ isRestaurant, isHotel }) => isRestaurant || isHotel)
    .map(({ id, name, isHotel }) =>
      pagePhrase(id, name, isHotel ? hotelPage(id) : `/pages/food/dish_home?s_id=${id}`),
    )

/** The shop that matches the search. The app shows it above the results. */
export function searchAdvert({ search_from, page, where }: GoodsListRequest): ShopAdvert | undefined {
  const text = String(where?.search_name ?? '').trim()
  if (search_from !== 'platform' || Number(page) !== 1 || text.length < 2) return undefined
  const merchant = [...store.merchants.values()].find(
    ({ name, categories, isRestaurant, isHotel }) =>
      !isRestaurant &&
      !isHotel &&
      (name.includes(text) || categories.some((category) => category.name === text)),
  )
  if (!merchant) return undefined
  const { id, name, logo, summary, banner } = merchant
  return {
    id,
    merchant: { id, name, logo, summary },
    ads_content_list: [
      {
        image_url: campaign(name, summary, `${sceneIn(banner)}.702x300`),
        jump_url: `/pages/home/pinpaijie?id=${id}`,
        title: name,
      },
    ],
  }
}

/** The part of a name that contains the word; the first part if none does. */
function phraseWith(text: string, { name }: Goods) {
  const parts = name.split(' ')
  return parts.find((part) => part.toLowerCase().includes(text.toLowerCase())) ?? parts[0]!
}

function suggestShops(text: string) {
  const index = merchantIndex()
  const found = index.find(text)
  const shops = found.length ? found : index.find(index.correct(text) ?? text)
  return {
    word_jump: [],
    cate_result: [],
    goods_list: shops.slice(0, MAX_SUGGESTIONS).map(({ id, name, isRestaurant }) => ({
      id,
      name,
      ship_method: 1,
      is_food2: isRestaurant ? 1 : 0,
      merchant_id: id,
    })),
  }
}

/** The kind of item is the last character of its name: 杯 for 纸杯. */
function kindIn(text: string, find: (text: string) => Goods[]) {
  const kind = text.slice(-1)
  return find(kind).some(({ searchWords }) => searchWords.includes(kind)) ? kind : undefined
}

export const searching: Handlers = {
  'goods.getsearchrecommendkeys': () => ({
    search_recommend: ['蓝染', '提梁壶', '桂花', '竹编', '一人食', '纸灯'],
    search_hot: hotWords,
    search_ads: [
      advert(
        '秋水煎茶 青瓷特展',
        '正在展出，看完坐下喝杯茶',
        'teapot.celadon.cup.celadon.mist.moon',
        themePage(2),
      ),
      advert('见字如面', '写给很久没见的人', 'stationery.blush.dusk', themePage(3)),
      advert(
        '给夜里留一盏小灯',
        '灯下的竹骨纸灯，可题字',
        'lantern.night.glow',
        '/pages/home/pinpaijie?id=106',
      ),
      advert('节令之选', '当天做当天寄，节前下单来得及', 'giftbox.clay.linen', themePage(1)),
    ],
  }),

  'user.prekeyword'({ keyword, type, space_id, cat_id, merchant_id, location_id }, { now }) {
    const scope = { space_id, cat_id, merchant_id, location_id }
    const text = String(keyword ?? '').trim()
    if (!text) return new Reply([], { count: 0 })
    if (Number(type) === SHOP_SEARCH)
      return new Reply(suggestShops(text), { count: merchantIndex().find(text).length })

    const find = (search_name: string) => findGoods({ where: { ...scope, search_name } }, now)
    const goods = find(text)
    const isWithin = Object.values(scope).some(Number)
    const dishes = isWithin ? [] : findDishes(text, goods)
    const count = dishes.length || goods.length
    const canFind = (other: string) =>
      find(other).length > 0 || (!isWithin && findDishes(other, []).length > 0)
    const corrections = [
      ...(dishes.length ? [] : [goodsIndex().correct(text)]),
      // If nothing was found: a dish, or the same kind of item.
      ...(count ? [] : [dishIndex().correct(text), kindIn(text, find)]),
    ]
      .filter((other) => other !== undefined)
      .filter(canFind)
      .slice(0, 1)
    if (isWithin) {
      const names = new Set(goods.map((one) => phraseWith(text, one)))
      return new Reply(count ? [...names].slice(0, MAX_SUGGESTIONS) : corrections, { count })
    }
    return new Reply(
      {
        word_jump: [...phrases, ...(Number(type) ? [] : placePhrases())].filter(
          ({ content }) => content.includes(text) && text.length > 1,
        ),
        cate_result: [...store.categories.values()]
          .filter(({ name, parentId }) => parentId && name.includes(text))
          .map(({ id, name }) => ({ id, name })),
        ...(corrections.length
          ? { goods: corrections }
          : {
              goods_list: (dishes.length
                ? dishes.map((one) => ({ ...one, ship_method: one.ways, is_food2: 1 }))
                : goods.map((one) => ({ ...one, ship_method: one.shipMethod, is_food2: 0 }))
              )
                .slice(0, MAX_SUGGESTIONS)
                .map(({ id, name, ship_method, is_food2, merchantId: merchant_id }) => ({
                  id,
                  name,
                  ship_method,
                  is_food2,
                  merchant_id,
                })),
            }),
      },
      { count },
    )
  },
  'wordjump.log': () => {},
}
