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
import type { shareCard } from '@/domain/goods/handOff'
import type { ChosenGoods, Writing } from '@/domain/content/writing'
import type { Beauty } from '@/domain/film/look'
import type { FoodOrderLine } from '@/domain/food/order'
import type { FoodStore } from '@/contract/v2foods'
import type { GoodsRecord } from '@/domain/goods/record'
import type { Searched } from '@/domain/goods/searchHistory'
import type { ClaimedLine } from '@/domain/order/afterSales'
import type { OrderToEvaluate } from '@/domain/order/evaluation'
import type { StoredRow } from '@/domain/order/handOff'
import type { HandedParcel, TrackedParcel } from '@/domain/order/parcel'
import type { Invoice } from '@/domain/order/request'
import type { SeenByUser, SeenOnPhone } from '@/domain/order/afterPayment'
import type { ReadCoupon } from '@/domain/coupon/firstGeneration'
import type { ChosenPlan } from '@/domain/hotel/booking'
import type { Cents, Yuan } from '@/domain/money'
import type { Watched } from '@/domain/youth'

/** Facts about the installation, told to the server once it has brought an account. */
interface Installation {
  conversion: number
  [fact: string]: unknown
}

/** What belongs to the phone: it stays when another user signs in. */
export interface PhoneStored {
  $app_version: string
  osInfo: Installation
  sysInfo: object
  /** The last answer of `user.getsetting`. */
  config_data: UserSetting
  /** The version that was installed last: one that does not arrive with the restart is not tried again and again. */
  triedVersion: string
  /** The agreements were accepted, where the phone has to ask. */
  agree: boolean
  /** Somebody has read that there is a youth mode. */
  isAdolescent: { data: object; isAdolescent: boolean }
  /** What each user has watched in youth mode, by his id. */
  cachePlayTime: Record<number, Watched>
  launchFlags: boolean
  guideData: Survey | undefined
  guideForm: { ac_id: Survey['id']; gender: number; tags: string }
  /** The link that brought the user here. */
  queryUser: { query?: object }
  /** What the main tab page shows next: a content or a route, and the slot of the bar. */
  mineId: { value: unknown; num: number }
  $mineLanding: LandingPage[]
  [popup: SeenOnPhone]: number | string
}

/** An attempt to buy something, kept until it has a result. */
export interface Attempt {
  /** By what its checkout knows again that the same is bought. */
  things: string
  /** Unix seconds at which it was sent first, by which the server knows it again; 0 before. */
  startedAt: number
  /**
   * `sent`: the answer is on its way. `lost`: it will not come, and nobody knows whether there is an order. `left`: placed
   * on an earlier visit.
   */
  state: 'chosen' | 'sent' | 'lost' | 'placed' | 'left'
  /** The order that was placed. */
  order?: string
}

/** What one page hands to the next: a second window may have something else in hand. */
interface PerWindow {
  /** Goods on their way into order confirmation. */
  orderList: StoredRow[]
  /** What a friend boost has brought the price down to. */
  help_data: { price?: Yuan; help_price: Yuan }
  /** Goods and quantity for which a group is opened. */
  goods_detail: GoodsRecord & { nums: number }
  /** The shop that was looked at last: its list of new goods shares its card. */
  pinpaiDetails: Merchant
  /** A text for the page of rules. */
  $guize_rule_txt: string
  /** The rules of a red packet or a lottery, for their page. */
  $red_packet_rule: string
  /** For the page of the goods that a coupon applies to. */
  useCoupon: DatedCoupon & { intervalTime?: string }
  /** First-generation coupons that the previewed goods can be bought with. */
  counp_shangpin: ReadCoupon[]
  /** Cards that go along into the chat with a shop. */
  goodsMsg: GoodsCard
  orderMsg: OrderCard
  /** How the user looked in the recorder, for the live room that he opens from there. */
  recordStyle: Partial<Beauty> & { isFront?: boolean }
  /** The topic under which a new story begins. */
  content_topic: { id: number; name: string }[]
  /** Pictures that were chosen for a story, in their order: paths of kept files. First to be cut, then to be published. */
  recordImgs: string[]
  cropperImgs: string[]
  releaseImgs: string[]
  /** What was written to a film or a story that is not published yet. */
  release_writing: Writing
  /** The goods that it links. */
  release_selGoods: ChosenGoods[]
  /** Films on their way to where one swipes through them, and how their list goes on. */
  videosData: ContentRecord[]
  videoQuery: {
    /** The last that was loaded. */
    page: number
    limit: number
    /** "all", "video" or a topic. */
    catId?: number | string
    cat_id?: number | string
    /** Of a shop's films. */
    cate_id?: number
    uid?: number | string
    merchant_id?: number | string
  }
  /** Dishes on their way to a food checkout, and the restaurant that they are from. */
  $foodOrderList: FoodOrderLine[]
  $store: FoodStore
  /** Rooms on their way to the page where they are booked. */
  $hotelOrderList: ChosenPlan[]
  /** A notice for its own page. */
  msg_detail: Notice
  /** The parcels of an order or of an after-sales case, for their page. */
  order_Data: { delivery: HandedParcel[] }
  /** One of them with its way so far, or such a way alone. */
  delivery: TrackedParcel | Pick<TrackedParcel, 'info'>
  /** What is had for points alone. */
  integral_goods: { id: number; award_name: string; imgs: string[]; point: number }
  /** Goods that a code has won, until it is told where they go. */
  exchange_goods: AwardedGoods
  /** A subscription card that is to be activated, or is looked at: that one has no `sign`. */
  $b2b_sub_card: Pick<OpenedCard, 'card_info' | 'goods_info'> & Partial<OpenedCard>
  /** Won goods whose winner tells his address. */
  lottery_goods: WonGoods
  /** A prize of a live room, for its own page. */
  live_lottery: LivePrize & { join: LivePrize }
  /** The order to evaluate. */
  assess: OrderToEvaluate
  '$after-goods': ClaimedLine[]
  '$after-select-goods': ClaimedLine[]
  $refund_history: ProcessStep[]
  $shareObjPage: ReturnType<typeof shareCard> & { icon: string; url: string }
}

