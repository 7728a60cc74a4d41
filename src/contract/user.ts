import type { AddressBook, AddressForm, MealAddressForm, ShipAddress } from './addresses'
import { del, get, post, put } from './method'
import type { Notice, NoticeStatus } from './notices'
import type { AfterPaySetting, PayRequest, PaymentStart } from './payments'
import type { CouponAmount, CouponDefinition, GivenCoupon } from './v2coupon'
import type { CollectedContent } from './video'
import type { Yuan } from './yuan'

type BarPlace = 'index' | 'cate' | 'home' | 'cart' | 'mine'

/** Settings from the server. */
export interface UserSetting
  extends
    Partial<Record<`url_app_${BarPlace}`, number | string>>,
    Partial<Record<`icon_app_${BarPlace}` | `icon_app_${BarPlace}_checked`, string>> {
  commission_open?: number
  /** Addresses of the guide pictures, joined by commas. */
  guide_page?: string
  /** Hours of the daily flash sale, whether the countdown in `flash-sale.vue` runs, and the rules of the sale. */
  limit_buy_start_time: number | string
  limit_buy_end_time: number | string
  kill_switch?: number
  limit_buy_remark?: string
  /** The app does not use these two fields. */
  new_user_pop_switch?: number
  new_user_pop_image?: string
  /** Posters for invitations. */
  v3_share_img_list?: string[]
  /** Phone number for shops that want to join. */
  pinpaijie?: string
  point_remark?: string
  /** Conditions under which an evaluation earns points, and how many. */
  goods_comments_word_count?: number | string
  goods_comments_word_count_with_image?: number | string
  goods_comments_word_count_image?: number | string
  goods_comments_word_count_point?: number | string
  goods_comments_word_count_image_points?: number | string
}

export interface UserInfo {
  id: number
  nickname: string
  avatar: string
  mobile: string
  /** Name in live rooms for users without a nickname. */
  username?: string
  /** 1 male, 2 female, 3 unknown. */
  sex?: number
  /** "YYYY-MM-DD"; "0000-00-00" if unknown. */
  birthday?: string
  /** Whether the user has set a password. */
  password?: boolean
  is_push?: number
  invitecode?: string
  /** Channel of the user's own invitations. */
  channel_id?: number
  channel_name?: string
  point?: number
  coupon_num?: number
  /** Yuan in the red packet, and the part that can also be spent outside the app. */
  red_packet_amt?: number | string
  red_packet_all_amt?: number | string
  /** Commission of an anchor that can be settled, in yuan. */
  commission_amt?: string
  /** Number of prizes that still need a delivery address. */
  prize_num?: number
  fans?: number
  concerned?: number
  works?: number
  works_likes?: number
  /** Whether the user is a clerk, who accepts vouchers. */
  verify_user?: boolean
  /** Identity verification: 1 done, -1 refused, 0 not done yet. */
  real_authentication_status?: number
  /** Masked number of the identity card, and how many cards are saved. */
  id_card?: string
  id_card_count?: number
  live_room_id?: number
  /** Unix seconds of the registration. */
  ctime?: number
  /** 1: youth mode is on. */
  adolescent_pass?: 0 | 1
  /** Ban from publishing: 1 for a ban, which may have ended; its start, days (-1 for ever), end and reason. */
  video_ban_status?: number
  video_ban_time?: string
  video_ban_days?: number
  video_unban_time?: string
  video_ban_reason?: string
  /** 1: can also sign in with this service. */
  is_wx_bind?: number
  is_apple_bind?: number
}

/** Temporary key for picture uploads to the file store. Its secret signs the upload forms. */
export interface StoreKey {
  AccessKeyId: string
  AccessKeySecret: string
  SecurityToken: string
  /** ISO date. */
  Expiration: string
  Bucket: string
  EndPoint: string
}

/** The target of a follow, a favourite, a like or a visit. */
interface Target {
  target_id: number | string
  /** One of `MarkType`. In `user.like`, 1 is an article. */
  type: number | string
}

export interface VisitedRow {
  target_id: number
  target_name: string
  goods?: { id: number; image_url: string; price: Yuan; merchant_id: number; ship_method: number }
  /** `tp` 1: a restaurant. */
  merchant?: { logo: string; summary: string; tp?: number }
}

