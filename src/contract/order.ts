import type { OpeningHours } from './goods'
import type { BookedHotel, BookedStay } from './hotel'
import { del, get, post, type Listed } from './method'
import type { Yuan } from './yuan'

export interface ListedLine {
  product_id: number
  goods_id: number
  name: string
  image_url: string
  price: Yuan
  nums: number
  /** Details, such as the chosen specification. */
  addon: string
  is_markup_sku: number
}

export interface OrderLine extends ListedLine {
  id: number
  /** Ids of the part and its shop. */
  order_id?: string
  merchant_id?: number
  ship_method: number
  /** 1: `can_aftersales_count` pieces are left for after-sales claims. */
  can_add_aftersales: number
  can_aftersales_count: number
  /** Amount charged per piece, and the refund per piece. */
  pay_price: Yuan
  aftersales_item_price: Yuan
  /** Amount paid from the red packet, for one piece and for the line. */
  item_red_packet_pmt?: Yuan
  red_packet_pmt?: Yuan
  total_verify: number
  wait_verify: number
  aftersales_total_verify: number
  aftersales_wait_verify: number
}

export interface Parcel {
  logi_code: string
  logi_name: string
  logi_no: string
  ctime: string
  items: Pick<OrderLine, 'name' | 'image_url' | 'addon' | 'is_markup_sku' | 'ship_method'>[]
}

export interface ParcelEvent {
  context: string
  ftime: string
}

/** A presale order: paid in full (`model` 0), or as a deposit and a balance (`model` 1). */
export interface ListedPresale {
  model: number
  /** 0: unpaid. 1: the deposit or the whole price is paid. */
  status: number
  /** 1: the deposit reduces the balance by `expend`. */
  type: number
  pre_money: Yuan
  expend: Yuan
  /** Unix seconds; 0 if not set yet. */
  pay_start_at?: number
  pay_end_at?: number
}

export interface Presale extends ListedPresale {
  order_id: string
  pre_start_at?: number
  pre_end_at?: number
  last_delivery_at?: number
}

export interface Team {
  id: number
  /** 1 incomplete, 2 complete, -1 failed. */
  status: number
  number: number
  join_number: number
  join_users?: { avatar: string }[]
  /** Local "YYYY-MM-DD HH:MM:SS", and the seconds from then until the team expires. */
  start_time: string
  group_buy_expired: number
}

export interface Stay {
  /** Arrival and departure in Unix seconds. */
  in_ts: number
  out_ts: number
  room_night: number
  room_nums: number
}

export interface Booking extends Stay {
  room_name: string
  /** Number of beds, and their width in metres. */
  room_num: number
  room_len: number
  /** In square metres. */
  area: number
  person_count: number
  /** 0: without breakfast. */
  has_bkf: number
  bkf_num: number
}

/** Status of a meal, and how it is handed over. */
export interface FoodRecord {
  id: number
  /** 1 unpaid or being prepared, 2 ready, 3 handed over to the user or the rider, cancelled or refunded. */
  status: number
  status_txt: string
  ship_method: number
  ship_method_name: string
  /** Number of the meal in the restaurant; may be empty. */
  food_no: string
  food_no_txt: string
  /** Text of the QR code for the counter; empty for none. */
  user_qrcode: string
  table_no: string
  rider_mobile: string
  /** End of the expected delivery time in Unix seconds; 0 for none. */
  pre_time: number
  /** JSON text of the fixed point of the delivery. */
  position?: string
}

/** Fields that are polled while the user waits for a meal. */
export type AwaitedFood = Pick<
  FoodRecord,
  'id' | 'status' | 'status_txt' | 'food_no_txt' | 'ship_method_name' | 'user_qrcode'
>

