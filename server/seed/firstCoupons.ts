/*
 * Builds the first-generation coupons and the claims that the first user holds on some of them.
 * Short plans are expanded into full records, with dates worked out from the `now` that is passed
 * in, so the seed keeps the same mix of running and expired coupons whenever it is made. The
 * claims are derived from the same expansion, so both must be given the same `now` to agree on
 * dates.
 */
import type { CodedParam } from '../../src/contract/coupon'
import { timeToDate } from '../../src/domain/time'
import { claimFirstCoupon, type FirstGenerationCoupon } from '../buying/records'
import { merchantIds, seedMerchants, type MerchantName } from './merchants'
import { day } from '../time'

/**
 * A plan without `shop` gets merchant id 0, and one without `until` ends 60 days from today.
 */
interface Plan {
  id: number
  name: string
  shop?: MerchantName
  gives: CodedParam
  when: CodedParam[]
  notes?: string
  isForApp?: boolean
  /** Last day of the coupon, counted from today. */
  until?: number
}

/**
 * These helpers wrap a number in the coded form of the contract. `off` and `tenths` are used for
 * what a coupon gives, the others for its conditions.
 */
const off = (money: number): CodedParam => ({ code: 'ORDER_REDUCE', param: { money } })
/**
 * The discount is in tenths of the price still to pay: 9.5 stands for 九五折, or 95 percent.
 */
const tenths = (discount: number): CodedParam => ({ code: 'ORDER_DISCOUNT', param: { discount } })
const from = (money: number): CodedParam => ({ code: 'ORDER_FULL', param: { money } })
const pieces = (nums: number): CodedParam => ({ code: 'GOODS_NUMBER', param: { nums } })
const goods = (goods_id: string): CodedParam => ({ code: 'GOODS_IDS', param: { goods_id, nums: 1 } })
const all: CodedParam = { code: 'GOODS_ALL', param: {} }

/**
 * The ids are written out because `CLAIMED` refers to them. Changing one here without changing it
 * there drops or swaps a claim.
 */
const plans: Plan[] = [
  { id: 1, name: '老友满减券', gives: off(20), when: [from(200)], notes: '每笔订单限用一张。' },
  { id: 2, name: '老友九五折', gives: tenths(9.5), when: [all], isForApp: true },
  { id: 3, name: '双十一满减券', gives: off(10), when: [all], until: -30 },
  { id: 11, name: '听山窑茶器满减', shop: 'tingshan', gives: off(30), when: [from(300)] },
  {
    id: 12,
    name: '青釉提梁壶老客九折',
    shop: 'tingshan',
    gives: tenths(9),
    when: [goods('1001')],
    notes: '限听山青釉提梁壶。',
  },
  { id: 13, name: '一间茶事两件八八折', shop: 'yijian', gives: tenths(8.8), when: [pieces(2)] },
  { id: 14, name: '半亩丝满减', shop: 'banmu', gives: off(15), when: [from(150)] },
]

/** Ids of the coupons that the first user has claimed. */
const CLAIMED = [1, 2, 3, 11]

export function seedFirstCoupons(now: number): FirstGenerationCoupon[] {
  // Looking names up by id keeps the shop names equal to those of the seeded merchants. An id that
  // is not found gets the fallback name and does not fail.
  const names = new Map(seedMerchants().map(({ id, name }) => [id, name]))
  return plans.map(({ id, name, shop, gives, when, notes = '', isForApp, until = 60 }) => {
    const merchant_id = shop ? merchantIds[shop] : 0
    // The start is 90 days before the last day. The end is one unit before the day after it, so
    // the last day still counts in full. With the default of 60 the coupon runs from day -30
    // through day 60; with -30 it ran from day -120 and has already expired.
    const [start_time, end_time] = [day(now, until - 90), day(now, until + 1) - 1]
    return {
      id,
      name,
      merchant_id,
      merchant: { name: names.get(merchant_id) ?? '' },
      is_app: isForApp ? 1 : 0,
      stime: timeToDate(start_time, true),
      etime: timeToDate(end_time, true),
      start_time,
      end_time,
      remark: notes,
      result_params: [gives],
      condition_params: when,
    }
  })
}

export const seedFirstCouponClaims = (now: number) =>
  seedFirstCoupons(now)
    .filter(({ id }) => CLAIMED.includes(id))
    .map((coupon) => claimFirstCoupon(1, coupon))