/** A favourite, or a shop or topic that the user follows. */
export interface MarkedRow {
  target_id: number
  target_name: string
  goods?: { image_url: string; price: Yuan }
  merchant?: { logo: string; summary: string; tp?: number }
  /** `num`: number of films and image posts. */
  topic?: { image_url: string; num: number }
  video?: CollectedContent['video']
}

export interface Suggestions {
  /**
   * Phrases with a link: with `jump_type` 1, `target` is the id of an item, otherwise a page. `status_code` 3: expired.
   */
  word_jump: { id: number; content: string; status_code: number; jump_type: number; target: string }[]
  cate_result: { id: number; name: string }[]
  /** In the search for shops, these are shops. */
  goods_list?: { id: number; name: string; ship_method: number; is_food2: number; merchant_id: number }[]
  /** Words to search for instead of the keyword. */
  goods?: string[]
}

interface People {
  page: number
  limit: number
  uid: number | string
}

interface SuggestionRequest {
  keyword: string
  type?: number
  /** With one of these ids, only texts are suggested. */
  space_id?: number | string
  cat_id?: number | string
  merchant_id?: number | string
  location_id?: number | string
}

/** A follower, or a person or shop that is followed. */
export interface Follower {
  id: number
  /** 1 a shop, 2 a person. */
  user_type: 1 | 2
  avatar: string
  nickname: string
  fans: number
  /** 1: the current user follows them. 2: they also follow the current user. */
  collection_status: 0 | 1 | 2
}

/** Invited users and the orders that have earned commission, this month and in total. */
export interface Commission {
  month_invite: number
  month_order: number
  month_order_amount: Yuan
  month_commission: Yuan
  total_invite: number
  total_order: number
  total_order_amount: Yuan
  total_commission: Yuan
}

export interface EarningOrder {
  user_mobile: string
  create_time: string
  order_detail: { image_url: string; name: string; amount: Yuan; nums: number }[]
  goods_amount: Yuan
  commission: Yuan
}

export interface CommissionDetail {
  orders: number
  commission: Yuan
  total: Yuan
  list?: EarningOrder[] | null
}

/** Figures of one day, with the names that the page shows. */
export type InviteDay = Record<
  '日期' | '页面访问人数' | '页面访问次数' | '当日领取红包人数' | '当日打开APP人数' | '符合结算人数',
  string | number
>

interface Attribution {
  platform?: number
  channel_id?: number | string
  scene?: string
  vendor?: number | string
  invitecode?: string
}

interface SmsLogin extends Attribution {
  mobile: string
  code: string
  /** WeChat identity to link to this mobile number. */
  user_wx_id?: number | string
}

interface NewPassword {
  newpwd: string
  repwd: string
  _Content_Type?: 'application/x-www-form-urlencoded'
}

interface WeixinUser {
  openId: string
  unionId?: string
  avatarUrl?: string
  country?: string
  province?: string
  city?: string
  gender?: number
  nickName?: string
  vendor?: number | string
}

/** `is_register` 1: the login has created the account. */
interface Registered {
  is_register: number
}

/** A group buy in the list of the user's own. */
export interface TeamRecord {
  team_id: number
  order_id: string
  /** 1 incomplete, 2 complete, any other value: failed or refunded. */
  status: number
  ordersubs: {
    merchant_name: string
    items: { image_url: string; name: string; addon: string; price: Yuan; nums: number }[]
  }
}

export interface WonGoods {
  id: number
  image: string
  name: string
  price: Yuan
}

interface PrizeRow {
  id: number
  create_time: string
  /** 0 until the winner has chosen an address. */
  address_id: number
  /** Empty until the prize is sent. */
  logi_code: string
  logi_no: string
  merchant?: { id: number; name: string }
}

export type Prize = PrizeRow &
  (
    | { award_type: 1; award_info?: WonGoods }
    | { award_type: 2; award_info?: GivenCoupon }
    /** 0: any other prize, without details. */
    | { award_type: 0 }
  )

export interface LivePrize {
  id: number
  /** Title of the live room. */
  title: string
  draw_id: number
  publish_time: string
  /** Name of the shop or platform that gives the prize. */
  name: string
  /** 1: issued. */
  state: number
  /** Name, mobile, region and street, joined by "-". */
  address: string
  /** Key of a card, or number of a parcel. */
  award: string
  /** 2: `award` is the key of a card. */
  award_type: number
}

