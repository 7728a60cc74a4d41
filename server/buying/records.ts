import type { FirstCoupon } from '../../src/contract/coupon'
import type { CouponDefinition } from '../../src/contract/v2coupon'
import type { Keys } from '../cards/records'
import type { FoodLine, Meal } from '../food/records'
import type { BookedRoom } from '../hotel/records'
import type { Portion, Spent } from '../expiry'

/** Records of buying. As everywhere in the backend money is in whole cents and times are Unix seconds. */

export interface Address {
  id: number
  userId: number
  areaId: number
  address: string
  name: string
  mobile: string
  isDefault: boolean
}

/** Where meals are brought to. */
export interface MealAddress {
  id: number
  userId: number
  /** The place as the map names it, and the door there. */
  place: string
  door: string
  name: string
  mobile: string
  /** "latitude,longitude" */
  location: string
  province: string
  city: string
  district: string
}

export interface CartLine {
  id: number
  userId: number
  skuId: number
  nums: number
  isSelected: boolean
  at: number
  shipMethod: Way
  storeId: number
  /** Bought at the price of the add-on activity of this id; 0 for an ordinary line. */
  addOnOf: number
}

type CartChoice = Pick<CartLine, 'userId' | 'skuId' | 'addOnOf' | 'shipMethod' | 'storeId'>

/** Such lines are one: a cart adds them up. */
export const isSameLine = (one: CartChoice, other: CartChoice) =>
  one.userId === other.userId &&
  one.skuId === other.skuId &&
  one.addOnOf === other.addOnOf &&
  one.shipMethod === other.shipMethod &&
  one.storeId === other.storeId

/** A tap that put goods into the cart, and the line they went to. */
interface CartTap {
  userId: number
  id: string
  lineId: number
  at: number
}

export interface Coupon extends Omit<CouponDefinition, 'start_time' | 'expired_time'> {
  from: number
  until: number
  /** Offered in the claim sheets and the coupon centre. */
  isListed: boolean
}

export interface HeldCoupon {
  id: number
  userId: number
  couponId: number
  from: number
  until: number
  /** The order that spends it. */
  orderId?: string
  /** The order of the pack in which it came. */
  packOrderId?: string
}

/** As it travels, but for what its reader has done with it. */
export type FirstGenerationCoupon = Omit<FirstCoupon, 'is_get'>

export interface FirstCouponClaim {
  userId: number
  couponId: number
}

/** Coupons that are sold together. */
export interface Pack {
  id: number
  name: string
  image: string
  /** By which orders name it. */
  productId: number
  merchantId: number
  price: number
  from: number
  until: number
  isOnSale: boolean
  couponIds: number[]
}

/** How a line reaches its buyer: one of `Delivery`. */
export type Way = 1 | 2 | 3 | 5 | 6 | 8 | 9 | 13

/** What ordered pieces are taken out of, see `supplies`. */
export type SupplyName = 'stock' | 'flashSale' | 'servings' | 'pointOffer' | 'presale' | 'rooms'

/** What one piece keeps from others until its order is over: so many units of a supply. */
export interface SupplyUnits {
  from: SupplyName
  id: number
  units: number
}

/** A piece of goods as it was bought: what the shop changes later leaves the order as it is. */
export interface OrderLine {
  id: number
  skuId: number
  goodsId: number
  name: string
  image: string
  /** The chosen specification. */
  spec: string
  price: number
  nums: number
  takes: SupplyUnits[]
  isAddOn: boolean
  /** What coupons and the red packet take off the whole line. */
  shopOff: number
  platformOff: number
  redPacketOff: number
  /** Pieces in after-sales. */
  claimed: number
  /** The cart line it came out of, to be put back there. */
  cartLine?: CartLine
  /** Of a meal: what its packing costs. */
  packing?: number
  /** The line of a food cart it came out of, and with which order of its table. */
  dish?: { cartId: number; batch: number; cartLine?: FoodLine }
}

export interface Invoice {
  type: number
  title: string
  code: string
  email: string
}

/** A clerk has read the code, and handed over so many pieces of each line. */
export interface CodeUse {
  id: number
  at: number
  pieces: Record<number, number>
  /** Whoever it was; nobody in the shop's own name. */
  clerkId?: number
  /** The tap that did it: what is repeated on its way counts once. */
  tapId?: string
  /** It was a mistake: the code brings these pieces once more. */
  isRevoked?: true
}

/** How goods that are sent, collected or handed over as cards are doing. */
export interface GoodsRecord {
  store?: { id: number; mobile: string; code: string; uses: CodeUse[] }
  parcel?: { company: string; number: string; at: number }
  cards: Keys[]
  /** When receipt counts as confirmed, and whether that was put off. */
  receiveUntil: number
  isExtended: boolean
}

/** What a presale promised when it was bought. */
interface PresaleRecord {
  /** 0: the full price at once. */
  deposit: number
  /** What the deposit counts for against the balance. */
  counts: number
  from: number
  until: number
  balanceFrom: number
  balanceUntil: number
  shipsBy: number
}

