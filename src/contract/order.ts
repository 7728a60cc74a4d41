import type { OpeningHours } from './goods'
import type { BookedHotel, BookedStay } from './hotel'
import { del, get, post, type Listed } from './method'
import type { Yuan } from './yuan'

/** A goods of an order, as the order list tells it. */
export interface ListedLine {
  product_id: number
  goods_id: number
  name: string
  image_url: string
  price: Yuan
  nums: number
  /** The chosen specification. */
  addon: string
  is_markup_sku: number
}

export interface OrderLine extends ListedLine {
  id: number
  /** Those of its order. */
  order_id?: string
  merchant_id?: number
  ship_method: number
  /** 1: after-sales may be asked for, for `can_aftersales_count` pieces. */
  can_add_aftersales: number
  can_aftersales_count: number
  /** What one piece cost after all discounts, and what of it can be refunded. */
  pay_price: Yuan
  aftersales_item_price: Yuan
  /** The red packet's part, of one piece and of the line. */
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

/** Something that happened to a parcel, told as its courier tells it. */
export interface ParcelEvent {
  context: string
  ftime: string
}

/** A presale order: paid at once (`model` 0), or a deposit and then the balance (`model` 1). */
export interface ListedPresale {
  model: number
  /** 0: nothing is paid yet. 1: the deposit is paid. */
  status: number
  /** 1: the deposit counts for `expend` against the balance. */
  type: number
  pre_money: Yuan
  expend: Yuan
  /** Unix seconds, 0 where nothing is settled yet. */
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
  /** 1 gathering, 2 complete. */
  status: number
  number: number
  join_number: number
  join_users?: { avatar: string }[]
  /** Local "YYYY-MM-DD HH:MM:SS", and the seconds a team has. */
  start_time: string
  group_buy_expired: number
}

/** The nights of a stay, in Unix seconds. */
export interface Stay {
  in_ts: number
  out_ts: number
  room_night: number
  room_nums: number
}

export interface Booking extends Stay {
  room_name: string
  /** Beds, and their width in metres. */
  room_num: number
  room_len: number
  /** Square metres. */
  area: number
  person_count: number
  /** 0: no breakfast. */
  has_bkf: number
  bkf_num: number
}

/** How a meal is getting on, and how it is handed over. */
export interface FoodRecord {
  id: number
  /** 1 being made, 2 ready, 3 handed over. */
  status: number
  status_txt: string
  ship_method: number
  ship_method_name: string
  /** Called out at the counter; empty until it is paid. */
  food_no: string
  food_no_txt: string
  /** The text of the code that is read there; empty without one. */
  user_qrcode: string
  table_no: string
  rider_mobile: string
  /** Unix seconds until which it is expected. */
  pre_time: number
  /** JSON text of the fixed point that it is brought to. */
  position?: string
}

/** What is told of a meal while one waits for it. */
export type AwaitedFood = Pick<
  FoodRecord,
  'id' | 'status' | 'status_txt' | 'food_no_txt' | 'ship_method_name' | 'user_qrcode'
>

/** What an order is judged by, whether in the list or on its own page. */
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
  /** The region; empty while a gift waits for its receiver. */
  ship_area_id: number | ''
  /** One of `OrderSource`. */
  source_type: number
}

/** An order as the order list shows it. */
export interface ListedOrder extends OrderState {
  /** Until when a gift can be taken. */
  expired_time?: string
  products: ListedLine[]
  delivery?: Pick<Parcel, 'logi_code' | 'logi_no'>[]
  presale?: ListedPresale
  group_buy_info?: Omit<Team, 'join_users'>
  food?: Pick<FoodRecord, 'id' | 'status' | 'food_no_txt' | 'user_qrcode'>
  hotel?: Booking
}

/** A subscription card that was bought. */
export interface VirtualCard {
  card: string
  pwd: string
  card_name: string
  /** Its serial number. */
  card_id_txt: string
  price: Yuan
  /** 1: nobody has used it yet. */
  exchange_status: number
  exchange_status_txt: string
}

