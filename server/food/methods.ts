import { Delivery } from '../../src/contract/delivery'
import type { FoodMerchant } from '../../src/contract/v2foods'
import { couponsOfShop } from '../../src/domain/coupon/offers'
import { sortForRow } from '../../src/domain/food/coupons'
import {
  firstDiningOption,
  diningOptions,
  diningOptionsOf,
  type DiningOption,
} from '../../src/domain/food/diningOptions'
import { parseRecord } from '../../src/domain/json'
import { timeToDate } from '../../src/domain/time'
import { couponsOnOffer, offeredCoupon } from '../buying/coupons'
import { readText } from '../buying/input'
import { Reply, refuse, type Handlers } from '../call'
import { pageOf } from '../paging'
import { licence, stillLife } from '../pictures/addresses'
import { store } from '../store'
import { addToCart, pointRows, removeLines, cartRows, setNums } from './carts'
import { openTableOrder } from './tables'
import type { MenuDish, Restaurant } from './records'
import { searchMenu } from './search'
import {
  dishDetails,
  dishOf,
  dishRecord,
  foodStore,
  isOpen,
  listedDish,
  mealPoint,
  pointDish,
  pointStore,
  restaurantOf,
} from './wire'

const STORE_CARTS = ['here', 'brought'] as const

const timeFields = (now: number) => ({ now, now_str: timeToDate(now) })
const toFlag = (isSo: unknown) => (isSo ? 1 : 0)

const menuOf = (merchantId: number) =>
  [...store.dishes.values()].filter((dish) => dish.merchantId === merchantId && dish.state !== 'off')

function merchantRecord(id: number): FoodMerchant {
  const { name, logo, summary, banner } = store.merchants.get(id)!
  return {
    id,
    logo,
    summary,
    food_merchant_image_url: banner,
    license_url: licence('营业执照', name),
    sfda_url: licence('食品经营许可证', name),
  }
}

const offeredDiningOptions = (menu: MenuDish[]): DiningOption[] =>
  [...diningOptions.keys()].filter((way) => menu.some((dish) => diningOptionsOf(dish.ways).includes(way)))

const readCodes = (list: unknown) => readText(list).split(',').map(Number)

function listedRestaurant(restaurant: Restaurant, userId: number | undefined, now: number) {
  const { id } = restaurant
  const { name, logo, summary } = store.merchants.get(id)!
  const coupons = couponsOnOffer(userId, now).map((one) => offeredCoupon(one, userId, now))
  return {
    id,
    name,
    logo,
    summary,
    coupons: sortForRow(
      couponsOfShop(
        coupons.filter(({ merchant_type }) => merchant_type === 1),
        id,
      ),
    ),
    goods: menuOf(id).slice(0, 6).map(listedDish),
    ext: { store: foodStore(restaurant, now) },
  }
}

