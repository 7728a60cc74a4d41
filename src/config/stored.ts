import type { OpenedCard } from '@/contract/card'
import type { AwardedGoods } from '@/contract/exchange'
import type { ProcessStep } from '@/contract/order'
import type { Survey } from '@/contract/guide'
import type { BesideOf } from '@/contract'
import type { Merchant } from '@/contract/merchant'
import type { ContentRecord } from '@/contract/video'
import type { AnchorRecord, OpenedLive } from '@/contract/userlive'
import type { ShipAddress } from '@/contract/addresses'
import type { Notice } from '@/contract/notices'
import type { LandingPage } from '@/contract/payments'
import type { LivePrize, UserInfo, UserSetting, WonGoods } from '@/contract/user'
import type { DatedCoupon } from '@/domain/coupon/goUse'
import type { ChatMessage, GoodsCard, OrderCard } from '@/domain/chat/message'
import type { shareCard } from '@/domain/goods/shareCards'
import type { ChosenGoods, ContentDraft } from '@/domain/content/contentDraft'
import type { Beauty } from '@/domain/film/look'
import type { FoodOrderLine } from '@/domain/food/order'
import type { FoodStore } from '@/contract/v2foods'
import type { GoodsRecord } from '@/domain/goods/record'
import type { SearchEntry } from '@/domain/goods/searchHistory'
import type { ClaimedLine } from '@/domain/order/afterSales'
import type { OrderToEvaluate } from '@/domain/order/evaluation'
import type { StoredRow } from '@/domain/order/orderList'
import type { SavedParcel, TrackedParcel } from '@/domain/order/parcel'
import type { Invoice } from '@/domain/order/request'
import type { SeenByUser, SeenOnPhone } from '@/domain/order/afterPayment'
import type { CouponWithValue } from '@/domain/coupon/firstGeneration'
import type { ChosenPlan } from '@/domain/hotel/booking'
import type { Cents, Yuan } from '@/domain/money'
import type { Watched } from '@/domain/youth'

/** Data about the installation. `conversion`: 1 once it was reported, 2 once an account was created on this phone. */
interface Installation {
  conversion: number
  [fact: string]: unknown
}

/** Data of the phone, which stays when another user signs in. */
export interface PhoneStored {
  $app_version: string
  osInfo: Installation
  sysInfo: object
  /** Last reply to `user.getsetting`. */
  config_data: UserSetting
  /** The version that was installed last. The app does not install it again. */
  triedVersion: string
  /** Whether the user has accepted the agreements, on phones where the app has to ask. */
  agree: boolean
  /** Set once the user has confirmed the note about youth mode. */
  isAdolescent: { data: object; isAdolescent: boolean }
  /** Viewing time in youth mode, by user id. */
  cachePlayTime: Record<number, Watched>
  launchFlags: boolean
  guideData: Survey | undefined
  guideForm: { ac_id: Survey['id']; gender: number; tags: string }
  /** `query`: the channel and scene through which the user came to the app. */
  queryUser: { query?: object }
  /** Next tab of the main tab page: `value` is a tab, `num` the number of its slot in the tab bar. */
  mineId: { value: unknown; num: number }
  $mineLanding: LandingPage[]
  [popup: SeenOnPhone]: number | string
}

/** A purchase, saved so that its checkout can resume it. */
export interface SavedPurchase {
  /** Key by which the checkout recognises that the same goods are bought again. */
  things: string
  /**
   * Unix seconds of the first request that was not refused, or 0 before it. The server recognises a repeated request by
   * this time.
   */
  startedAt: number
  /**
   * `sent`: the reply is pending. `lost`: the result is unknown, and there may be an order. `left`: the order was
   * placed on an earlier visit.
   */
  state: 'chosen' | 'sent' | 'lost' | 'placed' | 'left'
  /** Its order is paid later, such as that of a restaurant table, and cannot be cancelled. */
  isPaidLater?: boolean
  /** Id of the order that was placed. */
  order?: string
}

