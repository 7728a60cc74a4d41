import type { FirstCoupon } from '../../src/contract/coupon'
import type { CouponDefinition } from '../../src/contract/v2coupon'
import { ClaimStatus } from '../../src/domain/order/claimStatus'
import type { Keys } from '../cards/records'
import type { FoodLine, Meal } from '../food/records'
import type { BookedRoom } from '../hotel/records'
import type { Portion, Spent } from '../expiry'

/** Records of buying. Amounts are in cents, times in Unix seconds, except in fields of the contract. */

export interface Address {
  id: number
  userId: number
  areaId: number
  address: string
  name: string
  mobile: string
  isDefault: boolean
}

export interface MealAddress {
  id: number
  userId: number
  /** Name of the place on the map. */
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
  shipMethod: DeliveryMethod
  storeId: number
  /** Id of the add-on activity whose price applies; 0 for an ordinary line. */
  addOnOf: number
}

type CartChoice = Pick<CartLine, 'userId' | 'skuId' | 'addOnOf' | 'shipMethod' | 'storeId'>

/** Whether the cart keeps the pieces of both in one line. */
export const isSameLine = (one: CartChoice, other: CartChoice) =>
  one.userId === other.userId &&
  one.skuId === other.skuId &&
  one.addOnOf === other.addOnOf &&
  one.shipMethod === other.shipMethod &&
  one.storeId === other.storeId

/** A request that is done, with its result. */
interface Tap {
  userId: number
  id: string
  reply: unknown
  at: number
}

export interface Coupon extends Omit<CouponDefinition, 'start_time' | 'expired_time'> {
  from: number
  until: number
  /** Whether users find it among the coupons on offer, and can claim it with `v2coupon.getcoupon`. */
  isListed: boolean
}

export interface HeldCoupon {
  id: number
  userId: number
  couponId: number
  from: number
  until: number
  /** The order that uses the coupon. */
  orderId?: string
  /** The order of the coupon pack that contained it. */
  packOrderId?: string
}

/** The record of the contract, without the field that depends on the user. */
export type FirstGenerationCoupon = Omit<FirstCoupon, 'is_get'>

export interface FirstCouponClaim {
  userId: number
  couponId: number
  /** Dates of the coupon when it was claimed. Those of the coupon on offer move each day. */
  dates: Pick<FirstGenerationCoupon, 'stime' | 'etime' | 'start_time' | 'end_time'>
}

export const claimFirstCoupon = (
  userId: number,
  { id, stime, etime, start_time, end_time }: FirstGenerationCoupon,
): FirstCouponClaim => ({ userId, couponId: id, dates: { stime, etime, start_time, end_time } })

export interface Pack {
  id: number
  name: string
  image: string
  /** SKU id of the pack in orders. */
  productId: number
  merchantId: number
  price: number
  from: number
  until: number
  isOnSale: boolean
  couponIds: number[]
}

/** One of `Delivery`. */
export type DeliveryMethod = 1 | 2 | 3 | 5 | 6 | 8 | 9 | 13

export type SupplyName = 'stock' | 'flashSale' | 'servings' | 'pointOffer' | 'presale' | 'rooms'

/** Units of one supply that an ordered piece uses. */
export interface SupplyUnits {
  from: SupplyName
  id: number
  units: number
}

/** Copies the name, picture and price of the goods, so that later changes do not affect the order. */
export interface OrderLine {
  id: number
  skuId: number
  goodsId: number
  name: string
  image: string
  /** Details of the goods, such as the chosen colour and size. */
  spec: string
  price: number
  nums: number
  takes: SupplyUnits[]
  isAddOn: boolean
  /**
   * Discounts on the whole line, by coupons of the shop, platform coupons and the red packet. `shopOff` also reduces
   * the price of subscription deliveries, and of replacements for goods whose deposit took off more than was paid.
   */
  shopOff: number
  platformOff: number
  redPacketOff: number
  /** The SKU that the user has returned for this one, if it was another. */
  returnedSkuId?: number
  /** Pieces with an open or settled after-sales claim, except for cancellations. */
  claimed: number
  /** The line of the cart that the pieces came from, for example to restore it if the order is not paid. */
  cartLine?: CartLine
  /** Packing costs of all pieces of a dish. */
  packing?: number
  /**
   * `cartId`: id of the line in the food cart. `batch`: number of the order at the table. `cartLine`: that line, to
   * restore it if the order is replaced.
   */
  dish?: { cartId: number; batch: number; cartLine?: FoodLine }
}

/** The same in all new lines: no discounts and no claims. Add-ons overwrite `isAddOn`. */
export const NEW_LINE = { isAddOn: false, shopOff: 0, platformOff: 0, redPacketOff: 0, claimed: 0 }

export interface Invoice {
  type: number
  title: string
  code: string
  email: string
}

/** Goods that a clerk handed over against the code: the number of pieces by line id. */
export interface CodeUse {
  id: number
  at: number
  pieces: Record<number, number>
  /** Missing if the clerk is not known. */
  clerkId?: number
  /** Set when the clerk has undone the collection, so that these pieces can be collected again. */
  isRevoked?: true
}

/** Delivery data of goods that are shipped, collected in a store or handed over as cards. */
export interface GoodsRecord {
  store?: { id: number; mobile: string; code: string; uses: CodeUse[] }
  parcel?: { company: string; number: string; at: number }
  cards: Keys[]
  /** When receipt is confirmed automatically, and whether the user has already put that off. */
  receiveUntil: number
  isExtended: boolean
}