/** Fields of an order, the same in the list and on its own page. */
export interface OrderState {
  order_id: string
  merchant_id: number
  merchant_name: string
  /** One of `OrderType`. */
  order_type: number
  /** One of `OrderStatus`. */
  order_status: number
  order_status_label: string
  /** One of `Delivery`. */
  ship_method: number
  order_amount: Yuan
  /** 2: paid. */
  pay_status: number
  /** District of the delivery address, if known; otherwise 0 or empty. */
  ship_area_id: number | ''
  /** One of `OrderSource`; 0 for none. */
  source_type: number
  /** After-sales claims. `status`: one of `ClaimStatus`. */
  aftersales_list?: { type: number; status: number }[]
}

export interface ListedOrder extends OrderState {
  /** Until when a gift can be accepted. */
  expired_time?: string
  products: ListedLine[]
  delivery?: Pick<Parcel, 'logi_code' | 'logi_no'>[]
  presale?: ListedPresale
  group_buy_info?: Omit<Team, 'join_users'>
  food?: Pick<FoodRecord, 'id' | 'status' | 'food_no_txt' | 'user_qrcode'>
  hotel?: Booking
}

/** A subscription card in an order. */
export interface VirtualCard {
  card: string
  pwd: string
  card_name: string
  /** Serial number. */
  card_id_txt: string
  price: Yuan
  /** 1: not used yet. */
  exchange_status: number
  exchange_status_txt: string
}

/** A part of an order. Fields that do not apply may be missing. */
export interface PartReply extends OrderState {
  ship_status: number
  status: number
  confirm: number
  is_comment: number
  /** Seconds until the time limit for the payment, or for confirming the receipt. */
  remaining_time?: number
  /** 0: the time for confirming receipt has not been extended. */
  extend: number
  goods_amount: Yuan
  cost_freight: Yuan
  platform_coupon_pmt: Yuan
  coupon_pmt: Yuan
  red_packet_pmt: Yuan
  payment_code: string
  payment_name?: string
  /** Unix seconds; 0 while unpaid. */
  payment_time: number
  ctime: string
  utime: string
  ship_name?: string
  ship_mobile?: string
  ship_address?: string
  memo?: string
  is_virtual?: number
  /** 1: there is nothing to return. */
  is_refund_only?: number
  delivery?: Parcel[]
  aftersales_count?: number
  /** Id of an open after-sales claim; empty for none. */
  aftersales_id?: string
  refer_order_id?: string
  cancel_reason?: string
  sys_physical_card?: string
  electronic_voucher?: { code: string; pwd: string }[]
  /** Only for subscription cards. */
  vcard?: VirtualCard[]
  pos_hand_discount?: { discount: Yuan } | null
  use_point?: number
  source_type_id?: number
  products: OrderLine[]
  food?: FoodRecord
  bag_price?: Yuan
  ship_method_name?: string
  store_info?: StoreInfo
  order_status_tips?: string
}

export interface StoreInfo {
  store_name: string
  address: string
  coordinate: string
  /** Some replies have it as JSON text. */
  work_info?: OpeningHours[] | string
  mobile_zone: string
  mobile: string
  /** For a restaurant: length of the expected arrival time in minutes. */
  waimai_rider_float_time?: number
}

/** A collection of goods with the code of an order. */
export interface CodeUse {
  id: number
  /** 2: undone by the clerk. */
  status: number
  ctime: string
  nums: number
  remark: string
  aftersales_nums: number
  /** Pieces without an open or settled after-sales claim, by the id of their line. */
  open_items?: { id: number; nums: number }[]
}

/** The code for collecting an order. */
interface Verification {
  /** Digits of the code. */
  id: string | number
  wait_nums: number
  status_txt: string
  name: string
  mobile: string
  start_time: string
  end_time: string
  can_refund: number
  timeout_auto_refund: number
}

export interface OrderReply {
  order_id: string
  orders: PartReply[]
  presale?: Presale | null
  group_buy?: Team | null
  /** 0 none, 2 personal, 3 company. */
  invoice?: { type: number; title: string } | null
  verify_log?: CodeUse[]
  verify?: Verification | null
  store_info?: StoreInfo | null
  pay_coupons?: { pay_coupons_id: number } | null
  hotel?: BookedHotel
  hotel_order?: BookedStay
  /** `status` 2: settled. */
  paymentRelItem?: { payment_id: string; bill: { status: number } }[]
}