/** Data that pages save for each other or for their next visit. Each window reads its own values first. */
interface PerWindow {
  /** Goods for the checkout. */
  orderList: StoredRow[]
  /** Price after a friend boost. */
  help_data: { price?: Yuan; help_price: Yuan }
  /** Item and quantity for a purchase in a team. */
  goods_detail: GoodsRecord & { nums: number }
  /** The shop that was opened last, for the lists of its goods. */
  pinpaiDetails: Merchant
  /** Text for the rules page. */
  $guize_rule_txt: string
  /** Rules of a red packet or a lottery, for their page. */
  $red_packet_rule: string
  /** Coupon for the page that lists the goods it applies to. */
  useCoupon: DatedCoupon & { intervalTime?: string }
  /** First-generation coupons that apply to the item in the preview. */
  counp_shangpin: CouponWithValue[]
  /** Item and order that the user asks customer service about. */
  goodsMsg: GoodsCard
  orderMsg: OrderCard
  /** Beauty settings and camera of the recorder. The user's own live room opens with these beauty settings. */
  recordStyle: Partial<Beauty> & { isFront?: boolean }
  /** Topic of a new image post. */
  content_topic: { id: number; name: string }[]
  /** Pictures chosen for an image post, in order, as paths of saved files: first to crop, then to publish. */
  recordImgs: string[]
  cropperImgs: string[]
  releaseImgs: string[]
  /** Draft of a film or an image post. */
  release_writing: ContentDraft
  /** Goods that are linked in that film or image post. */
  release_selGoods: ChosenGoods[]
  /** Films for the player, and the request that continues their list. */
  videosData: ContentRecord[]
  videoQuery: {
    /** The player loads the page after this one, or the first page if the user comes from the discover page. */
    page: number
    limit: number
    /** "all", "video" or the id of a topic. */
    catId?: number | string
    cat_id?: number | string
    /** Category of a shop's films. */
    cate_id?: number
    uid?: number | string
    merchant_id?: number | string
  }
  /** Dishes for a food checkout. */
  $foodOrderList: FoodOrderLine[]
  /** Restaurant for a food checkout, except for that of a fixed point. */
  $store: FoodStore
  $hotelOrderList: ChosenPlan[]
  msg_detail: Notice
  /** Parcels of an order or an after-sales claim, for their page. */
  order_Data: { delivery: SavedParcel[] }
  /** One of these parcels with its tracking, or only the tracking. */
  delivery: TrackedParcel | Pick<TrackedParcel, 'info'>
  /** Item that is bought with points only. */
  integral_goods: { id: number; award_name: string; imgs: string[]; point: number }
  /** Goods won with a code, for the page where the user enters a delivery address. */
  exchange_goods: AwardedGoods
  /** Subscription card to activate. One that is only shown has no `sign`. */
  $b2b_sub_card: Pick<OpenedCard, 'card_info' | 'goods_info'> & Partial<OpenedCard>
  /** Won goods that still need a delivery address. */
  lottery_goods: WonGoods
  /** Prize of a live room, for its own page. */
  live_lottery: LivePrize & { join: LivePrize }
  assess: OrderToEvaluate
  '$after-goods': ClaimedLine[]
  '$after-select-goods': ClaimedLine[]
  $refund_history: ProcessStep[]
  $shareObjPage: ReturnType<typeof shareCard> & { icon: string; url: string }
}