/** Terms of the presale when the order was placed. */
interface PresaleRecord {
  /** 0 if the full price is paid at once. */
  deposit: number
  /** Amount that the deposit takes off the price. It can be more than the deposit. */
  counts: number
  from: number
  until: number
  balanceFrom: number
  balanceUntil: number
  shipsBy: number
}

/** Records that only some kinds of order have in each part. Add the record of a new kind here. */
interface PartContents {
  goods?: GoodsRecord
  meal?: Meal
  stay?: BookedRoom
}

/** Fields that only some kinds of order have. */
interface OrderContents {
  boostId?: number
  presale?: PresaleRecord
  /** Team of a group buy. The `id` of a new team is 0 until its first payment starts. */
  team?: { id: number; number: number; price: number; isNew: boolean }
  gift?: { receiverId: number; at: number }
  /** Price in points, and the entries that they were spent from. */
  points?: number
  pointsFrom?: Spent[]
}

/** The lines of an order that one shop delivers together. */
export interface OrderPart extends PartContents {
  /** Order number of the part. The only part of an order has the number of the order. */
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
  /** `changedAt` before the evaluation, which changes it. */
  receivedAt?: number
  cancelReason: string
  isDeleted: boolean
}

/** A payment that the order requires. Most orders have one; a presale can have a deposit and a balance. */
export interface Due {
  amount: number
  from: number
  /** When the order is cancelled if this is not paid; 0 for never. */
  until: number
  /** 0 until it is paid. */
  paidAt: number
}

/**
 * Fields of all orders: number, owner, amounts, payments, time limits, coupons and red packet. Fields of single kinds
 * are in `OrderContents` and `PartContents`.
 */
export interface Order extends OrderContents {
  id: string
  userId: number
  /** One of `OrderType`. */
  type: number
  at: number
  /** Identifies the purchase, so that a repeated request does not place a second order. */
  purchase: { startedAt: number; content: string }
  parts: OrderPart[]
  address: Omit<Address, 'userId' | 'isDefault'> | null
  couponIds: number[]
  redPacket: number
  /** Entries that the red packet was spent from, without the amounts that were refunded. */
  redPacketFrom?: Spent[]
  /** In the order in which they have to be paid. */
  dues: Due[]
  /** When everything was paid; 0 until then. */
  paidAt: number
  paymentCode: string
  /**
   * Set when the unpaid order was cancelled for the `closeReason` of its kind, or because its balance was not paid. The
   * user gets a notice.
   */
  isLost?: true
  /** Place where the user found the goods, and the seller who earns commission. */
  source?: { type: number; id: number; sellerId?: number }
  /** Number of the order part whose goods these replace. */
  exchangedFrom?: string
}

export interface Payment {
  id: string
  orderId: string
  code: string
  amount: number
  isPaid: boolean
  /** Set when the order did not accept the payment, which was then refunded. */
  isReturned?: true
}

export interface ClaimStep {
  /** One of `Step` in ./claims. */
  process: number
  /** One of `Role` in ./claims. */
  role: number
  name: string
  at: number
  content: Record<string, string | number>
}

/** Amount paid for pieces of a line, in money and from the red packet. */
export interface PaidShare {
  paid: number
  redPacket: number
}

/** An after-sales claim. */
export interface Claim {
  id: string
  userId: number
  partId: string
  /** One of `ClaimType`. */
  type: number
  reason: string
  items: {
    lineId: number
    nums: number
    reason: string
    remark: string
    images: string[]
    /** Id of the `CodeUse` in which the pieces were collected; missing if they were not. */
    useId?: number
  }[]
  /**
   * Amounts paid for the claimed pieces, by line id. Calculated when the claim is made, because the user sees them
   * then.
   */
  shares: Record<number, PaidShare>
  /** Only for an exchange: ids of the SKUs to send instead of the returned ones, by line id. */
  wantedSkus?: Record<number, number>
  /** One of `ClaimStatus`. */
  status: number
  /** One of `Process` in ./claims. */
  process: number
  at: number
  /** When the current step ends automatically. */
  stepUntil: number
  parcel?: { company: string; number: string; at: number }
  steps: ClaimStep[]
  /** The result: the refunded amount, or the number of the order with the replacement. */
  refund?: number
  replacement?: string
}

export const isOpenOrDone = ({ status }: Claim) => status === ClaimStatus.open || status === ClaimStatus.done

export interface RedPacketEntry extends Portion {
  at: number
  /** Negative when spent or expired. */
  amount: number
  remark: string
  /** Set when the user has paid with the amount before, and gets it back. */
  isReturned?: true
}

export interface BuyingRecords {
  addresses: Address[]
  mealAddresses: MealAddress[]
  cartLines: CartLine[]
  /** Latest taps, to recognise repeated requests. */
  taps: Tap[]
  coupons: Map<number, Coupon>
  packs: Map<number, Pack>
  heldCoupons: HeldCoupon[]
  firstCoupons: Map<number, FirstGenerationCoupon>
  firstCouponClaims: FirstCouponClaim[]
  orders: Order[]
  payments: Map<string, Payment>
  claims: Claim[]
  redPacketEntries: RedPacketEntry[]
  /** Latest of the ids that are counted up for new records and users. */
  lastId: number
}
