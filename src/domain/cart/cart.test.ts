import { describe, expect, test } from 'vitest'
import type { CartItem, CartProduct } from '@/contract/cart'
import type { CouponDefinition, OfferedCoupon, UserCoupon } from '@/contract/v2coupon'
import { couponText } from '../coupon/text'
import { areAllSelected, cartShops, cartTotals, linesOf, selectedLines, selectionChange } from './cart'
import { revealShopCoupons, topUpCoupon } from './coupons'

type Fields = Partial<Omit<CartItem, 'products'>> & { products?: Partial<CartProduct> }

function item(id: number, day: number, { products, ...fields }: Fields = {}): CartItem {
  return {
    id,
    nums: 1,
    is_select: 1,
    marketable: 1,
    is_markup_sku: 0,
    markup_id: 0,
    ctime: `2024-05-${10 + day} 10:00:00`,
    products: {
      goods_id: id,
      merchant_id: 3,
      admin_goods_cat_id: 7,
      price: 10,
      stock: 3,
      is_show: 1,
      ...products,
    },
    ...fields,
  } as CartItem
}
const load = (...list: CartItem[]) =>
  cartShops({ list, markupbuy_acts: { 7: { rule_result: '已满足', action_name: '去换购', action: 2 } } })
const ids = (shops: ReturnType<typeof cartShops>) => shops.map((shop) => shop.children.map((line) => line.id))
const addOn = (fields: Fields = {}): Fields => ({ is_markup_sku: 1, markup_id: 7, is_select: 0, ...fields })

describe('the order of the cart', () => {
  test('sorts shops by their oldest line and lines by their own time, the newest first', () => {
    const other = { products: { merchant_id: 9 } }
    expect(ids(load(item(1, 1), item(2, 5), item(3, 2, other), item(4, 4, other)))).toEqual([
      [4, 3],
      [2, 1],
    ])
    expect(ids(load(item(1, 1, other), item(2, 1)))).toEqual([[2], [1]])
  })

  test('puts add-on groups first, and their goods before their add-ons', () => {
    const shops = load(
      item(1, 9),
      item(2, 8, { markup_id: 12 }),
      item(3, 7, addOn()),
      item(4, 6, { markup_id: 7 }),
    )
    expect(ids(shops)).toEqual([[4, 3, 2, 1]])
    expect(shops[0]!.children[0]!.markupbuy_act).toMatchObject({ id: 7, r_index: 1, all_index: 2, action: 2 })
  })
})

test.each<[string, Fields, string, boolean]>([
  ['An available item can be selected', {}, '', true],
  ['A quantity above the stock locks the line', { nums: 5 }, 'short', false],
  ['A sold-out item is locked', { products: { stock: 0 } }, 'soldOut', false],
  ['An item that is off sale is locked', { marketable: 2 }, 'offSale', false],
  [
    'An item in a flash sale is locked',
    { products: { activity_info: { activity: 'time_limited' } } },
    'activity',
    false,
  ],
  ['An add-on whose condition is met is selected', addOn({ can_buy: 1 }), '', true],
  ['An add-on whose condition is not met is not selected', addOn({ can_buy: 0, is_select: 1 }), '', false],
])('%s', (_what, fields, lock, isRound) => {
  expect(linesOf(load(item(1, 1, fields)))[0]).toMatchObject({ lock, isRound })
})

test('ignores locked lines and add-ons when all lines are selected', () => {
  const lines = linesOf(
    load(item(1, 4), item(2, 3, { is_select: 0 }), item(3, 2, { nums: 9 }), item(4, 1, addOn())),
  )
  expect(areAllSelected(lines)).toBe(false)
  expect(selectionChange(lines, true)).toEqual({ ids: [1, 2], value: 1 })
  expect(selectionChange(lines, false)).toEqual({ ids: [1, 2, 3], value: 0 })
  expect(areAllSelected(lines.filter((line) => line.id > 2))).toBe(false)
})

test('includes add-ons in the totals, and charges at least one cent', () => {
  const selected = selectedLines(
    load(item(1, 1, { nums: 2 }), item(2, 1, addOn({ can_buy: 1, products: { price: '0.10' } }))),
  )
  expect(cartTotals(selected, 500)).toEqual({ goods: 2010, discount: 500, total: 1510 })
  expect(cartTotals(selected, 2010).total).toBe(1)
  expect(cartTotals([], 0).total).toBe(0)
})

describe('coupons in the cart', () => {
  const offer = (id: number, merchant_id: number, yuan: number, fields: Partial<OfferedCoupon> = {}) =>
    ({
      id,
      merchant_id,
      scope_limit_type: merchant_id ? 7 : 1,
      discount_condition: yuan * 100,
      discount_num: 550,
      ...fields,
    }) as OfferedCoupon
  const own = (coupon: CouponDefinition) => ({ coupon }) as UserCoupon
  const [shop] = load(item(1, 1))
  const [line] = shop!.children
  const NOON = new Date(2024, 4, 20, 12).getTime()
  const named = (...offers: OfferedCoupon[]) =>
    revealShopCoupons(offers, NOON)(line!).map((coupon) => coupon.id)

  test('show the lowest threshold of the platform and of the shop', () => {
    expect(named(offer(1, 3, 90), offer(2, 3, 50), offer(3, 0, 200), offer(4, 0, 100))).toEqual([4, 2])
    expect(named(offer(1, 3, 90), offer(2, 3, 50), offer(3, 3, 70), offer(4, 8, 1))).toEqual([2, 3])
    const inTheEvening = { day_start_time: '20:00:00', day_end_time: '23:59:59' }
    expect(named(offer(1, 0, 100, inTheEvening), offer(2, 0, 200))).toEqual([2])
  })

  test('suggest the user’s category coupon with the lowest threshold', () => {
    const held = [300, 100].map((yuan, id) =>
      own(offer(id, 0, yuan, { scope_limit_type: 2, scope_limit_cates_id: '7' })),
    )
    expect(topUpCoupon(shop!, [...held, own(offer(5, 0, 1))])).toMatchObject({ id: 1 })
  })

  test('are shown with their amounts', () => {
    expect(couponText({ discount_condition: 0, discount_num: 500 })).toBe('无门槛减5')
    expect(couponText({ discount_condition: 10000, discount_num: 1050 })).toBe('满100减10.5')
  })
})
