import type { Presale, Sku } from '@/contract/goods'
import { toCents, type Cents } from '../money'
import { startOfDay, flashSale, endOfDay, saleTime, type FlashSale } from './flashSale'
import { groupBuyEnd } from './groupBuy'
import type { GoodsRecord } from './record'

/** Purpose of the sheet. With `choose` an item is not sold as a group buy. */
export type BuyType = 'buy' | 'cart' | 'choose'

export const SOLD_OUT = '已售罄'

export type SheetAction = 'buy' | 'cart' | 'groupBuy' | 'boost'

interface Button<Does> {
  text: string
  /** Shown above the text of a button in the bar. */
  price?: Cents
  action: Does | null
  isOutlined?: boolean
  /** A dimmed button of the bar with an action still opens the sheet, where another SKU may be in stock. */
  isDimmed?: boolean
}

interface Terms {
  /** Price of one piece. For a presale with a deposit, the deposit. */
  price: Cents
  /** Price that is shown struck through; 0 for none. */
  reference: Cents
  label: string
  stock: number
  /** Maximum quantity per user; 0 for no limit. */
  limit: number
  takesCoupons?: boolean
  countdown?: { text: string; until: number }
  /** Query of the checkout for this kind of sale. Missing if the sheet opens another page. */
  order?: { presale?: 1 | 2; isBuy?: 0 | 1; is_original?: 1 }
}

export interface Offer extends Terms {
  kind: PriceKind
  /** Price of one piece in a normal purchase. */
  normal: Cents
  flash: FlashSale | null
  /** Buttons at the bottom of the page, and those of the sheet. */
  bar: Button<BuyType | 'boost'>[]
  sheet: Button<SheetAction>[]
}

interface Situation {
  goods: GoodsRecord
  now: number
  /** Missing if the offer is not for the sheet. */
  buyType?: BuyType
  flash: FlashSale | null
  normal: { price: Cents; reference: Cents }
}

interface Rule {
  applies(situation: Situation): boolean
  terms(situation: Situation): Terms
  bar(situation: Situation, terms: Terms): Offer['bar']
  sheet(situation: Situation, terms: Terms): Offer['sheet']
}

export const isPaidAtOnce = ({ price }: Presale) => !toCents(price.deposit)

const hasGroupBuy = ({ goods, now }: Situation) => now < groupBuyEnd(goods)

/** Stock of a SKU; 0 if it is hidden. */
const stockOf = ({ is_show, stock }: Sku) => (is_show === 2 ? 0 : stock || 0)

/** Whether the purpose of the sheet is `choose`, for a normal item without a group buy. */
const isOpenChoice = (situation: Situation) =>
  situation.buyType === 'choose' && situation.goods.is_nomal_virtual === 1 && !hasGroupBuy(situation)

const confirmButton = ({ buyType }: Situation, { stock }: Terms, word = '确定'): Offer['sheet'] => [
  { text: stock ? word : SOLD_OUT, action: buyType === 'cart' ? 'cart' : 'buy', isDimmed: !stock },
]

/** Stock of a presale without a limit. */
const UNLIMITED_STOCK = 9999