/** One merchant's part of an order. What does not concern it may be left out. */
export interface PartReply extends OrderState {
  ship_status: number
  status: number
  confirm: number
  is_comment: number
  /** Seconds until the unpaid order closes, or until receipt counts as confirmed. */
  remaining_time?: number
  /** 0: the time for receipt may still be extended. */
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
  /** 1: there is nothing that could be sent back. */
  is_refund_only?: number
  delivery?: Parcel[]
  aftersales_count?: number
  aftersales_list?: { type: number; status: number }[]
  /** The case that is open. */
  aftersales_id?: string
  refer_order_id?: string
  cancel_reason?: string
  sys_physical_card?: string
  electronic_voucher?: { code: string; pwd: string }[]
  /** Of an order of subscription cards. */
  vcard?: VirtualCard[]
  pos_hand_discount?: { discount: Yuan } | null
  use_point?: number
  source_type_id?: number
  products: OrderLine[]
  /** Of a meal. */
  food?: FoodRecord
  bag_price?: Yuan
  ship_method_name?: string
  store_info?: StoreInfo
  /** What its buyer should know now. */
  order_status_tips?: string
}

export interface StoreInfo {
  store_name: string
  address: string
  coordinate: string
  /** The same may come as JSON text. */
  work_info?: OpeningHours[] | string
  mobile_zone: string
  mobile: string
  /** Of a restaurant: how wide the window of arrival is, in minutes. */
  waimai_rider_float_time?: number
}

/** Each time at which a clerk has read the code of an order. */
export interface CodeUse {
  id: number
  /** 2: he took it back. */
  status: number
  ctime: string
  nums: number
  remark: string
  aftersales_nums: number
}

/** The code with which an order is collected. */
interface Verification {
  /** What the clerk reads: digits. */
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
  /** 2 personal, 3 company, 0 none. */
  invoice?: { type: number; title: string } | null
  verify_log?: CodeUse[]
  verify?: Verification | null
  store_info?: StoreInfo | null
  pay_coupons?: { pay_coupons_id: number } | null
  /** Of a booking. */
  hotel?: BookedHotel
  hotel_order?: BookedStay
  /** `status` 2: settled. */
  paymentRelItem?: { payment_id: string; bill: { status: number } }[]
}

interface OrderFilter {
  /** Null for all. */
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
  /** The order line; 0 for the whole order. */
  id: number
  product_id?: number
  verify_log_id?: number
  /** 1 not received, 2 received. */
  product_status: number
  nums: number
  reason: string
  remark?: string
  refund: 0
  images: string
}

export interface AfterSalesRequest extends OrderOfMerchant {
  /** 1 refund, 2 return and refund, 3 exchange, 4 cancelled before shipping. */
  type: number | string
  items: AfterSalesItem[]
}

export interface CaseLine {
  image_url: string
  name: string
  nums: number
  pay_price: Yuan
  is_markup_sku: number
}

/** What the case list and the case's own page tell of an after-sales case. */
export interface CaseState {
  aftersales_id: string
  merchant_id: number
  /** 1 open, 2 done, 3 refused, 4 withdrawn or given up. */
  status: number
  type_name: string
  user_status_name: string
  user_process_note: string
  ship_method: number
  items: CaseLine[]
}

export interface ListedCase extends CaseState {
  merchant_name: string
  order_info?: { order_type: number; order_amount: Yuan }
  hotel?: { in_ts: number; out_ts: number; room_name: string; room_night: number; room_nums: number }
}

interface CaseParcel {
  logi_code: string
  /** Empty until something was sent. */
  logi_no: string
  ctime: string
}

export interface ProcessStep {
  process: number
  tp: number
  /** 0 the shopper, 1 the merchant, 2 the platform. */
  role: number
  process_name: string
  role_name: string
  utime: string
  /** JSON text of the step's details. */
  content: string
}