export const foodMethods: Handlers = {
  'v2foods.index'({ where, table_no }, call) {
    const { merchant_id, switch_ship_method, search_name, ship_method } = parseRecord(where)
    const restaurant = restaurantOf(merchant_id)
    const menu = menuOf(restaurant.id)
    const offers = offeredDiningOptions(menu)
    // Without a dining option in the request, the page selects one by the codes in the reply. This is the menu for it.
    const first = firstDiningOption(menu.map((dish) => dish.ways))
    const wanted = switch_ship_method ?? ship_method
    const asked = wanted === undefined ? diningOptions.get(first)!.codes : readCodes(wanted)
    return new Reply(
      {
        merchant: merchantRecord(restaurant.id),
        store: foodStore(restaurant, call.now),
        list: searchMenu(
          menu.filter((dish) => asked.includes(dish.ways)),
          readText(search_name),
        ).map(dishRecord),
        tabs: {
          pickup: toFlag(offers.includes(Delivery.takeaway)),
          take: toFlag(offers.includes(Delivery.dineIn)),
          waimai: toFlag(offers.includes(Delivery.courier) && restaurant.brings),
        },
        this_ship_method: [...new Set(menu.map((dish) => dish.ways))],
        merchant_advert: restaurant.adverts,
        food_table_order: openTableOrder(call.user, restaurant.id, readText(table_no, 20), call.now),
      },
      timeFields(call.now),
    )
  },

  'v2foods.getdetial': ({ id }, { now }) => {
    const dish = dishOf(id)
    if (dish.state === 'off') refuse('菜品不存在或已下架')
    return new Reply(dishDetails(dish, now), timeFields(now))
  },

  'v2foods.home'({ page, limit, ...tags }, { user, now }) {
    const wants = (tag: keyof typeof tags) => Number(tags[tag]) === 1
    const wanted: DiningOption[] = [
      ...(wants('foods_tag_pickup') ? [Delivery.takeaway] : []),
      ...(wants('foods_tag_take') ? [Delivery.dineIn] : []),
      ...(wants('foods_tag_waimai') ? [Delivery.courier] : []),
    ]
    const kinds = (['rice', 'drink'] as const).filter((kind) => wants(`foods_tag_${kind}`))
    const all = [...store.restaurants.values()].map((one) => ({
      one,
      offers: offeredDiningOptions(menuOf(one.id)),
    }))
    const found = all.filter(
      ({ one, offers }) =>
        wanted.every((way) => offers.includes(way)) && (!kinds.length || kinds.includes(one.kind)),
    )
    const hasKind = (kind: Restaurant['kind']) => toFlag(all.some(({ one }) => one.kind === kind))
    const hasDiningOption = (way: DiningOption) => toFlag(all.some(({ offers }) => offers.includes(way)))
    return new Reply(
      {
        list: pageOf(found, { page, limit }, 10).map(({ one }) => listedRestaurant(one, user?.id, now)),
        foods_tag_rice: hasKind('rice'),
        foods_tag_drink: hasKind('drink'),
        foods_tag_pickup: hasDiningOption(5),
        foods_tag_take: hasDiningOption(6),
        foods_tag_waimai: hasDiningOption(9),
      },
      { now, title: '园区餐饮' },
    )
  },

  'v2foods.cart': ({ merchant_id }, call) => ({ list: cartRows('here', call, merchant_id) }),
  'v2foods.waimai_cart': ({ merchant_id }, call) => ({ list: cartRows('brought', call, merchant_id) }),
  'v2foods.cartadd': (fields, call) => addToCart(fields, call),
  'v2foods.cartsetnums': (fields, call) => setNums(fields, call, [...STORE_CARTS]),
  'v2foods.cartdel': ({ ids }, call) => removeLines(ids, call, [...STORE_CARTS]),

  'v2foodsposition.home'({ position_id, merchant_id }, { now }) {
    const point = store.mealPoints.get(Number(position_id))
    const restaurants = (point?.merchantIds ?? []).map(restaurantOf)
    const shown = restaurants.find(({ id }) => id === Number(merchant_id)) ?? restaurants[0]
    const record = shown && pointStore(shown, now)
    return new Reply(
      {
        list: record
          ? [
              {
                merchant_id: shown.id,
                store: JSON.stringify(record),
                store_open: toFlag(isOpen(shown, now)),
                waimai_open: record.waimai_open,
                goods: menuOf(shown.id)
                  .filter((dish) => diningOptionsOf(dish.ways).includes(Delivery.courier))
                  .map(pointDish),
              },
            ]
          : [],
      },
      {
        bg_url: stillLife('feast.750x440'),
        position: point ? mealPoint(point.id) : null,
        merchant_list: restaurants.map(({ id }) => {
          const { name } = store.merchants.get(id)!
          return { id, name, store_name: name }
        }),
        now,
      },
    )
  },
  'v2foodsposition.cart': (_fields, call) => new Reply({ list: pointRows(call) }, { now: call.now }),
  'v2foodsposition.cartadd': (fields, call) => addToCart(fields, call, true),
  'foodsposition.cartadd': (fields, call) => addToCart(fields, call, true),
  'v2foodsposition.cartsetnums': (fields, call) => setNums(fields, call, ['point']),
  'v2foodsposition.cartdel': ({ ids }, call) => removeLines(ids, call, ['point']),
}