/** Data of the user, cleared when another user signs in. */
interface UserStored extends PerWindow {
  token: string
  userInfo: UserInfo
  /** Id of the last user of this phone. It stays after signing out, to recognise whether another user signs in. */
  $owner: UserInfo['id']
  /** Page of the H5 site that waits for a login by WeChat. */
  wxLoginUrl: string
  /** Whether the user wants personal recommendations. */
  personality: boolean
  /** Whether the user has read the notes on identity verification. */
  legalize: boolean
  history: SearchEntry[]
  /** Delivery address that a checkout selected last because the user had chosen none. */
  usualAddress: Pick<ShipAddress, 'id' | 'area_id'>
  /** Saved purchases, by checkout. */
  placed: Record<string, SavedPurchase | undefined>
  /** Actions that have not succeeded yet, with the time of the last attempt: the server may have carried them out. */
  openTaps: Record<string, { id: string; sentAt: number } | undefined>
  /** Last payments from this phone. The server may not know of them yet. */
  sentPayments: { name: string; amount?: Cents }[]
  /** Start times of lottery draws whose result is not known yet, by lottery id. */
  lotteryDraws: Record<number, number | undefined>
  orderInvoice: Invoice
  /** Last notes to restaurants. */
  $memoList: string[]
  /** Last offer in the personal centre, shown there until the next reply. */
  $mineOffer: BesideOf<'order.getorderstatusnum'>['pay_coupons']
  /** Last messages of each chat, by shop and user. */
  [chat: `newMsgData${string}`]: ChatMessage[]
  /** Data of the shop in a chat, and when it was loaded. */
  [shop: `shop_data_${string}`]: { time: number; data: Merchant }
  /** Whether the user has accepted the agreement on films and live rooms. */
  recordPact: boolean
  /** Searches for films, image posts, users and shops, the latest first. */
  videoHistory: SearchEntry[]
  /** Last platform warning in a live room. It is not shown again. */
  user_player_warning: string
  /** Whether the user has liked the live room with this id. */
  [liked: `live_likes${string}`]: boolean
  /** The user's own live room, and the last platform warning in it. */
  user_pusher: OpenedLive
  user_pusher_warning: string
  /** Beauty level that the anchor chose last in the live room of a shop. */
  [beauty: `beauty${number}`]: number
  /** Data of the user as an anchor, as last loaded. */
  userliveData: Pick<AnchorRecord, 'user_id' | 'authentication_at' | 'end_lock_at'>
  /** Whether this user has blocked a user or a shop, by "user_" or "shop_" and their id. */
  blacklist: Record<string, boolean>
  /** "1": the order of a table does not open by itself in the menu that is opened next. */
  $no_auto_jump: '0' | '1'
  /** Licences of a restaurant; for a hotel a list of them. */
  [licence: `merchant_${string}_license_url`]: string | string[]
  [licence: `merchant_${string}_sfda_url`]: string
  [popup: SeenByUser]: string | number
}

/** Data that pages save for each other and for the next start. Declare every new key here. */
export interface Stored extends PhoneStored, UserStored {}

const phoneKeys: Record<keyof PhoneStored, true> = {
  $app_version: true,
  osInfo: true,
  sysInfo: true,
  config_data: true,
  triedVersion: true,
  agree: true,
  isAdolescent: true,
  cachePlayTime: true,
  launchFlags: true,
  guideData: true,
  guideForm: true,
  queryUser: true,
  mineId: true,
  $mineLanding: true,
}

/** All other keys belong to the user. */
export const isPhoneKey = (key: string) => Object.hasOwn(phoneKeys, key) || key.startsWith('food_pop_')

const perWindowKeys: Record<keyof PerWindow, true> = {
  orderList: true,
  help_data: true,
  goods_detail: true,
  pinpaiDetails: true,
  $guize_rule_txt: true,
  $red_packet_rule: true,
  useCoupon: true,
  counp_shangpin: true,
  goodsMsg: true,
  orderMsg: true,
  recordStyle: true,
  content_topic: true,
  recordImgs: true,
  cropperImgs: true,
  releaseImgs: true,
  release_writing: true,
  release_selGoods: true,
  videosData: true,
  videoQuery: true,
  $foodOrderList: true,
  $store: true,
  $hotelOrderList: true,
  msg_detail: true,
  order_Data: true,
  delivery: true,
  integral_goods: true,
  exchange_goods: true,
  $b2b_sub_card: true,
  lottery_goods: true,
  live_lottery: true,
  assess: true,
  '$after-goods': true,
  '$after-select-goods': true,
  $refund_history: true,
  $shareObjPage: true,
}

export const isPerWindow = (key: string) => Object.hasOwn(perWindowKeys, key)