/** Kinds of sale by priority: if several apply, the first one counts. */
const rules = {
  presale: {
    applies: ({ goods }) => Boolean(goods.presale),
    terms({ goods, normal }) {
      const { price, total_sale, has_sale } = goods.presale!
      return {
        price: toCents(isPaidAtOnce(goods.presale!) ? price.price : price.deposit),
        reference: normal.reference,
        label: isPaidAtOnce(goods.presale!) ? '全款' : '定金',
        stock: total_sale ? Math.max(0, total_sale - has_sale) : UNLIMITED_STOCK,
        limit: goods.quota,
        order: { presale: isPaidAtOnce(goods.presale!) ? 1 : 2 },
      }
    },
    bar: ({ goods }, { stock }) => [
      { text: isPaidAtOnce(goods.presale!) ? '支付预售款' : '支付定金', action: 'buy', isDimmed: !stock },
    ],
    // A presale needs an order of its own, so it cannot be added to the cart.
    sheet: (situation, terms) =>
      situation.buyType === 'cart'
        ? [{ text: '预售商品请直接购买', action: null, isDimmed: true }]
        : confirmButton(situation, terms),
  },

  groupBuy: {
    applies: (situation) => hasGroupBuy(situation) && situation.buyType !== 'choose',
    terms: ({ goods, normal }) => ({
      price: toCents(goods.group_buy_price),
      reference: normal.price,
      label: '拼团购',
      stock: stockOf(goods.product),
      limit: goods.group_buy!.limit,
      countdown: { text: '距离拼团结束还剩', until: groupBuyEnd(goods) },
    }),
    bar({ goods, normal }, { price }) {
      const start = { text: '发起拼团', price, action: 'buy' as const }
      if (!goods.group_buy!.is_original) return [start]
      return [{ text: '单独购买', price: normal.price, action: 'choose', isOutlined: true }, start]
    },
    sheet: () => [{ text: '确定', action: 'groupBuy' }],
  },

  seckill: {
    applies: ({ flash }) => flash?.phase === 'open',
    terms: ({ flash, normal }) => ({
      price: flash!.price,
      reference: normal.price,
      label: '限时购',
      stock: flash!.stock,
      limit: flash!.limit,
      countdown: { text: '距结束', until: flash!.until },
      order: { isBuy: 1 },
    }),
    bar: (_, { stock }) => [{ text: stock ? '立即购买' : SOLD_OUT, action: 'buy', isDimmed: !stock }],
    sheet: (situation, terms) =>
      confirmButton(situation, terms, isOpenChoice(situation) ? '立即购买' : undefined),
  },

  boost: {
    applies: ({ goods, buyType }) => Boolean(goods.helping_activity_id) && !(buyType && goods.is_original),
    terms: ({ goods, normal }) => ({
      price: normal.price,
      reference: normal.reference,
      label: '助力价',
      stock: stockOf(goods.product),
      limit: 0,
    }),
    bar({ goods }) {
      const boost = { text: goods.sponsor_id ? '继续助力>>' : '立即购买', action: 'boost' as const }
      return goods.is_original ? [{ text: '原价购', action: 'choose', isOutlined: true }, boost] : [boost]
    },
    sheet: ({ goods }) => [{ text: goods.sponsor_id ? '继续助力>>' : '助力购', action: 'boost' }],
  },

  normal: {
    applies: () => true,
    terms(situation) {
      const { goods, normal, flash } = situation
      const isSoldNormally = flash?.phase === 'soldOut'
      return {
        ...normal,
        label: '',
        stock: isSoldNormally ? goods.product.origin_stock : stockOf(goods.product),
        limit: 0,
        takesCoupons: !hasGroupBuy(situation) && !goods.helping_activity_id,
        order: isSoldNormally ? { is_original: 1 } : { isBuy: 0 },
      }
    },
    bar({ goods, flash }) {
      if (goods.stock <= 0 && flash?.phase !== 'soldOut')
        return [{ text: SOLD_OUT, action: null, isDimmed: true }]
      const buy = { text: '立即购买', action: 'buy' as const }
      return canAddToCart(goods) ? [{ text: '加入购物车', action: 'cart', isOutlined: true }, buy] : [buy]
    },
    sheet(situation, terms) {
      if (!isOpenChoice(situation) || !canAddToCart(situation.goods)) return confirmButton(situation, terms)
      const isDimmed = !terms.stock
      return [
        { text: '加入购物车', action: 'cart', isOutlined: true, isDimmed },
        { text: isDimmed ? SOLD_OUT : '立即购买', action: 'buy', isDimmed },
      ]
    },
  },
} satisfies Record<string, Rule>

type PriceKind = keyof typeof rules

function canAddToCart(goods: GoodsRecord) {
  return goods.is_nomal_virtual === 1 && goods.can_add_cart !== 2
}

/**
 * Price of the SKU in a normal purchase. The activity price applies from the start of the first day to the end of the
 * last.
 */
function normalPrice({ goods, now }: { goods: GoodsRecord; now: number }) {
  const { price, mktprice, aprice } = goods.product
  const isActivity =
    goods.astatus === 2 && startOfDay(goods.astart_time) < now && now < endOfDay(goods.aend_time)
  return isActivity
    ? { price: toCents(aprice), reference: toCents(price) }
    : { price: toCents(price), reference: toCents(mktprice) }
}

/** How an item is sold at `now`. `buyType`: purpose of the sheet, if the offer is for the sheet. */
export function currentOffer(
  goods: GoodsRecord,
  now: number,
  buyType?: BuyType,
  flash = flashSale(goods.product, now),
): Offer {
  const situation: Situation = { goods, now, buyType, flash, normal: normalPrice({ goods, now }) }
  const [kind, rule] = Object.entries<Rule>(rules).find(([, one]) => one.applies(situation)) as [
    PriceKind,
    Rule,
  ]
  const terms = rule.terms(situation)
  const isOffSale = goods.marketable !== 1
  const bar = rule.bar(situation, terms)
  const sheet = rule.sheet(situation, terms)
  return {
    kind,
    ...terms,
    normal: situation.normal.price,
    flash,
    bar: isOffSale ? bar.map((button) => ({ ...button, action: null, isDimmed: true })) : bar,
    sheet: isOffSale ? sheet.map((button) => ({ ...button, isDimmed: true })) : sheet,
  }
}

/** Times in ms at which another offer begins or ends. */
export function offerChangeTimes(goods: GoodsRecord, now: number): number[] {
  const { seckill } = goods.product
  const sale = seckill?.seckill_id && saleTime(seckill, now)
  return [
    ...(goods.group_buy ? [groupBuyEnd(goods)] : []),
    ...(sale ? [sale.start, sale.end] : []),
    ...(goods.astatus === 2 ? [startOfDay(goods.astart_time), endOfDay(goods.aend_time)] : []),
  ]
}
