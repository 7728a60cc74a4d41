import type { Stay } from './order'
import type { MarkupStanding } from './markupbuy'
import { get } from './method'
import type { DishDetails } from './v2foods'
import type { Yuan } from './yuan'

type Flag = 0 | 1

export interface GoodsLabel {
  id: number
  name: string
  /** One of `COLOURS` in `components/ui/labels`. */
  style?: string
  /** Inline CSS. */
  diy_style?: string
}

export interface OpeningHours {
  weeks: string[]
  startTime: string
  endTime: string
}

export interface PickupStore {
  id: number
  store_name: string
  address: string
  /** "latitude,longitude" */
  coordinate?: string
  /** JSON text of `OpeningHours[]`. */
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
  /** JSON text of `GroupBuyStep[]`. */
  ladder: string
  /** The last day. A time after the date is ignored. */
  end_time: string
  /** Maximum per user; 0 for no limit. */
  limit: number
  /** 1: can also be bought alone, at the normal price. */
  is_original: Flag
  /** 1: only new users can join a team. */
  is_new_user?: Flag
  group_buy_new_user_num?: number
}

/** An incomplete team. */
export interface GroupBuyTeam {
  id: number
  avatar: string
  number: number
  join_number: number
  /** YYYY-MM-DD hh:mm:ss */
  start_time: string
}

export interface Presale {
  /** `expend`: amount that the deposit takes off the price; 0 if that is the deposit itself. */
  price: { price: Yuan; deposit: Yuan; expend: Yuan }
  /** 0: the full price at once. 1: a deposit, then the balance. */
  model: Flag
  /** 0: unlimited. */
  total_sale: number
  has_sale: number
  /** Unix seconds; 0 for none. */
  pre_start_at: number
  pre_end_at: number
  pay_start_at: number
  pay_end_at: number
  last_delivery_at: number
}

/** A SKU in a flash sale. */
export interface Seckill {
  seckill_id: number
  product_id: number
  kill_price: Yuan
  kill_stock: number
  /** Maximum per user; 0 for no limit. */
  kill_limit: number
  sort: number
  /** Date and time. Only the date counts. */
  start_ts: string
  end_ts: string
  /** 0: a flash sale of the platform, with sessions. */
  seckill_merchant: number
  /** For the platform: 0 until the session begins. */
  online_pici?: number
  /** For a shop: 0 announced, 1 running, any other value ended. */
  status?: number
  pici?: number
  /**
   * JSON text of `{ pici, start, end }[]` with times of day. Without `end`, the session lasts until the end of the last
   * day.
   */
  pici_desc?: string
}

export interface SpecValue {
  name: string
  /** The SKU that is selected by choosing this value. */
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
  /** Price during the activity. */
  aprice: Yuan
  stock?: number
  /** Stock outside the flash sale. */
  origin_stock?: number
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
  /** The same flash sale, as the SKU sheet in lists reads it. 2: the SKU takes part. */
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
  /** Market price; 0 for none. */
  mktprice: Yuan
  aprice: Yuan
  /** 2: the activity prices apply from `astart_time` to `aend_time`, both YYYY-MM-DD. */
  astatus: number
  astart_time: string
  aend_time: string
  /** Stock of all SKUs. */
  stock: number
  /** Maximum per user in a presale; 0 for no limit. */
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
  /** 2 and 3: the page of the item cannot add it to the cart. 3: nothing to ship. */
  is_nomal_virtual: 1 | 2 | 3
  /** 2: the page of the item cannot add it to the cart. */
  can_add_cart: number
  /** 2: the red packet cannot be used. */
  can_use_red_packet?: number
  label_ids: GoodsLabel[]
  /** "false": not in the favourites. */
  isfav: string | number | boolean
  is_gift?: Flag
  is_markupbuy?: Flag
  markup_id?: number
  helping_activity_id?: number
  helping_activity_help_price?: Yuan
  /** The user's own boost for this item, while it is running or complete. */
  sponsor_id?: number
  /** For a boost. 1: can also be bought at the normal price. */
  is_original?: Flag
  livetv_id?: number
  /** Commission in percent. */
  distribution_commission?: number | string
  group_buy?: GroupBuy | null
  group_buy_price?: Yuan
  /** Seconds until a team has to be complete, unless the group buy ends earlier. */
  group_buy_expired?: number
  other_group_buy_list?: GroupBuyTeam[]
  presale?: Presale | null
  /** The flash sale of this item. Each SKU has its own details. */
  seckill?: { seckill_id: number } | null
  /** The current SKU. May be missing in a presale. */
  product?: Sku
}

