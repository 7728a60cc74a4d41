import type { OfferedCoupon } from './v2coupon'
import { get, post } from './method'
import type { Yuan } from './yuan'

type Flag = 0 | 1

/** How many of a dish can be had at once. */
export interface DishRules {
  /** 0: it never runs out. */
  use_stock: Flag
  /** The least of one line, and the step by which it grows. */
  start_pics: number
  add_pics: number
}

interface DishState {
  stock: number
  /** 2: taken off the menu; -2: not sold for now. */
  marketable: number
  /** Without rules one piece can be had at a time. */
  food?: DishRules | null
}

/** A dish on the menu of its restaurant. */
export interface MenuDish extends DishState {
  id: number
  name: string
  brief: string
  image_url: string
  price: Yuan
  /** The ways in which it can be had, see `domain/food/ways`. */
  ship_method: number
  /** Missing for what stands on no menu. */
  merchant_cat?: { id: number; name: string } | null
}

/** A dish as a taste of its restaurant, in the list of all. */
export interface ListedDish {
  goods_id: number
  name: string
  image_resize: string
  price: Yuan
  ship_method: number
}

/** A dish on the menu of a fixed point. */
export interface PointDish extends DishState {
  goods_id: number
  merchant_id: number
  name: string
  image_resize: string
  price: Yuan
}

export interface DishSpec {
  spec_id: number
  spec_name: string
  price: Yuan
  stock: number
}

export interface DishCook {
  cate_id: number
  cate_name: string
  group_pick_min: number
  group_pick_max: number
  cook_id: number
  cook_name: string
  price: Yuan
  is_default: Flag
  can_select: Flag
  status: number
}

/** What is ordered of a dish. Its categories are those that coupons go by. */
export interface DishProduct {
  id: number
  goods_id: number
  merchant_id: number
  goods_cat_id: number
  admin_goods_cat_id: number
  name: string
  image_path: string
  /** With all that was chosen. */
  price: Yuan
  stock: number
  food?: DishRules | null
  ship_method: number
  /** For packing one piece. */
  bag_price?: Yuan
  addon_name: string
  /** What was chosen with it. */
  feeds?: { stock: number }[]
}

export interface DishDetails extends MenuDish {
  merchant_id: number
  bag_price: Yuan
  album: string[]
  imgs: string[]
  /** HTML. */
  intro: string
  /** What it is made of. */
  keyword?: string
  /** 1: without a description. */
  type: number
  view_count?: number
  /** 2: an order that holds it takes no red packet. */
  can_use_red_packet?: number
  product: DishProduct
  food_spec: DishSpec[]
  food_cook?: DishCook[]
  /** Its restaurant is the first. */
  store_lists?: FoodStore[]
}

/** A restaurant as a place. What it says of hours, packing and delivery comes as JSON texts. */
export interface FoodStore {
  id: number
  store_name: string
  logo: string
  address: string
  /** "latitude,longitude" */
  coordinate?: string
  /** 0: takes no orders for a while. */
  foods_open: Flag
  waimai_open: Flag
  /** HH:MM */
  waimai_start_time: string
  waimai_end_time: string
  waimai_min_amount?: Yuan
  /** From this amount on it is brought for nothing; 0: never. */
  rider_free_amount?: Yuan
  /** 2: whoever eats there pays at the end. */
  take_way: number
  /** [{weeks, startTime, endTime}] */
  work_info?: string
  /** {pickup, waimai}: 1 where packing is charged. */
  bag_price_rule?: string
  /** {paths: [[{lat, lng}]]} */
  rider_area?: string
  /** {base_distance (km), base_fee, additional (for every 100 m begun)} */
  rider_fee_rule?: string
  rider_fee_open: Flag
  /** 1: by e-bike. */
  rider_method: number
  /** Minutes in the kitchen, and how wide the window of arrival is. */
  waimai_out_time?: number
  waimai_rider_float_time?: number
}

export interface FoodMerchant {
  id: number
  logo: string
  summary: string
  food_merchant_image_url: string
  license_url: string
  sfda_url: string
}

export interface FoodAdvert {
  id: number
  name: string
  img_url: string
  /** 2 opens a page, 3 the mini program. */
  jump_type: number
  jump_target: string
}

/** A dish that a table has had. Batch 0 holds what went back. */
export interface TableDish {
  pici: number
  image_url: string
  name: string
  price: Yuan
  addon: string
  nums: number
}

/** What a table has ordered and not paid yet. */
export interface TableOrder {
  /** Empty or missing where it has ordered nothing. */
  order_id?: string
  /** 1: the kitchen has accepted it, 6: not yet. */
  order_info?: { food_status: number }
  pici?: TableDish[]
}

export interface FoodCartRow {
  id: number
  goods_id: number
  nums: number
  marketable: number
  spec_ids: string
  cook_ids: string
  feed_ids: string
  /** 2: an order that holds it takes no red packet. */
  can_use_red_packet: number
  /** Missing when the dish is gone. */
  products?: DishProduct | null
}

export interface FoodCartLine {
  nums: number
  product_id: number
  ship_method: number
  merchant_id: number | string
  store_id: number
  spec_ids: string
  cook_ids: string
  is_food: 1
  order_type: 3
  /** Names the tap: a request that was repeated on its way counts once. */
  tap_id?: string
}

/** What is left out has not changed. */
export interface FoodHome {
  merchant?: FoodMerchant | null
  store?: FoodStore | null
  list: MenuDish[]
  tabs?: { pickup: Flag; take: Flag; waimai: Flag }
  this_ship_method?: number[]
  merchant_advert?: FoodAdvert[] | null
  food_table_order?: TableOrder | null
}

interface FoodClock {
  /** Unix seconds, and the same as "YYYY-MM-DD HH:MM:SS". */
  now: number
  now_str: string
}

/** Asked for: 1. In a reply: what any of the restaurants offers. */
type FoodTags = Partial<Record<`foods_tag_${'rice' | 'drink' | 'pickup' | 'take' | 'waimai'}`, Flag>>

export interface ListedRestaurant {
  id: number
  name: string
  logo: string
  summary: string
  coupons: OfferedCoupon[]
  goods: ListedDish[]
  ext?: { store?: FoodStore | null } | null
}

type InCart<Fields> = Fields & { order_type?: 3 }

/** Dish stores: the store list, a store's state, dish detail, dish carts. */
export const v2foods = {
  /** `where` is a JSON text {merchant_id, switch_ship_method?, search_name?, ship_method?}. */
  'v2foods.index': get<{ where: string; table_no?: string }, FoodHome, FoodClock>(),
  /** What is taken along or eaten there. */
  'v2foods.cart': get<{ merchant_id: number | string }, { list?: FoodCartRow[] }>(),
  /** What is brought. */
  'v2foods.waimai_cart': get<{ merchant_id: number | string }, { list?: FoodCartRow[] }>(),
  'v2foods.getdetial': get<{ id: number | string }, DishDetails, FoodClock>(),
  'v2foods.home': get<
    { page: number; limit: number } & FoodTags,
    ({ list?: ListedRestaurant[] } & Required<FoodTags>) | undefined,
    { now: number; title: string }
  >({ mayBeEmpty: true }),
  'v2foods.cartadd': post<FoodCartLine>(),
  'v2foods.cartsetnums': post<InCart<{ id: number; nums: number }>>(),
  'v2foods.cartdel': post<InCart<{ ids: string }>>(),
}
