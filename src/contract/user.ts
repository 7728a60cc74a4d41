import type { AddressBook, AddressForm, MealAddressForm, ShipAddress } from './addresses'
import { del, get, post, put } from './method'
import type { Notice, NoticeStatus } from './notices'
import type { AfterPaySetting, PayRequest, PaymentStart } from './payments'
import type { CouponAmount, CouponDefinition, GivenCoupon } from './v2coupon'
import type { CollectedContent } from './video'
import type { Yuan } from './yuan'

type BarPlace = 'index' | 'cate' | 'home' | 'cart' | 'mine'

/** Server switches, texts and limits that several pages read. */
export interface UserSetting
  extends
    Partial<Record<`url_app_${BarPlace}`, number | string>>,
    Partial<Record<`icon_app_${BarPlace}` | `icon_app_${BarPlace}_checked`, string>> {
  commission_open?: number
  /** Addresses of the guide pictures, joined by commas. */
  guide_page?: string
  /** The hours of the daily flash sale, whether there is one, and its rules. */
  limit_buy_start_time: number | string
  limit_buy_end_time: number | string
  kill_switch?: number
  limit_buy_remark?: string
  /** 1: who is new is greeted with this picture. */
  new_user_pop_switch?: number
  new_user_pop_image?: string
  /** Posters to invite friends with. */
  v3_share_img_list?: string[]
  /** Shops that want to join ring this number. */
  pinpaijie?: string
  /** The rules of points. */
  point_remark?: string
  /** What an evaluation needs to be worth points, and how many. */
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
  /** By which live rooms know who has no nickname. */
  username?: string
  /** 1 male, 2 female, 3 not told. */
  sex?: number
  /** "YYYY-MM-DD", or "0000-00-00" when not told. */
  birthday?: string
  /** Has one. */
  password?: boolean
  is_push?: number
  invitecode?: string
  /** Through which his invitations go. */
  channel_id?: number
  channel_name?: string
  point?: number
  coupon_num?: number
  /** Yuan left in the red packet, and what of it can also be spent outside the app. */
  red_packet_amt?: number | string
  red_packet_all_amt?: number | string
  /** Won goods that have not been sent for. */
  prize_num?: number
  fans?: number
  concerned?: number
  works?: number
  works_likes?: number
  /** A clerk, who may verify vouchers. */
  verify_user?: boolean
  /** 1: verified by real name, -1: refused, 0: neither. */
  real_authentication_status?: number
  /** The identity card, once one is on file, and how many documents are. */
  id_card?: string
  id_card_count?: number
  live_room_id?: number
  /** When the account was made, in Unix seconds. */
  ctime?: number
  /** 1: watches in youth mode. */
  adolescent_pass?: 0 | 1
  /** 1: may not publish, from when, for how many days (-1: for good), until when and why. */
  video_ban_status?: number
  video_ban_time?: string
  video_ban_days?: number
  video_unban_time?: string
  video_ban_reason?: string
  /** 1: signs in by that service, too. */
  is_wx_bind?: number
  is_apple_bind?: number
}

/** For a while its holder may put pictures into the store, with forms that he signs by the secret. */
export interface StoreKey {
  AccessKeyId: string
  AccessKeySecret: string
  SecurityToken: string
  /** An ISO date. */
  Expiration: string
  Bucket: string
  /** The store's host. */
  EndPoint: string
}

/** What is marked or visited. */
interface Target {
  target_id: number | string
  /** One of `MarkType`. */
  type: number | string
}

/** One entry of the footprint. */
export interface VisitedRow {
  target_id: number
  target_name: string
  goods?: { id: number; image_url: string; price: Yuan; merchant_id: number; ship_method: number }
  /** `tp` 1: a restaurant. */
  merchant?: { logo: string; summary: string; tp?: number }
}

/** One entry of the favourites. */
export interface MarkedRow {
  target_id: number
  target_name: string
  goods?: { image_url: string; price: Yuan }
  merchant?: { logo: string; summary: string; tp?: number }
  /** `num`: how many films and stories it has. */
  topic?: { image_url: string; num: number }
  video?: CollectedContent['video']
}

/** What the search offers while one types. */
export interface Suggestions {
  /** Phrases that lead straight somewhere: `jump_type` 1 to the goods `target`, otherwise to the route `target`. `status_code` 3: ended. */
  word_jump: { id: number; content: string; status_code: number; jump_type: number; target: string }[]
  cate_result: { id: number; name: string }[]
  /** On the tab of shops these are shops. */
  goods_list?: { id: number; name: string; ship_method: number; is_food2: number; merchant_id: number }[]
  /** Instead of them: words to search for, where the keyword itself finds nothing. */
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
  /** One scope: only names are offered then. */
  space_id?: number | string
  cat_id?: number | string
  merchant_id?: number | string
  location_id?: number | string
}

/** Somebody who follows, or is followed. */
export interface Follower {
  id: number
  /** 1 a shop, 2 a person. */
  user_type: 1 | 2
  avatar: string
  nickname: string
  fans: number
  /** Of the user who asks: 1 follows him, 2 is followed by him, too. */
  collection_status: 0 | 1 | 2
}

/** What a user earns by those he brought. Amounts are yuan. */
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

/** One day of the report, by the names that it shows. */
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
  /** The WeChat identity that shall belong to this number. */
  user_wx_id?: number | string
}