/** An item as it will look when it is published. */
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
  /** 1: the SKUs have different prices. */
  is_range?: Flag
  product?: { my_spes_desc?: string }
}

/** An option of a dish, such as an extra, on first-generation pages. */
export interface DishFeed {
  cate: { id: number; name: string }
  feed: { id: number; name: string; price: Yuan }
  /** 1: several options of this category can be chosen. */
  is_multi: Flag
  is_default: boolean
  can_select: boolean
  /** Position among the options; 0 comes last. */
  sort: number
}

/** Reply to the id of a dish instead of an item. */
export type FeedDish = Goods &
  Omit<DishDetails, 'food_spec' | 'food_cook'> & {
    goods_feed_list?: DishFeed[]
  }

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
  /** Category in the shop, and further categories. */
  goods_cat_id: number
  extend_cat?: number[]
  /** YYYY-MM-DD hh:mm:ss; empty for a dish. */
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

/** Missing and null values filter nothing. */
export type GoodsFilter = Partial<Record<GoodsScope, number | string | null>> & {
  search_name?: string | null
  is_gift?: Flag | null
  group_buy?: Flag | null
  /** 1: only goods that the group-buy page recommends. */
  group_buy_is_recommend?: Flag | null
  /** "MERCHANT_NEW_RECOMMEND", or the module of a shop's popular goods. */
  module?: string | null
  /** Unix seconds. */
  ctime_min?: number | null
}

export interface GoodsListRequest {
  page: number
  limit: number
  where: GoodsFilter
  /** "buy_count desc,ctime asc,price desc", with the keys in this order. Empty: the server's own order. */
  order?: string | null
  search_from?: 'platform'
  id?: number
}

export interface ShopAdvert {
  id: number
  merchant: { id: number; name: string; logo: string; summary: string }
  ads_content_list: { image_url: string; jump_url?: string; title: string }[]
}

/** With a `markup_id`, the reply includes the progress of the cart in that add-on activity. */
export interface GoodsList extends Partial<MarkupStanding> {
  list: GoodsRow[]
  search_store_ads?: ShopAdvert
  seckill_activity?: { name: string; start_ts: string; end_ts: string }
}

export interface GoodsComment {
  user: { avatar: string; nickname: string | null; mobile: string }
  ctime: string
  score: number
  /** Details of what was bought, such as the chosen specification. */
  addon: string
  content: string
  images_url?: string[]
  seller_content?: string
  /** Only in the list of the user's own evaluations. */
  goods?: { image: string; name: string }
  goods_num?: number
  /** For a hotel, with the stay. */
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
  /** `type` 2 opens `jump_url`; for any other value the word is searched. `style` 2 shows a marker. */
  search_hot?: { word: string; type: number; jump_url?: string; style: number }[]
  search_ads?: { title: string; sub_title: string; image_url: string; jump_url?: string }[]
}

export const goods = {
  'goods.getlist': get<GoodsListRequest, GoodsList>(),
  'goods.getdetial': get<{ id: number | string; product_id?: number | string }, Goods | FeedDish>(),
  'goods.getproductinfo': get<{ product_id: number }, Sku>(),
  'goods.getrecommendkeys': get(),
  /** Shipping cost of a shop, and the amount from which it ships free (0 for never). */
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
