import type { Stay } from './order'
import type { MarkupStanding } from './markupbuy'
import { get } from './method'
import type { DishDetails } from './v2foods'
import type { Yuan } from './yuan'

/** A flag that travels as a number. */
type Flag = 0 | 1

export interface GoodsLabel {
  id: number
  name: string
  /** Name of a look among the style classes. */
  style?: string
  /** An inline look of its own. */
  diy_style?: string
}

export interface OpeningHours {
  weeks: string[]
  startTime: string
  endTime: string
}

/** A store where goods with a verification code are collected. */
export interface PickupStore {
  id: number
  store_name: string
  address: string
  /** "latitude,longitude" */
  coordinate?: string
  /** JSON text of a list of OpeningHours. */
  work_info?: string
}

export interface GroupBuyStep {
  /** Team size. */
  number: number
  price: Yuan
  is_default: boolean | Flag
}

export interface GroupBuy {
  id: number
  /** JSON text of a list of GroupBuyStep. */
  ladder: string
  /** Its last day, YYYY-MM-DD. */
  end_time: string
  /** Per person; 0: no limit. */
  limit: number
  /** 1: may also be bought alone, at the normal price. */
  is_original: Flag
  /** Teams need users who are new to the shop. */
  is_new_user?: Flag
  group_buy_new_user_num?: number
}

/** An open team that somebody else started. */
export interface GroupBuyTeam {
  id: number
  avatar: string
  number: number
  join_number: number
  /** YYYY-MM-DD hh:mm:ss */
  start_time: string
}

export interface Presale {
  /** `expend`: what the deposit counts for against the balance; 0: shown nowhere. */
  price: { price: Yuan; deposit: Yuan; expend: Yuan }
  /** 0: the full price at once. 1: deposit, then balance. */
  model: Flag
  /** 0: unlimited. */
  total_sale: number
  has_sale: number
  /** Unix seconds; 0: not told. */
  pre_start_at: number
  pre_end_at: number
  pay_start_at: number
  pay_end_at: number
  last_delivery_at: number
}

/** One SKU's part in a flash sale. */
export interface Seckill {
  seckill_id: number
  product_id: number
  kill_price: Yuan
  kill_stock: number
  /** Per person; 0: no limit. */
  kill_limit: number
  sort: number
  /** Date and time; only the days count. */
  start_ts: string
  end_ts: string
  /** 0: run by the platform, in sessions. */
  seckill_merchant: number
  /** Of the platform: 0 as long as its session has not begun. */
  online_pici?: number
  /** Of a shop: 0 announced, 1 running, anything else over. */
  status?: number
  pici?: number
  /** JSON text of a list of { pici, start, end }, times of day. Without an end it sells until its last day is over. */
  pici_desc?: string
}

export interface SpecValue {
  name: string
  /** The SKU that choosing this value leads to, seen from the current one. */
  product_id: number
  stock: number
  /** The current SKU has this value. */
  is_default: boolean | Flag
}

export interface SpecGroup {
  items: string
  fenlei: SpecValue[]
}

export interface Sku {
  id: number
  merchant_id: number
  ship_method?: number
  price: Yuan
  mktprice: Yuan
  /** Price during the goods' activity. */
  aprice: Yuan
  stock?: number
  /** What is left to sell at the normal price once the flash sale's stock is gone. */
  origin_stock?: number
  /** The stock in words. */
  stock_desc: string
  /** 2: hidden. */
  is_show: 1 | 2
  marketable: number
  image_path: string
  /** "颜色:青,尺寸:大"; empty without specifications. */
  spes_desc: string
  default_spes_desc: SpecGroup[]
  store_lists?: PickupStore[]
  presale?: Presale | null
  seckill?: Seckill | null
  /** The same flash sale as the SKU picker of the lists reads it: 2 while the SKU takes part. */
  kill_status?: number
  kill_price?: Yuan
  kill_stock?: number
  kill_limit?: number
  activity_start_date?: string
  activity_end_date?: string
}

