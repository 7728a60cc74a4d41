import type { OfferedCoupon } from './v2coupon'
import { get, post } from './method'
import type { Yuan } from './yuan'

type Flag = 0 | 1

/** Limits for the quantity of a dish. */
export interface DishRules {
  /** 0: the stock does not limit the quantity. */
  use_stock: Flag
  /** Minimum quantity of a line, and the step by which it changes. */
  start_pics: number
  add_pics: number
}

export interface DishState {
  stock: number
  /** 2: removed from the menu; -2: not available now. */
  marketable: number
  /** Without rules, the minimum and the step are 1. */
  food?: DishRules | null
}

export interface MenuDish extends DishState {
  id: number
  name: string
  brief: string
  image_url: string
  price: Yuan
  /** Dining options, see `domain/food/diningOptions`. */
  ship_method: number
  /** The menu leaves out dishes without a category. */
  merchant_cat?: { id: number; name: string } | null
}

export interface ListedDish {
  goods_id: number
  name: string
  image_resize: string
  price: Yuan
  ship_method: number
}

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

/** The SKU of a dish. */
export interface DishProduct {
  id: number
  goods_id: number
  merchant_id: number
  goods_cat_id: number
  admin_goods_cat_id: number
  name: string
  image_path: string
  /** Price including the chosen options. */
  price: Yuan
  stock: number
  food?: DishRules | null
  ship_method: number
  /** Packing fee per piece. */
  bag_price?: Yuan
  addon_name: string
  /** Chosen cooking options and extras. */
  feeds?: { stock: number }[]
}

export interface DishDetails extends MenuDish {
  merchant_id: number
  bag_price: Yuan
  album: string[]
  imgs: string[]
  /** HTML. */
  intro: string
  /** Ingredients. */
  keyword?: string
  /** 1: the description is not shown. */
  type: number
  view_count?: number
  /** 2: the red packet cannot be used for an order with this dish. */
  can_use_red_packet?: number
  product: DishProduct
  food_spec: DishSpec[]
  food_cook?: DishCook[]
  /** The first entry is the restaurant of the dish. */
  store_lists?: FoodStore[]
}

export interface FoodStore {
  id: number
  store_name: string
  logo: string
  address: string
  /** "latitude,longitude" */
  coordinate?: string
  /** 0: accepts no orders for the moment. */
  foods_open: Flag
  waimai_open: Flag
  /** HH:MM; empty if there is no delivery. */
  waimai_start_time: string
  waimai_end_time: string
  waimai_min_amount?: Yuan
  /** Delivery is free from this amount, unless it is 0. */
  rider_free_amount?: Yuan
  /** 2: guests who dine in can pay after the meal. */
  take_way: number
  /** JSON text: [{weeks, startTime, endTime}] */
  work_info?: string
  /** JSON text: {pickup, waimai}, 1 if packing is charged. */
  bag_price_rule?: string
  /** JSON text: {paths: [[{lat, lng}]]} */
  rider_area?: string
  /** JSON text: {base_distance (km), base_fee, additional (per 100 m or part of it)} */
  rider_fee_rule?: string
  rider_fee_open: Flag
  /** 1: riders use e-bikes. */
  rider_method: number
  /** Preparation time, and length of the expected arrival time, both in minutes. */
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
  /** 2 a page of the app, 3 a page of the mini program. */
  jump_type: number
  jump_target: string
}

/** A dish that a table has ordered. Batch 0 has the returned dishes. */
export interface TableDish {
  pici: number
  image_url: string
  name: string
  price: Yuan
  addon: string
  nums: number
}

/** The user's unpaid order at a table. */
export interface TableOrder {
  /** Empty or missing if there is no order. */
  order_id?: string
  /** 1: accepted by the kitchen. 6: not accepted yet. */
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
  /** 2: the red packet cannot be used for an order with this dish. */
  can_use_red_packet: number
  /** Missing if the dish no longer exists. */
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
  /** Id of the tap, by which the server recognises a repeated request. */
  tap_id?: string
}

/** Missing fields have not changed, except the last two, which are then empty. */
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
  /** Server time in Unix seconds, and as "YYYY-MM-DD HH:MM:SS". */
  now: number
  now_str: string
}

/** In a request, 1 filters by this tag. In a reply, 1 means that some restaurant has it. */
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

export const v2foods = {
  /** `where`: JSON text {merchant_id, switch_ship_method?, search_name?, ship_method?}. */
  'v2foods.index': get<{ where: string; table_no?: string }, FoodHome, FoodClock>(),
  /** Cart for takeaway and dine-in. */
  'v2foods.cart': get<{ merchant_id: number | string }, { list?: FoodCartRow[] }>(),
  /** Cart for delivery. */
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