export interface OrderEvaluation {
  order_id: string
  merchant_id: number
  comments: {
    goods_id: number
    /** Score from 1 to 5. */
    describe: number
    content: string
    /** Addresses joined by commas. */
    images: string
    addon: string
    [score: `score_${string}`]: number
  }[]
  logistics?: number
  service?: number
}

/** A coupon bought with points, with the dates of the user's copy. */
export interface PointCoupon extends Pick<
  CouponDefinition,
  | 'id'
  | 'merchant_id'
  | 'coupon_name'
  | keyof CouponAmount
  | 'discount_condition'
  | 'scope_limit_type'
  | 'scope_limit_goods_id'
  | 'start_time'
  | 'expired_time'
  | 'coupon_content'
> {
  use_start_time?: string
  use_expired_time?: string
}

/** An item or a coupon bought with points. */
export type ExchangeRecord = { create_time: string } & (
  | {
      award_type: 2
      /** Null if the coupon was deleted. */
      award_info?: PointCoupon | null
    }
  | {
      /** 1 shipped as a parcel, 3 any other item. */
      award_type: 1 | 3
      award_name: string
      imgs: string[]
      point: number
      logi_code?: string
      logi_no?: string
    }
)

export const user = {
  'user.getusership': get<AddressBook, ShipAddress[]>(),
  'user.saveusership': get<AddressForm | MealAddressForm, number>({ acts: true }),
  'user.collectionlist': get<
    { type: number | string; page: number; limit?: number },
    { list: MarkedRow[] }
  >(),
  'user.browsing': get<{ type: string; page: number }, { list: VisitedRow[] }>(),
  'user.pintuanrecord': get<{ page: number; limit: number }, TeamRecord[]>(),
  'user.getallname': get<{ id: number | string }, string>({ none: '' }),
  /** Newest first. Without `from` and `code`: notices of the system. */
  'user.message': get<
    { page: number; limit: number; from?: 'point_message'; code?: 'video_likes' | 'user_collection' },
    Notice[]
  >(),
  'user.getmessagereadstatus': get<object, NoticeStatus>({
    none: { last_message_time: 0, last_point_message_time: 0, last_sns_message_time: 0 },
  }),
  'user.getsetting': get<object, UserSetting>({ silent: 'offline' }),
  'user.bindclient': get<Record<'client_token' | 'clientid' | 'appid' | 'appkey', string>>({
    acts: true,
    silent: 'always',
  }),
  'user.gettrustlogin': get(),
  'user.prekeyword': get<SuggestionRequest, Suggestions | string[], { count: number }>({
    silent: 'always',
    none: [],
  }),
  'user.commission': get<object, Commission>({
    none: {
      month_invite: 0,
      month_order: 0,
      month_order_amount: 0,
      month_commission: 0,
      total_invite: 0,
      total_order: 0,
      total_order_amount: 0,
      total_commission: 0,
    },
  }),
  /** From `s_date` to `e_date`, both months such as 2026-03. */
  'user.commission_detail': get<
    { page: number; limit: number; s_date: string; e_date: string },
    CommissionDetail
  >(),
  'user.winnings': get<{ page: number; limit: number }, Prize[]>(),
  'user.pointexchangelog': get<{ page: number; limit: number }, ExchangeRecord[]>(),
  'user.fans': get<People, Follower[] | undefined>({ mayBeEmpty: true }),
  'user.concerned': get<People, Follower[] | undefined>({ mayBeEmpty: true }),
  'user.sts': get<object, StoreKey>({ acts: true }),
  'user.getafterpaymentsetting': get<{ type?: number; merchant_id?: number | string }, AfterPaySetting>({
    none: { toast_status: 0, toast_rate: 0, img: '', landing_page_id: 0 },
  }),
  'user.invite_data': get<object, InviteDay[]>(),
  /** Starts a face check, and returns its id. `meta_info` comes from the phone's face service. */
  'user.get_face_id': get<{ meta_info: string }, string>({ acts: true }),
  'user.get_face_result': get<{ certify_id: string }, { passed: 'T' | 'F' }>({ acts: true }),
  'user.shareurl': get<object, string>({ none: '' }),
  'user.red_point': get<object, { count: number } | undefined>({ mayBeEmpty: true, silent: 'always' }),
  'user.smslogin': post<SmsLogin, string, Registered>(),
  'user.login': post<Attribution & { mobile: string; password: string }, string, Registered>(),
  /** `code`: purpose of the code, "login" or "pass". */
  'user.sms': post<{ mobile: string; code: string }>(),
  'user.editship': post<AddressForm | MealAddressForm>(),
  'user.pay': post<PayRequest, unknown, PaymentStart>(),
  /**
   * Adds or removes a favourite or a follow. `wanted` is the new state, so that a repeated request does not undo the
   * first. `is_fans` 1: the person follows the user.
   */
  'user.collection': post<
    Target & { params?: { live_tv_id: number | string }; wanted?: boolean },
    { is_fans?: 0 | 1 } | null | undefined
  >(),
  'user.uniapplogin': post<
    /** The server uses `code` to verify the user with WeChat. */
    { type: 'weixin'; code: string; user: WeixinUser },
    /** With a `user_wx_id`, the identity still needs a mobile number. */
    { token?: string; user_wx_id?: string }
  >(),
  'user.activationinvite': post<{ code: string }>(),
  'user.info': post<object, UserInfo>({ asks: true }),
  /** Likes an article, or takes the like back. `wanted` is the new state, as for favourites. */
  'user.like': post<Target & { wanted?: boolean }>(),
  'user.orderevaluate': post<OrderEvaluation>(),
  'user.editpwd': post<NewPassword & { pwd?: string | null }>(),
  'user.addbrowsing': post<Target>({ silent: 'always' }),
  /** Marks the alert of the points page as read; with `id` 0, all notices of the group `cate`, see `NoticeGroup`. */
  'user.readmessage': post<{ cate?: number; id: number }>({ silent: 'always' }),
  /** `scope`: 1 for a login, 2 only to identify the payer. */
  'user.wechatlogin': post<
    { scope: 1 | 2; code: string },
    { token?: string; user_wx_id?: string; openid?: string }
  >(),
  'user.wxapplogin1': post(),
  'user.wxapplogin2': post(),
  /** `edata`: the mobile number, encrypted by WeChat. */
  'user.wxapplogin3': post<
    Attribution & { user_wx_id: number | string; edata: string; iv: string },
    string,
    Registered
  >(),
  'user.forgetpwd': post<NewPassword & { mobile: string; code: string }>(),
  'user.set_winning_address': post<{ id: number | string; address_id: number }>(),
  /** `tap_id`: id of the tap, by which the server recognises a repeated request. */
  'user.pointexchange': post<{ id: number; memo: string; address_id: number; tap_id?: string }>(),
  'user.appshare': post(),
  'user.trace': post({ silent: 'always' }),
  'user.applelogin': post<
    { familyName: string; giveName: string; openId: string; identityToken: string },
    /** Without `is_bind`, the identity still needs a mobile number. */
    { is_bind?: number; token?: string; open_id?: string; third_id?: string }
  >(),
  'user.applebind': post<
    { mobile: string; code: string; open_id: string; third_id: string },
    string,
    Registered
  >(),
  /** Prizes won in live rooms. */
  'user.live_draw_exchange': post<{ page: number; limit: number }, LivePrize[]>({ asks: true }),
  /** Sets the delivery address of a prize. */
  'user.live_draw_operate': post<{ id: number; address_id: number }>(),
  /** Turns youth mode on (`op` 1) or off. `pass`: the guardian's four digits. */
  'user.adolescent_model': post<{ op: 0 | 1; pass: string; re_pass?: string }, null>(),
  /** Lets the user continue after the daily limit of youth mode, with the same digits. */
  'user.set_screen_time': post<{ pass: string }, null>(),
  /**
   * Minutes that count towards the daily limit of youth mode. The reply can have more than the request, because other
   * phones also send theirs.
   */
  'user.screen_usage_time': post<{ minute: number }, { screen_usage_time: number }>({ silent: 'always' }),
  'user.app_ad_log': post<object, { jump_url?: string } | null>({ silent: 'always' }),
  'user.removeship': del<{ id: number }>(),
  'user.logout': del(),
  /** `target_id`: ids joined by commas. */
  'user.batchuncollection': del<Target>(),
  'user.cancellation': del(),
  'user.delbrowsing': del<Target>(),
  'user.editinfo': put<
    Partial<Pick<UserInfo, 'sex' | 'birthday' | 'nickname' | 'avatar' | 'is_push'>>,
    unknown
  >(),
}