export interface Goods {
  id: number
  name: string
  brief: string
  /** HTML. */
  intro: string
  price: Yuan
  /** Struck through; 0: none. */
  mktprice: Yuan
  aprice: Yuan
  /** 2: the activity prices hold from `astart_time` to `aend_time`, both YYYY-MM-DD. */
  astatus: number
  astart_time: string
  aend_time: string
  /** All SKUs together. */
  stock: number
  /** Per person in a presale; 0: no limit. */
  quota: number
  /** 1: on sale. */
  marketable: number
  image_url: string
  album: string[]
  video?: string
  video_cover_url?: string
  merchant: { name: string }
  merchant_id: number
  goods_cat_id: number
  admin_goods_cat_id: number
  ship_method: number
  ship_address: string
  store_lists?: PickupStore[]
  can_refund: Flag
  timeout_auto_refund: Flag
  /** 1 a parcel, 2 bought directly only, 3 without anything to ship. */
  is_nomal_virtual: 1 | 2 | 3
  /** 2: cannot be put into the cart. */
  can_add_cart: number
  /** 2: the red packet may not be used. */
  can_use_red_packet?: number
  label_ids: GoodsLabel[]
  /** "false": not in the user's favourites. */
  isfav: string | number | boolean
  is_gift?: Flag
  is_markupbuy?: Flag
  markup_id?: number
  helping_activity_id?: number
  helping_activity_help_price?: Yuan
  /** The user's own running boost of this goods. */
  sponsor_id?: number
  /** In a boost. 1: may also be bought at the normal price. */
  is_original?: Flag
  livetv_id?: number
  /** Percent that somebody who sells it for the shop gets. */
  distribution_commission?: number | string
  group_buy?: GroupBuy | null
  group_buy_price?: Yuan
  /** Seconds a team has to fill up. */
  group_buy_expired?: number
  other_group_buy_list?: GroupBuyTeam[]
  presale?: Presale | null
  /** The goods takes part in a flash sale; each SKU tells its own. */
  seckill?: { seckill_id: number } | null
  /** The current SKU; a presale may come without. */
  product?: Sku
}

/** A goods as it will look when it is published. What is missing is empty. */
export interface GoodsPreview extends Partial<
  Pick<
    Goods,
    | 'name'
    | 'brief'
    | 'intro'
    | 'price'
    | 'mktprice'
    | 'label_ids'
    | 'album'
    | 'presale'
    | 'ship_address'
    | 'helping_activity_id'
    | 'is_original'
    | 'isfav'
  >
> {
  merchant_id: number
  /** Other SKUs cost more. */
  is_range?: Flag
  product?: { my_spes_desc?: string }
}

/** Something that can be had with a dish, as the pages of the first generation know it. */
export interface DishFeed {
  cate: { id: number; name: string }
  feed: { id: number; name: string; price: Yuan }
  /** 1: several of its category can be chosen. */
  is_multi: Flag
  is_default: boolean
  can_select: boolean
  /** Its place in the category; 0: behind all that have one. */
  sort: number
}

/** What the id of a dish gives in place of a goods. */
export type FeedDish = Goods &
  Omit<DishDetails, 'food_spec' | 'food_cook'> & {
    goods_feed_list?: DishFeed[]
  }

/** A goods in a list. */
export interface GoodsRow {
  id: number
  name: string
  image_url: string
  product?: { merchant_name?: string }
  price: Yuan
  mktprice: Yuan
  kill_price?: Yuan | null
  seckill?: { seckill_id: number; kill_price?: Yuan; price?: Yuan } | null
  is_group_buy?: Flag
  group_buy_price?: Yuan
  /** Team size at that price. */
  group_buy_number?: number
  is_presale?: Flag
  is_markupbuy?: Flag
  label_ids: GoodsLabel[]
  ship_method: number
  is_food2?: Flag
  merchant_id: number
  /** Its category in the shop, and further ones that it also stands in. */
  goods_cat_id: number
  extend_cat?: number[]
  /** YYYY-MM-DD hh:mm:ss */
  ctime: string
}