/** What only some kinds of order keep with each merchant's part. A new kind adds its own record here. */
interface PartContents {
  goods?: GoodsRecord
  meal?: Meal
  stay?: BookedRoom
}

/** What only some kinds keep with the whole order. */
interface OrderContents {
  /** The boost whose price it has. */
  boostId?: number
  presale?: PresaleRecord
  /** The team it is for. `id` is 0 until the payment of one that opens a team begins. */
  team?: { id: number; number: number; price: number; isNew: boolean }
  /** Who took it, and when. */
  gift?: { receiverId: number; at: number }
  /** The points that it cost, and what they came from. */
  points?: number
  pointsFrom?: Spent[]
}

/** One merchant's part of an order, and how it is doing. */
export interface OrderPart extends PartContents {
  /** Its own number: once paid, the parts go separate ways. */
  id: string
  merchantId: number
  /** One of `OrderStatus`. */
  status: number
  /** One of `Delivery`. */
  way: number
  lines: OrderLine[]
  freight: number
  memo: string
  invoice?: Invoice
  changedAt: number
  cancelReason: string
  isDeleted: boolean
}

/** One payment that an order asks for. Most have one, a presale may have a deposit and a balance. */
export interface Due {
  amount: number
  from: number
  /** When the order closes unless this is paid; 0 for never. */
  until: number
  /** 0 until it is paid. */
  paidAt: number
}

/**
 * What all orders have in common: number, owner, money, payment, time limits, coupons and red packet. What is peculiar
 * to a kind stands in its contents, and is read and changed by its module in `kinds` alone.
 */
export interface Order extends OrderContents {
  id: string
  userId: number
  /** One of `OrderType`. */
  type: number
  at: number
  /** The purchase it came from, to know a repeated request by. */
  purchase: { startedAt: number; content: string }
  parts: OrderPart[]
  address: Omit<Address, 'userId' | 'isDefault'> | null
  couponIds: number[]
  redPacket: number
  /** What that came from, and has not gone back. */
  redPacketFrom?: Spent[]
  /** In the order in which they are to be paid. */
  dues: Due[]
  /** When all of it was paid; 0 until then. */
  paidAt: number
  paymentCode: string
  /** It was closed while it waited to be paid, for it could not be had any more: its buyer is told. */
  isLost?: true
  /** Where the goods were found, and whoever earns by it. */
  source?: { type: number; id: number; sellerId?: number }
  /** The number of the order whose goods these replace. */
  exchangedFrom?: string
}

/** A payment on its way through a payment service. */
export interface Payment {
  id: string
  orderId: string
  code: string
  amount: number
  isPaid: boolean
  /** The money came, but the order had no use for it any more. */
  isReturned?: true
}

export interface CaseStep {
  /** What it was: see `Step` in ./cases. */
  process: number
  /** 0 the shopper, 1 the merchant, 2 the platform. */
  role: number
  name: string
  at: number
  content: Record<string, string | number>
}

/** What was paid for pieces of a line, in money and out of the red packet. */
export interface Share {
  paid: number
  redPacket: number
}

/** An after-sales case. */
export interface Case {
  id: string
  userId: number
  partId: string
  /** 1 refund, 2 return and refund, 3 exchange, 4 cancelled before shipping. */
  type: number
  reason: string
  items: {
    lineId: number
    nums: number
    reason: string
    remark: string
    images: string[]
    /** Pieces that were collected then. */
    useId?: number
  }[]
  /** By line, what it is about. Settled when it is asked for: the shopper is told then. */
  shares: Record<number, Share>
  /** 1 open, 2 done, 3 refused, 4 withdrawn. */
  status: number
  /** 1 with the merchant, 2 the goods are to be sent back, 4 on their way back. */
  process: number
  at: number
  /** When the present step ends by itself. */
  stepUntil: number
  parcel?: { company: string; number: string; at: number }
  steps: CaseStep[]
  /** What it came to: the money that went back, or the number of the order that came in exchange. */
  refund?: number
  replacement?: string
}

export interface RedPacketEntry extends Portion {
  at: number
  /** Negative when spent. */
  amount: number
  remark: string
}

export interface BuyingRecords {
  addresses: Address[]
  mealAddresses: MealAddress[]
  cartLines: CartLine[]
  /** Those of the last hour: a request that is repeated on its way comes soon. */
  cartTaps: CartTap[]
  coupons: Map<number, Coupon>
  packs: Map<number, Pack>
  heldCoupons: HeldCoupon[]
  firstCoupons: Map<number, FirstGenerationCoupon>
  firstCouponClaims: FirstCouponClaim[]
  orders: Order[]
  payments: Map<string, Payment>
  cases: Case[]
  redPacketEntries: RedPacketEntry[]
  /** The last id given to a record, or to a user. None is given twice. */
  lastId: number
}
