import { OrderSource, OrderType } from '@/contract/codes'
import type { OrderRequest } from '@/contract/v2order'
import { toCents, type Cents, type Yuan } from '../money'
import type { OrderRow } from './orderList'

export interface Discounts {
  shop: boolean
  platform: boolean
  redPacket: boolean
}

type Query = Record<string, string | undefined>

/** Properties of a purchase that decide on the sections of the checkout, its amounts and its request. */
interface PurchaseKind {
  /** `order_type` of the request. */
  type: number
  /** Whether the rows are cart lines. These have their own delivery methods and leave the cart with the order. */
  isCart: boolean
  /** False if the receiver of a gift will enter the address. */
  asksAddress: boolean
  /** Discounts that can be used if the server allows them. */
  discounts: Discounts
  /** Whether discounts are hidden until the server has replied which ones are allowed. */
  isLimited: boolean
  /** Whether freight, if there is any, is paid now, with the balance, or never. */
  freight: 'now' | 'later' | 'free'
  /** Whether only a part of the price is paid now. */
  isDeposit: boolean
  /** Text that the user can enter: a message to the shop, or a wish for the receiver of a gift. */
  textKind: 'memo' | 'blessing' | ''
  /** Text below the title bar. */
  notice: string
  /** Whether the list of amounts ends with the amount to pay. */
  hasTotal: boolean
  /** Name of the amount beside the button, where it is not the usual one. */
  payableLabel?: string
  /** Invoice to send if the buyer has chosen none. If both are missing, the request has no invoice fields. */
  noInvoice?: Record<string, never>
  /** Additional fields of the request. */
  fields(rows: OrderRow[]): Partial<OrderRequest>
}

export const NO_DISCOUNTS: Discounts = { shop: false, platform: false, redPacket: false }

const usual: PurchaseKind = {
  type: OrderType.normal,
  isCart: false,
  asksAddress: true,
  discounts: { shop: true, platform: true, redPacket: true },
  isLimited: false,
  freight: 'now',
  isDeposit: false,
  textKind: 'memo',
  notice: '',
  hasTotal: true,
  fields: () => ({}),
}

interface Row extends Partial<PurchaseKind> {
  /** Whether the query of the checkout is for this kind. */
  matches(query: Query): unknown
}

/** Kinds of purchases, with their differences from a normal one. The first that matches the query is used. */
const kinds = {
  cart: { matches: ({ type }) => type === 'gouwuche', isCart: true },
  flashSale: {
    matches: ({ isBuy }) => isBuy === '1',
    type: OrderType.flashSale,
    isLimited: true,
    freight: 'free',
  },
  boost: {
    matches: ({ is_help }) => is_help,
    type: OrderType.boost,
    discounts: { ...NO_DISCOUNTS, redPacket: true },
    textKind: '',
    hasTotal: false,
  },
  groupBuy: {
    matches: ({ team }) => team,
    type: OrderType.groupBuy,
    discounts: { ...NO_DISCOUNTS, redPacket: true },
    freight: 'free',
    notice: '有效期未拼团成功,系统将自动退款',
    payableLabel: '实付：',
    noInvoice: {},
    fields: ([first]) => ({ params: JSON.stringify(first?.team ?? {}) }),
  },
  gift: {
    matches: ({ is_gift }) => is_gift,
    type: OrderType.gift,
    asksAddress: false,
    textKind: 'blessing',
    notice: '支付成功后分享至好友，如逾期则订单自动退款',
  },
  points: {
    matches: ({ from }) => from === 'integral',
    discounts: NO_DISCOUNTS,
    textKind: '',
    hasTotal: false,
    fields: ([first]) => ({ award_id: first?.award_id, is_use_point: 1 }),
  },
  presale: { matches: ({ presale }) => presale === '1', discounts: NO_DISCOUNTS },
  deposit: {
    matches: ({ presale }) => presale === '2',
    discounts: NO_DISCOUNTS,
    freight: 'later',
    isDeposit: true,
  },
  /** Goods of a flash sale at their normal price. */
  original: { matches: ({ is_original }) => is_original === '1', fields: () => ({ is_original: 1 }) },
} satisfies Record<string, Row>

export interface Purchase extends PurchaseKind {
  name: keyof typeof kinds | 'normal'
  /** Place where the item was found, such as a film or a live room. */
  source?: { type: number; id: string }
  isFromPlayer: boolean
  /** Price of the goods in a boost. */
  price?: Cents
}

const NO_EXTRAS: Partial<PurchaseKind> = { discounts: NO_DISCOUNTS, textKind: '', hasTotal: false }

/** By the query's `target_type`. Any other value counts as a live room. */
const SOURCES: Record<string, number> = {
  video: OrderSource.video,
  shopwindow: OrderSource.shopWindow,
  sample: OrderSource.sample,
  found: OrderSource.imagePost,
}

/** Reads the purchase from the query of the checkout. `boost`: the price that the user's friends helped to reach. */
export function readPurchase(query: Query, boost?: { help_price: Yuan } | null): Purchase {
  const { target_type, target_id = '', discount_type } = query
  const [name, kind] = Object.entries<Row>(kinds).find(([, { matches }]) => matches(query)) ?? ['normal', {}]
  return {
    ...usual,
    ...kind,
    ...(discount_type === '0' && (name === 'groupBuy' ? { discounts: NO_DISCOUNTS } : NO_EXTRAS)),
    name: name as Purchase['name'],
    isFromPlayer: target_type === 'player',
    ...(target_type && { source: { type: SOURCES[target_type] ?? OrderSource.live, id: target_id } }),
    ...(name === 'boost' && { price: toCents(boost?.help_price ?? 0) }),
  }
}
