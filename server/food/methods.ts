import { Delivery } from '../../src/contract/delivery'
import type { FoodMerchant } from '../../src/contract/v2foods'
import { offeredAt } from '../../src/domain/coupon/offers'
import { stripOrder } from '../../src/domain/food/coupons'
import {
  firstDiningOption,
  diningOptions,
  diningOptionsOf,
  type DiningOption,
} from '../../src/domain/food/diningOptions'
import { parseRecord } from '../../src/domain/json'
import { timeToDate } from '../../src/domain/time'
import { offered, offeredCoupon } from '../buying/coupons'
import { text } from '../buying/input'
import { Reply, refuse, type Handlers } from '../call'
import { pageOf } from '../paging'
import { licence, stillLife } from '../pictures/addresses'
import { store } from '../store'
import { addToCart, pointRows, removeLines, rowsIn, setNums } from './carts'
import { openTable } from './tables'
import type { MenuDish, Restaurant } from './records'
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

const clock = (now: number) => ({ now, now_str: timeToDate(now) })
const flag = (isSo: unknown) => (isSo ? 1 : 0)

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

const offeredWays = (menu: MenuDish[]): DiningOption[] =>
  [...diningOptions.keys()].filter((way) => menu.some((dish) => diningOptionsOf(dish.ways).includes(way)))

const codes = (list: unknown) => text(list).split(',').map(Number)

function listed(restaurant: Restaurant, userId: number | undefined, now: number) {
  const { id } = restaurant
  const { name, logo, summary } = store.merchants.get(id)!
  const coupons = offered(userId, now).map((one) => offeredCoupon(one, userId, now))
  return {
    id,
    name,
    logo,
    summary,
    coupons: stripOrder(
      offeredAt(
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
    const offers = offeredWays(menu)
    // At the first visit, the page selects its dining option by the codes in the reply. This is the menu for that
    // option.
    const first = firstDiningOption(menu.map((dish) => dish.ways))
    const wanted = switch_ship_method ?? ship_method
    const asked = wanted === undefined ? diningOptions.get(first)!.codes : codes(wanted)
    const word = text(search_name).toLowerCase()
    return new Reply(
      {
        merchant: merchantRecord(restaurant.id),
        store: foodStore(restaurant, call.now),
        list: menu
          .filter((dish) => asked.includes(dish.ways) && dish.name.toLowerCase().includes(word))
          .map(dishRecord),
        tabs: {
          pickup: flag(offers.includes(Delivery.takeaway)),
          take: flag(offers.includes(Delivery.dineIn)),
          waimai: flag(offers.includes(Delivery.courier) && restaurant.brings),
        },
        this_ship_method: [...new Set(menu.map((dish) => dish.ways))],
        merchant_advert: restaurant.adverts,
        food_table_order: openTable(call.user, restaurant.id, text(table_no, 20), call.now),
      },
      clock(call.now),
    )
  },

  'v2foods.getdetial': ({ id }, { now }) => {
    const dish = dishOf(id)
    if (dish.state === 'off') refuse('菜品不存在或已下架')
    return new Reply(dishDetails(dish, now), clock(now))
  },

  'v2foods.home'({ page, limit, ...tags }, { user, now }) {
    const wants = (tag: keyof typeof tags) => Number(tags[tag]) === 1
    const wanted: DiningOption[] = [
      ...(wants('foods_tag_pickup') ? [Delivery.takeaway] : []),
      ...(wants('foods_tag_take') ? [Delivery.dineIn] : []),
      ...(wants('foods_tag_waimai') ? [Delivery.courier] : []),
    ]
    const kinds = (['rice', 'drink'] as const).filter((kind) => wants(`foods_tag_${kind}`))
    const all = [...store.restaurants.values()].map((one) => ({ one, offers: offeredWays(menuOf(one.id)) }))
    const found = all.filter(
      ({ one, offers }) =>
        wanted.every((way) => offers.includes(way)) && (!kinds.length || kinds.includes(one.kind)),
    )
    const anyIs = (kind: Restaurant['kind']) => flag(all.some(({ one }) => one.kind === kind))
    const anyOffers = (way: DiningOption) => flag(all.some(({ offers }) => offers.includes(way)))
    return new Reply(
      {
        list: pageOf(found, { page, limit }, 10).map(({ one }) => listed(one, user?.id, now)),
        foods_tag_rice: anyIs('rice'),
        foods_tag_drink: anyIs('drink'),
        foods_tag_pickup: anyOffers(5),
        foods_tag_take: anyOffers(6),
        foods_tag_waimai: anyOffers(9),
      },
      { now, title: '园区餐饮' },
    )
  },

  'v2foods.cart': ({ merchant_id }, call) => ({ list: rowsIn('here', call, merchant_id) }),
  'v2foods.waimai_cart': ({ merchant_id }, call) => ({ list: rowsIn('brought', call, merchant_id) }),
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
                store_open: flag(isOpen(shown, now)),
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
