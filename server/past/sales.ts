/*
 * Seeds sales that earn the anchor commission, and the settlements requested for it. The purchases
 * are all made and advanced to `now` first; then the requests are replayed from the oldest to the
 * latest, and `advanceSettlements` carries on those that were not refused.
 */
import { OrderSource } from '../../src/contract/codes'
import { SettlementStatus } from '../../src/domain/live/bill'
import { advanceOrders } from '../buying/dueChanges'
import { advanceSettlements, decideSettlement, requestSettlement } from '../live/settlements'
import { ANCHOR_ID, latestRoomId } from '../seed/selling'
import { findUser } from '../store'
import { DAY, daysAgo } from '../time'
import { buy } from './orders'

/** Purchases that earn commission for the seeded anchor. */
const purchases: [daysAgo: number, buyer: number, skuId: number, nums: number, byWindow?: true][] = [
  [100, 41, 230501, 2],
  [96, 43, 110301, 1],
  [93, 46, 220201, 1],
  [90, 41, 110201, 2],
  [78, 46, 212101, 3],
  [74, 43, 170101, 1, true],
  [70, 41, 230601, 1],
  [55, 46, 110301, 4],
  [48, 43, 230501, 24],
  [41, 41, 110401, 3, true],
  [36, 46, 230101, 1],
  [32.6, 43, 220801, 1],
  [32.1, 41, 230301, 2, true],
  [31.6, 46, 230501, 1],
  [19, 41, 110201, 1],
  [8, 43, 220401, 2],
  [2, 46, 230601, 1],
  [0.1, 41, 110301, 1],
]

/**
 * Settlements that the anchor has requested. Commission that came due after the last settlement can still be settled.
 */
const settlements: [daysAgo: number, refusal?: string][] = [
  [60],
  [40, '收款账户正在核验，请于两天后重新发起结算。'],
  [37],
  [2],
]

export function seedSales(now: number) {
  const person = (id: number) => findUser(id)!
  for (const [days, buyer, skuId, nums, byWindow] of purchases) {
    // The source ties a sale to the anchor: by their id for the shop window, or by a live room
    // chosen from the age of the purchase.
    const source = byWindow
      ? { source_type: OrderSource.shopWindow, source_type_id: String(ANCHOR_ID) }
      : { source_type: OrderSource.live, source_type_id: String(latestRoomId(days)) }
    // The id of the buyer also serves as the id of their address.
    buy({ goods: [[skuId, nums]], isPaid: true, addressId: buyer, source }, person(buyer), daysAgo(now, days))
  }
  advanceOrders(now)
  for (const [days, refusal] of settlements) {
    const at = daysAgo(now, days)
    const settlement = requestSettlement(person(ANCHOR_ID), at)!
    // Refused a day after the request. The one from 40 days ago is thus decided 39 days ago,
    // before the next request, 37 days ago.
    if (refusal) decideSettlement(settlement, SettlementStatus.refused, refusal, at + DAY)
  }
  advanceSettlements(now)
}