export interface AfterSalesInfo {
  info: CaseState & {
    order_id: string
    /** 1 with the merchant, 2 the goods are to be sent back, 3 on their way back. */
    process: number
    /** Seconds until the present step ends. */
    remaining_time: number
    reason: string
    refund_way: string
    ctime?: string
    /** Only while the goods are to go back. */
    bill_reship?: { reship_id: string } | null
    /** Of a booking. */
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

interface CaseFilter {
  page: number
  limit: number
  /** "0" all, "1" open, "2" finished. */
  status: string
  order_id?: string
  merchant_id?: number | string
}

/** A voucher as a clerk names it: read by the scanner (1) or typed (2). */
export interface VoucherCode {
  verify_type: string
  verify_code: string
}

/** What a clerk is shown of a voucher. */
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

/** A time at which the clerk has read a code. */
export interface ClerkLogRow {
  id: number
  goods_name: string
  nums: number
  order_id: string
  merchant_name: string
  ctime: string
  /** 1: it can be taken back. 2: it was. 0: it is too late for that. */
  status: number
  clerk_index_status_txt: string
}

/** An order that is collected with a code, for its buyer. */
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

/** Orders, what is asked for after a purchase, and vouchers that are shown at a counter. */
export const order = {
  /** An entry is one order, or the orders of several shops that wait to be paid together. The last entry is the newest. */
  'order.getorderlist': get<OrderFilter, { count: number; list: Listed<ListedOrder | ListedOrder[]> }>(),
  'order.details': get<{ order_id: string; merchant_id?: number; show_full?: number }, OrderReply>(),
  'order.cancel': get<{ reason: string; order_ids: string; merchant_id?: number }>({ acts: true }),
  'order.logisticbyapi': get<
    /** With an `exchange_code` the parcel of what that code brought. */
    { code: string; no: string; exchange_code?: string },
    { info?: { data?: ParcelEvent[] } }
  >(),
  'order.aftersaleslist': get<CaseFilter, { list: ListedCase[] }>(),
  'order.aftersalesinfo': get<{ aftersales_id: string }, AfterSalesInfo>(),
  'order.cancelaftersales': get<OrderOfMerchant & { aftersales_id: string }>({ acts: true }),
  'order.getorderstatusnum': get<
    { ids: string; isAfterSale?: boolean },
    Record<string, number>,
    { pay_coupons?: { title: string; subtitle: string; count: number; url: string } | null }
  >({ none: {} }),
  /** `verify_status`, joined by commas: 1 to be used, 2 used or over, 3 in after-sales. The newest comes last. */
  'order.verifyorderlist': get<
    { page: number; limit: number; verify_status: string },
    { list: Listed<VoucherOrder> }
  >(),
  /** `filter` 1: today. 2: all. */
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
    OrderOfMerchant & { type: number; images: string; reason: string; remark: string },
    { aftersales_id: string }
  >(),
  'order.sendreship': post<{ reship_id: string; logi_code: string; logi_no: string }>(),
  'order.cancelverify': post<{ verify_log_id: number }>(),
  'order.clerkview': post<VoucherCode, ClerkVoucher>({ asks: true }),
  /**
   * `tap_id` names the tap: a request that was repeated on its way counts once. `wait_nums`: what was left when the clerk
   * looked. When that has changed meanwhile he has to look again.
   */
  'order.verify': post<VoucherCode & { num: number; tap_id?: string; wait_nums?: number }>(),
  'order.addaftersalesv2': post<AfterSalesRequest, { aftersales_id: string }>(),
  'order.logisticslist': post<object, { logi_code: string; logi_name: string }[]>({ asks: true, none: [] }),
  'order.extendreceive': post<OrderOfMerchant>(),
  'order.del': del<{ order_ids: string; merchant_id?: number }>(),
}
