import { OrderStatus } from '../../../src/contract/codes'
import { sum } from '../../../src/domain/money'
import { refuse } from '../../call'
import { sellerOf } from '../../live/sellers'
import { store } from '../../store'
import { postalAddress } from '../addresses'
import { applyCoupons, applyRedPacket } from '../discounts'
import { readIds } from '../input'
import { changeStatus, partAmount, paymentDeadline, type Plan } from '../orders'
import type { Order } from '../records'
import {
  addFreight,
  checkDelivery,
  linesOf,
  orderLine,
  readDraft,
  findUndeliverable,
  type DraftLine,
  type DraftShop,
  type ReadTerms,
} from './draft'
import { advancePart, countClaimable, isOfGoods, describePart } from './goodsPart'
import type { OrderInput, OrderKind, OrderDescription } from './kind'

/**
 * Rules in which one way of selling goods differs from others. For further differences, override methods of the kind
 * that `goodsKind` returns.
 */
interface GoodsRules {
  /** Price, limits and supplies of a SKU. Can refuse goods that are not sold this way. */
  terms: ReadTerms
  /** Refuses lines that cannot be ordered this way. */
  check?(lines: DraftLine[], input: OrderInput): void
  hasNoCoupons?: true
  hasNoRedPacket?: true
  isShippedFree?: true
  /** The receiver enters the address after the payment. */
  isAddressLater?: true
  /** Adds further fields to the order, or changes its payments. */
  complete?(plan: Plan, lines: DraftLine[], input: OrderInput): Plan
  /** Earliest time to ship goods or to create codes and cards; Infinity while something else has to happen first. */
  readyAt?(order: Order): number
  advance?(order: Order, now: number): void
  /** Reply fields in which this kind differs from others. */
  ownFields?(order: Order, now: number): OrderDescription
}

/** Returns a kind of order for goods that are shipped, collected in a store or handed over as cards. */
export function goodsKind(rules: GoodsRules): OrderKind {
  function advance(order: Order, now: number) {
    rules.advance?.(order, now)
    const readyAt = rules.readyAt?.(order) ?? 0
    for (const part of order.parts.filter(isOfGoods)) advancePart(order, part, readyAt, now)
  }

  return {
    plan: (input) => createPlan(rules, input),
    preview(input) {
      const coupons = rules.hasNoCoupons ? 0 : 1
      return {
        jd_api_check: findUndeliverable(readValidDraft(rules, input)),
        is_seckill: rules.hasNoCoupons ? 1 : 0,
        platform_coupon: coupons,
        store_coupon: coupons,
        redpacket: rules.hasNoRedPacket ? 0 : 1,
      }
    },
    afterPayment(order, now) {
      for (const { goodsId, nums } of order.parts.flatMap(({ lines }) => lines)) {
        const goods = store.goods.get(goodsId)
        if (goods) goods.sold += nums
      }
      for (const part of order.parts) changeStatus(part, OrderStatus.toShip, now)
      advance(order, now)
    },
    advance,
    describeOrder(order, part, now) {
      const description: OrderDescription = isOfGoods(part) ? describePart(order, part, now) : {}
      const { part: partFields, details, ...own } = rules.ownFields?.(order, now) ?? {}
      return {
        ...description,
        ...own,
        part: { ...description.part, ...partFields },
        details: { ...description.details, ...details },
      }
    },
    claimablePieces: countClaimable,
    isCancellable: (_order, part) => part.status === OrderStatus.toShip,
  }
}

function readValidDraft({ terms, check }: GoodsRules, input: OrderInput) {
  const draft = readDraft(input, terms)
  check?.(linesOf(draft), input)
  return draft
}

function sourceOf({ request, user }: OrderInput): Pick<Plan, 'source'> {
  const type = Number(request.source_type)
  if (!type) return {}
  const id = Number(request.source_type_id) || 0
  return { source: { type, id, sellerId: sellerOf(type, id, user) } }
}

function createPlan(rules: GoodsRules, input: OrderInput): Plan {
  const { request, now, type } = input
  const draft = readValidDraft(rules, input)
  checkDelivery(draft, !!rules.isAddressLater)
  if (!rules.isShippedFree) addFreight(draft)
  const platform = readIds(request.platform_coupon_ids)
  if (rules.hasNoCoupons && [...platform, ...draft.shops.flatMap(({ coupons }) => coupons)].length)
    refuse('优惠券不可用，请重新选择')
  const couponIds = applyCoupons(draft, platform, input)
  const redPacket = request.is_use_red_pck && !rules.hasNoRedPacket ? applyRedPacket(draft, input) : 0
  const parts = draft.shops.flatMap(splitByDelivery)
  const amount = Math.max(sum(parts.map(partAmount)), 1)
  const plan = {
    type,
    parts,
    address: draft.address && postalAddress(draft.address),
    couponIds,
    redPacket,
    ...sourceOf(input),
    dues: [{ amount, from: 0, until: paymentDeadline(now), paidAt: 0 }],
  }
  return rules.complete?.(plan, linesOf(draft), input) ?? plan
}

/**
 * Divides the goods of a shop by delivery method, store and the number of the person who collects them: each part has
 * one status and at most one collection code. The first part has the freight, so parcels come first.
 */
function splitByDelivery({ merchantId, lines, freight, memo, invoice }: DraftShop): Plan['parts'] {
  const deliveryOf = ({ way, store }: DraftLine) => JSON.stringify([way, store])
  const deliveries = [...new Set(lines.map(deliveryOf))].sort()
  return deliveries.map((delivery, index) => {
    const own = lines.filter((line) => deliveryOf(line) === delivery)
    const { way, store: collected } = own[0]!
    return {
      merchantId,
      way,
      lines: own.map(orderLine),
      freight: index ? 0 : freight,
      memo,
      invoice,
      goods: {
        ...(collected && { store: { ...collected, code: '', uses: [] } }),
        cards: [],
        receiveUntil: 0,
        isExtended: false,
      },
    }
  })
}