/** What belongs to the user: the next one on the phone finds none of it. */
interface UserStored extends PerWindow {
  token: string
  userInfo: UserInfo
  /** The id of whoever used the phone last. It outlives the login: the next user is told from the same one by it. */
  $owner: UserInfo['id']
  /** The page of the H5 site that waits for a login by WeChat. */
  wxLoginUrl: string
  /** Wants to be shown what suits him. */
  personality: boolean
  /** Has read what a verification by real name takes. */
  legalize: boolean
  history: Searched[]
  /** Where an order goes unless the shopper chooses otherwise, as it was looked up last. */
  usualAddress: Pick<ShipAddress, 'id' | 'area_id'>
  /** Purchases without a result yet, by checkout. */
  placed: Record<string, Attempt | undefined>
  /** What the phone has paid last, and for which orders. The shop may not have heard of it yet. */
  sentPayments: { name: string; amount?: Cents }[]
  /** When draws were begun whose answers got lost, by their lotteries. */
  lotteryDraws: Record<number, number | undefined>
  orderInvoice: Invoice
  /** What the shopper wrote to restaurants last. */
  $memoList: string[]
  /** What the personal centre showed last: it need not wait for the server to take its shape. */
  $mineOffer: BesideOf<'order.getorderstatusnum'>['pay_coupons']
  /** The end of each chat, by shop and user. */
  [chat: `newMsgData${string}`]: ChatMessage[]
  /** What a chat shows of its shop, and when the server told it. */
  [shop: `shop_data_${string}`]: { time: number; data: Merchant }
  /** The agreement on films and live rooms has been accepted. */
  recordPact: boolean
  /** What was searched for among films and their makers, the latest first. */
  videoHistory: Searched[]
  /** What the platform has said last in a live room: nobody is told the same again. */
  user_player_warning: string
  /** Has liked the room with this id. */
  [liked: `live_likes${string}`]: boolean
  /** The live that the user has opened, and what the platform told him last. */
  user_pusher: OpenedLive
  user_pusher_warning: string
  /** How strong beauty was in the live of a shop, from 0 to 10. */
  [beauty: `beauty${number}`]: number
  /** What other pages need to know of the user as an anchor. */
  userliveData: Pick<AnchorRecord, 'user_id' | 'authentication_at' | 'end_lock_at'>
  /** Whom the user has blocked, by "user_" and the id. */
  blacklist: Record<string, boolean>
  /** "1": a table's order does not open by itself when its restaurant is opened next. */
  $no_auto_jump: '0' | '1'
  /** The licences of a restaurant; a hotel keeps a list of them. */
  [licence: `merchant_${string}_license_url`]: string | string[]
  [licence: `merchant_${string}_sfda_url`]: string
  [popup: SeenByUser]: string | number
}

/** What pages leave for each other, and for the next run. A new hand-off is a line here. */
export interface Stored extends PhoneStored, UserStored {}

const ofPhone: Record<keyof PhoneStored, true> = {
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

/** Keys that nobody lists here count as the user's. */
export const staysOnPhone = (key: string) => Object.hasOwn(ofPhone, key) || key.startsWith('food_pop_')

const inHand: Record<keyof PerWindow, true> = {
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

export const isPerWindow = (key: string) => Object.hasOwn(inHand, key)