interface OrderFilter {
  /** Null for any status. */
  status: number | null
  page: number
  limit: number
  ship_method?: number
  order_type?: number
  goods_name?: string
}

interface OrderOfMerchant {
  order_id: string
  merchant_id: number
}

export interface AfterSalesItem {
  /** Id of the line; 0 for the whole part. */
  id: number
  product_id?: number
  verify_log_id?: number
  /** 1: not received or collected yet. */
  product_status: number
  nums: number
  reason: string
  remark?: string
  refund: 0
  images: string
}

export interface AfterSalesRequest extends OrderOfMerchant {
  /** 1 refund, 2 return and refund, 3 exchange, 4 cancellation. */
  type: number | string
  items: AfterSalesItem[]
  /** Id of the tap, by which the server recognises a repeated request. */
  tap_id?: string
}

export interface ClaimLine {
  image_url: string
  name: string
  nums: number
  pay_price: Yuan
  is_markup_sku: number
}

/** Fields of an after-sales claim, the same in the list and on its own page. */
export interface ClaimState {
  aftersales_id: string
  merchant_id: number
  /** 1 open, 2 done, 3 refused, 4 withdrawn or expired. */
  status: number
  type_name: string
  user_status_name: string
  user_process_note: string
  ship_method: number
  items: ClaimLine[]
}

export interface ListedClaim extends ClaimState {
  merchant_name: string
  order_info?: { order_type: number; order_amount: Yuan }
  hotel?: { in_ts: number; out_ts: number; room_name: string; room_night: number; room_nums: number }
}

interface CaseParcel {
  logi_code: string
  /** Empty until something is sent. */
  logi_no: string
  ctime: string
}

export interface ProcessStep {
  process: number
  tp: number
  /** 0 the user, 1 the shop, 2 the platform. */
  role: number
  process_name: string
  role_name: string
  utime: string
  /** Details as JSON text. */
  content: string
}

export interface AfterSalesInfo {
  info: ClaimState & {
    order_id: string
    /** 0 closed, 1 the shop has to decide, 2 or 3 the user has to return the goods, 4 they are on their way back. */
    process: number
    /** Seconds until this step expires. */
    remaining_time: number
    reason: string
    refund_way: string
    ctime?: string
    /** Only while the goods have to be returned or are on their way back. */
    bill_reship?: { reship_id: string } | null
    /** Only for hotel bookings. */
    order_info?: {
      hotel?: BookedHotel | null
      hotel_order?: (Booking & { merchant_id: number }) | null
      orders?: { products: Pick<OrderLine, 'goods_id' | 'image_url'>[] }[]
    }
  }
  reship_user: CaseParcel & {
    address_info?: { id: number; address: string; name: string; mobile: string } | null
  }
  reship_merchant: CaseParcel
  /** The latest step first. */
  process_history: ProcessStep[]
}

interface ClaimFilter {
  page: number
  limit: number
  /** "0" all, "1" open, "2" finished. */
  status: string
  order_id?: string
  merchant_id?: number | string
}

/** Code of a voucher. `verify_type`: 1 scanned, 2 typed. */
export interface VoucherCode {
  verify_type: string
  verify_code: string
}

export interface ClerkVoucher {
  order_id: string
  status_txt: string
  /** One of `OrderStatus`. */
  text_status: number
  ship_method: number
  merchant?: { name: string } | null
  store?: { address: string } | null
  items: { image_url: string; name: string; addon: string; nums: number }[]
  verify?: { name: string; mobile: string; start_time: string; end_time: string; wait_nums: number } | null
  verify_log?: { ctime: string; nums: number; clerk_mobile: string; clerk_status_txt: string }[]
}