type GoodsScope =
  | 'cat_id'
  | 'space_id'
  | 'location_id'
  | 'merchant_id'
  | 'merchant_goods_cat_id'
  | 'hot_page_module_id'
  | 'seckill_id'
  | 'markup_id'

/** What is missing or null filters nothing. */
export type GoodsFilter = Partial<Record<GoodsScope, number | string | null>> & {
  search_name?: string | null
  is_gift?: Flag | null
  group_buy?: Flag | null
  /** Only those that the group-buy page puts first. */
  group_buy_is_recommend?: Flag | null
  /** "MERCHANT_NEW_RECOMMEND" or the shop's hot goods. */
  module?: string | null
  /** Unix seconds. */
  ctime_min?: number | null
}

export interface GoodsListRequest {
  page: number
  limit: number
  where: GoodsFilter
  /** "buy_count desc,ctime asc,price desc" in this order of keys; empty: the shop's own order. */
  order?: string | null
  search_from?: 'platform'
  id?: number
}

export interface ShopAdvert {
  id: number
  merchant: { id: number; name: string; logo: string; summary: string }
  ads_content_list: { image_url: string; jump_url?: string; title: string }[]
}

/** With a `markup_id` it also tells how far the cart has come in that add-on activity. */
export interface GoodsList extends Partial<MarkupStanding> {
  list: GoodsRow[]
  search_store_ads?: ShopAdvert
  seckill_activity?: { name: string; start_ts: string; end_ts: string }
}

export interface GoodsComment {
  user: { avatar: string; nickname: string | null; mobile: string }
  ctime: string
  score: number
  /** The specification that was bought. */
  addon: string
  content: string
  images_url?: string[]
  seller_content?: string
  /** Only where the user reads their own. */
  goods?: { image: string; name: string }
  goods_num?: number
  /** A stay is judged by its sides. */
  hotel?: Stay & { order_id: string }
  score_clean?: number
  score_service?: number
  score_environment?: number
  score_facilities?: number
}

export interface RecommendedGoods {
  id: number
  image: string
  name: string
  is_presale?: Flag
  kill_price?: Yuan | null
  price: Yuan
}

export interface SearchKeys {
  search_recommend: string[]
  /** `type` 2 leads to `jump_url`, any other is searched. `style` 2 carries a marker. */
  search_hot?: { word: string; type: number; jump_url?: string; style: number }[]
  search_ads?: { title: string; sub_title: string; image_url: string; jump_url?: string }[]
}

/** Goods with their kinds and comments, and what is recommended beside them. */
export const goods = {
  'goods.getlist': get<GoodsListRequest, GoodsList>(),
  'goods.getdetial': get<{ id: number | string; product_id?: number | string }, Goods | FeedDish>(),
  'goods.getproductinfo': get<{ product_id: number }, Sku>(),
  'goods.getrecommendkeys': get(),
  /** What a shop's parcel costs, and the spend from which it is free (0: from none). */
  'goods.getcostfreight': get<
    { area_id: number; merchant_id: number; total_money?: Yuan },
    { cost_freight: Yuan; firstunit_price: Yuan; goodsmoney: Yuan }
  >(),
  'goods.getgoodscomment': get<
    { goods_id?: number | string; page: number; limit: number },
    { list: GoodsComment[]; count: number }
  >(),
  'goods.getallproducts': get<{ id: number | string }, Sku[]>(),
  'goods.getpreview': get<{ id: number | string }, GoodsPreview>(),
  'goods.detail_recommend': get<{ goods_id: number | string }, RecommendedGoods[]>({ none: [] }),
  'goods.getsearchrecommendkeys': get<{ from?: 'home' }, SearchKeys>({ none: { search_recommend: [] } }),
}