interface NewPassword {
  newpwd: string
  repwd: string
  /** How the fields are written in the request. */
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

/** Beside a login token: 1 when the login created the account. */
interface Registered {
  is_register: number
}

/** A group-buy order in the list of the user's own. */
export interface TeamRecord {
  team_id: number
  order_id: string
  /** 1 gathering, 2 complete, anything else has failed. */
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
  /** 0 until the winner of goods has said where they go. */
  address_id: number
  /** Empty until they are sent. */
  logi_code: string
  logi_no: string
  merchant?: { id: number; name: string }
}

export type Prize = PrizeRow &
  (
    | { award_type: 1; award_info?: WonGoods }
    | { award_type: 2; award_info?: GivenCoupon }
    /** 0 stands for all other kinds: no more is known of them. */
    | { award_type: 0 }
  )

export interface LivePrize {
  id: number
  /** Of the live room. */
  title: string
  draw_id: number
  publish_time: string
  /** Who gives it. */
  name: string
  /** 1: handed over. */
  state: number
  /** Name, mobile, region and street, joined by "-". */
  address: string
  /** A card key, or the number of a parcel. */
  award: string
  /** 2: a card key. */
  award_type: number
}

export interface OrderEvaluation {
  order_id: string
  merchant_id: number
  comments: {
    goods_id: number
    /** Scores run from 1 to 5. */
    describe: number
    content: string
    /** Joined by commas. */
    images: string
    addon: string
    [score: `score_${string}`]: number
  }[]
  logistics?: number
  service?: number
}

/** A coupon that was had for points, with the dates of the user's copy. */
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

/** What a user has had for points. */
export type ExchangeRecord = { create_time: string } & (
  | {
      award_type: 2
      /** Nothing is left of a coupon that is gone. */
      award_info?: PointCoupon | null
    }
  | {
      /** 1 is sent, 3 stands for all other goods. */
      award_type: 1 | 3
      award_name: string
      imgs: string[]
      point: number
      logi_code?: string
      logi_no?: string
    }
)

/** Whatever concerns an account, and a few things that the server counts among it, such as its settings. */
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
  /** Newest first: of the system, or those that `from` or `code` names. */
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
  /** Of the months from `s_date` to `e_date`, such as 2026-03. */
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
  /** The id of a look at the user's face, for the phone's face service. `meta_info`: what that says of itself. */
  'user.get_face_id': get<{ meta_info: string }, string>({ acts: true }),
  'user.get_face_result': get<{ certify_id: string }, { passed: 'T' | 'F' }>({ acts: true }),
  'user.shareurl': get<object, string>({ none: '' }),
  'user.red_point': get<object, { count: number } | undefined>({ mayBeEmpty: true, silent: 'always' }),
  'user.smslogin': post<SmsLogin, string, Registered>(),
  'user.login': post<Attribution & { mobile: string; password: string }, string, Registered>(),
  /** `code` is what the code is for: "login" or "pass". */
  'user.sms': post<{ mobile: string; code: string }>(),
  'user.editship': post<AddressForm | MealAddressForm>(),
  'user.pay': post<PayRequest, unknown, PaymentStart>(),
  /**
   * Marks, or takes the mark away: `wanted` tells which, as a request may arrive twice. `is_fans` 1: the person followed
   * follows the user, too.
   */
  'user.collection': post<
    Target & { params?: { live_tv_id: number | string }; wanted?: boolean },
    { is_fans?: 0 | 1 } | null | undefined
  >(),
  'user.uniapplogin': post<
    /** By `code` the server asks WeChat whether the user is who he says. */
    { type: 'weixin'; code: string; user: WeixinUser },
    /** With a `user_wx_id` the identity still needs a phone number. */
    { token?: string; user_wx_id?: string }
  >(),
  'user.activationinvite': post<{ code: string }>(),
  'user.info': post<object, UserInfo>({ asks: true }),
  'user.like': post<Target>(),
  'user.orderevaluate': post<OrderEvaluation>(),
  'user.editpwd': post<NewPassword & { pwd?: string | null }>(),
  'user.addbrowsing': post<Target>(),
  /** A single notice, or with `id` 0 all of a group: `cate` is one of `NoticeGroup`. */
  'user.readmessage': post<{ cate?: number; id: number }>({ silent: 'always' }),
  /** `scope` 1 signs in; 2 only tells who pays. */
  'user.wechatlogin': post<
    { scope: 1 | 2; code: string },
    { token?: string; user_wx_id?: string; openid?: string }
  >(),
  'user.wxapplogin1': post(),
  'user.wxapplogin2': post(),
  /** The phone number as WeChat closed it for the server. */
  'user.wxapplogin3': post<
    Attribution & { user_wx_id: number | string; edata: string; iv: string },
    string,
    Registered
  >(),
  'user.forgetpwd': post<NewPassword & { mobile: string; code: string }>(),
  'user.set_winning_address': post<{ id: number | string; address_id: number }>({ acts: true }),
  'user.pointexchange': post<{ id: number; memo: string; address_id: number }>(),
  'user.appshare': post(),
  'user.trace': post({ silent: 'always' }),
  'user.applelogin': post<
    { familyName: string; giveName: string; openId: string; identityToken: string },
    /** Without `is_bind` the identity still needs a phone number. */
    { is_bind?: number; token?: string; open_id?: string; third_id?: string }
  >(),
  'user.applebind': post<
    { mobile: string; code: string; open_id: string; third_id: string },
    string,
    Registered
  >(),
  /** What was won in live rooms. */
  'user.live_draw_exchange': post<{ page: number; limit: number }, LivePrize[]>({ asks: true }),
  /** Tells where a prize goes. */
  'user.live_draw_operate': post<{ id: number; address_id: number }>(),
  /** Switches youth mode on (`op` 1) or off, by the four digits of a guardian. */
  'user.adolescent_model': post<{ op: 0 | 1; pass: string; re_pass?: string }, null>(),
  /** The same digits let the user go on when the day's time is over. */
  'user.set_screen_time': post<{ pass: string }, null>(),
  /** Minutes watched today: on this phone, and on all of them. */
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