/** A collection that the clerk has recorded. */
export interface ClerkLogRow {
  id: number
  goods_name: string
  nums: number
  order_id: string
  merchant_name: string
  ctime: string
  /** 0 cannot be undone now, 1 can be undone, 2 undone. */
  status: number
  clerk_index_status_txt: string
}

/** An order that is collected with a code, as its buyer sees it. */
export interface VoucherOrder {
  order_id: string
  merchant_id?: number
  merchant_name: string
  order_status: number
  order_status_label: string
  ship_method: number
  allPrice: Yuan
  products: ClerkVoucher['items']
  store_info?: { address: string } | null
  verify: { wait_nums: number; start_time: string; end_time: string }
}

export const order = {
  /**
   * An entry is one part of an order, or all parts of an order that was never paid. Within a page, the newest comes
   * last.
   */
  'order.getorderlist': get<OrderFilter, { count: number; list: Listed<ListedOrder | ListedOrder[]> }>(),
  'order.details': get<{ order_id: string; merchant_id?: number; show_full?: number }, OrderReply>(),
  'order.cancel': get<{ reason: string; order_ids: string; merchant_id?: number }>({ acts: true }),
  'order.logisticbyapi': get<
    /** `exchange_code`: the code that was redeemed for the goods in the parcel. */
    { code: string; no: string; exchange_code?: string },
    { info?: { data?: ParcelEvent[] } }
  >(),
  'order.aftersaleslist': get<ClaimFilter, { list: ListedClaim[] }>(),
  'order.aftersalesinfo': get<{ aftersales_id: string }, AfterSalesInfo>(),
  'order.cancelaftersales': get<OrderOfMerchant & { aftersales_id: string }>({ acts: true }),
  'order.getorderstatusnum': get<
    { ids: string; isAfterSale?: boolean },
    Record<string, number>,
    { pay_coupons?: { title: string; subtitle: string; count: number; url: string } | null }
  >({ none: {} }),
  /**
   * `verify_status`: 1 usable, 2 not usable, 3 in after-sales, joined by commas. Within a page, the newest comes last.
   */
  'order.verifyorderlist': get<
    { page: number; limit: number; verify_status: string },
    { list: Listed<VoucherOrder> }
  >(),
  /** `filter`: 1 today, 2 all. */
  'order.clerkindex': get<
    { page: number; limit: number; filter: number },
    { list?: ClerkLogRow[]; user?: { mobile: string }; count_today: number; count_history: number }
  >(),
  'order.queryverify': get<OrderOfMerchant, { text_status: number; verify: { wait_nums: number } }>({
    silent: 'always',
  }),
  'order.aftersalesreason': get<{ tp: number | string }, { tips: string; reasons: string[] }>(),
  'order.queryfood': get<{ food_id: number }, AwaitedFood>({ silent: 'always' }),
  'order.confirm': post<OrderOfMerchant>(),
  'order.addaftersales': post<
    OrderOfMerchant & { type: number; images: string; reason: string; remark: string; tap_id?: string },
    { aftersales_id: string }
  >(),
  'order.sendreship': post<{ reship_id: string; logi_code: string; logi_no: string }>(),
  'order.cancelverify': post<{ verify_log_id: number }>(),
  'order.clerkview': post<VoucherCode, ClerkVoucher>({ asks: true }),
  /**
   * `tap_id`: id of the tap, by which the server recognises a repeated request. `wait_nums`: pieces left, as the clerk
   * sees them. If the number has changed, a new request is refused.
   */
  'order.verify': post<VoucherCode & { num: number; tap_id?: string; wait_nums?: number }>(),
  'order.addaftersalesv2': post<AfterSalesRequest, { aftersales_id: string }>(),
  'order.logisticslist': post<object, { logi_code: string; logi_name: string }[]>({ asks: true, none: [] }),
  'order.extendreceive': post<OrderOfMerchant>(),
  'order.del': del<{ order_ids: string; merchant_id?: number }>(),
}
