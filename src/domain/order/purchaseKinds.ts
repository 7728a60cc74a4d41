import { OrderSource, OrderType } from '@/contract/codes'
import type { OrderRequest } from '@/contract/v2order'
import { toCents, type Cents, type Yuan } from '../money'
import type { OrderRow } from './handOff'

export interface Discounts {
  shop: boolean
  platform: boolean
  redPacket: boolean
}

type Query = Record<string, string | undefined>

/** What order confirmation goes by: the blocks it shows, the amounts, the request. */
interface PurchaseKind {
  /** `order_type` of the request. */
  type: number
  /** The rows are lines of the cart: each keeps its own way of delivery and leaves the cart with the order. */
  isCart: boolean
  /** False: it goes to an address that its receiver will tell. */
  asksAddress: boolean
  /** What can be taken off, as far as the server agrees. */
  discounts: Discounts
  /** The server may allow less of them. They have no place on the page before it has answered. */
  isLimited: boolean
  /** Due now, with the balance, or never. */
  freight: 'now' | 'later' | 'free'
  /** Only a part of the price is due now, and it is not given back. */
  isDeposit: boolean
  /** The shopper's words: to the shop, or to the receiver of a gift. */
  words: 'memo' | 'blessing' | ''
  /** Told above everything else. */
  notice: string
  /** False: the amount to pay stands beside the button only. */
  hasTotal: boolean
  /** Name of the amount beside the button, where it is not the usual one. */
  payableLabel?: string
  /** Sent when no invoice was chosen. Without it the request has no invoice fields then. */
  noInvoice?: Record<string, never>
  /** What else the request says. */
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
  words: 'memo',
  notice: '',
  hasTotal: true,
  fields: () => ({}),
}

interface Row extends Partial<PurchaseKind> {
  /** Whether the page was opened for it. */
  isMeant(query: Query): unknown
}

/** The ways of buying, by what sets each apart from buying at once. The first that is meant counts. */
const kinds = {
  cart: { isMeant: ({ type }) => type === 'gouwuche', isCart: true },
  flashSale: {
    isMeant: ({ isBuy }) => isBuy === '1',
    type: OrderType.flashSale,
    isLimited: true,
    freight: 'free',
  },
  boost: {
    isMeant: ({ is_help }) => is_help,
    type: OrderType.boost,
    discounts: { ...NO_DISCOUNTS, redPacket: true },
    words: '',
    hasTotal: false,
  },
  groupBuy: {
    isMeant: ({ team }) => team,
    type: OrderType.groupBuy,
    discounts: { ...NO_DISCOUNTS, redPacket: true },
    freight: 'free',
    notice: '有效期未拼团成功,系统将自动退款',
    payableLabel: '实付：',
    noInvoice: {},
    fields: ([first]) => ({ params: JSON.stringify(first?.team ?? {}) }),
  },
  gift: {
    isMeant: ({ is_gift }) => is_gift,
    type: OrderType.gift,
    asksAddress: false,
    words: 'blessing',
    notice: '支付成功后分享至好友，如逾期则订单自动退款',
  },
  points: {
    isMeant: ({ from }) => from === 'integral',
    discounts: NO_DISCOUNTS,
    words: '',
    hasTotal: false,
    fields: ([first]) => ({ award_id: first?.award_id, is_use_point: 1 }),
  },
  presale: { isMeant: ({ presale }) => presale === '1', discounts: NO_DISCOUNTS },
  deposit: {
    isMeant: ({ presale }) => presale === '2',
    discounts: NO_DISCOUNTS,
    freight: 'later',
    isDeposit: true,
  },
  /** Goods of a flash sale at their normal price. */
  original: { isMeant: ({ is_original }) => is_original === '1', fields: () => ({ is_original: 1 }) },
} satisfies Record<string, Row>

/** One purchase: its kind, and where it comes from. */
export interface Purchase extends PurchaseKind {
  name: keyof typeof kinds | 'normal'
  /** The video, post, live room … it is sold from. */
  source?: { type: number; id: string }
  isFromPlayer: boolean
  /** What all the goods cost together, where that is not the sum of their prices. */
  price?: Cents
}

/** Nothing comes off, whatever the way of buying: the price was agreed elsewhere. */
const BARE: Partial<PurchaseKind> = { discounts: NO_DISCOUNTS, words: '', hasTotal: false }

/** By the query's `target_type`. Any other stands for a live room. */
const SOURCES: Record<string, number> = {
  video: OrderSource.video,
  shopwindow: OrderSource.shopWindow,
  sample: OrderSource.sample,
  found: OrderSource.imagePost,
}

/** Reads what order confirmation was opened for. `boost` is the price that friends helped to reach. */
export function readPurchase(query: Query, boost?: { help_price: Yuan } | null): Purchase {
  const { target_type, target_id = '', discount_type } = query
  const [name, kind] = Object.entries<Row>(kinds).find(([, { isMeant }]) => isMeant(query)) ?? ['normal', {}]
  return {
    ...usual,
    ...kind,
    ...(discount_type === '0' && (name === 'groupBuy' ? { discounts: NO_DISCOUNTS } : BARE)),
    name: name as Purchase['name'],
    isFromPlayer: target_type === 'player',
    ...(target_type && { source: { type: SOURCES[target_type] ?? OrderSource.live, id: target_id } }),
    ...(name === 'boost' && { price: toCents(boost?.help_price ?? 0) }),
  }
}
