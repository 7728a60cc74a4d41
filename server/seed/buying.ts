import type { Address, BuyingRecords, CartLine } from '../buying/records'
import type { Category, Goods } from '../records'
import { byId } from './byId'
import { seedCoupons, seedHeldCoupons, seedPacks } from './coupons'
import { seedFirstCouponClaims, seedFirstCoupons } from './firstCoupons'
import { seedMealAddresses } from './food/addresses'
import { seedBuyerAddresses } from './selling'
import { daysAgo } from '../time'

const addresses: Address[] = [
  {
    id: 1,
    userId: 1,
    areaId: 310104,
    address: '澜园路 36 弄 8 号 602 室',
    name: '沈知微',
    mobile: '13800000001',
    isDefault: true,
  },
  {
    id: 2,
    userId: 1,
    areaId: 330106,
    address: '龙井路 12 号 山外山小区 3 幢 201',
    name: '沈妈妈',
    mobile: '13900000002',
    isDefault: false,
  },
  {
    id: 3,
    userId: 2,
    areaId: 330106,
    address: '北山街 24 号',
    name: '陆听禾',
    mobile: '13800000002',
    isDefault: true,
  },
  {
    id: 15,
    userId: 15,
    areaId: 320508,
    address: '平江路 88 号 临水小院',
    name: '江小满',
    mobile: '13800000015',
    isDefault: true,
  },
  {
    id: 16,
    userId: 16,
    areaId: 330106,
    address: '文三路 20 号 9 幢 302',
    name: '周砚秋',
    mobile: '13800000016',
    isDefault: true,
  },
  {
    id: 17,
    userId: 17,
    areaId: 330106,
    address: '曙光路 15 号',
    name: '许棠',
    mobile: '13800000017',
    isDefault: true,
  },
  {
    id: 20,
    userId: 20,
    areaId: 330106,
    address: '桂花路 18 号 听雨里 3 幢 502 室',
    name: '叶知秋',
    mobile: '13800000020',
    isDefault: true,
  },
]

type CartPlan = [skuId: number, nums: number, days: number, more?: Partial<CartLine>]

const cart: CartPlan[] = [
  [140101, 1, 0.1],
  [100101, 1, 1],
  [100501, 1, 1.2],
  [130101, 2, 2],
  [170501, 1, 3, { shipMethod: 3, storeId: 1 }],
  [141002, 1, 6, { isSelected: false }],
]

/** Data for buying in a new store. `seedPast` adds the orders. */
export function seedBuying(now: number, shop: { categories: Category[]; goods: Goods[] }): BuyingRecords {
  const coupons = seedCoupons(now, shop)
  return {
    addresses: structuredClone([...addresses, ...seedBuyerAddresses()]),
    mealAddresses: seedMealAddresses(),
    cartLines: cart.map(([skuId, nums, days, more], index) => ({
      id: 7001 + index,
      userId: 1,
      skuId,
      nums,
      isSelected: true,
      at: daysAgo(now, days),
      shipMethod: 1,
      storeId: 0,
      addOnOf: 0,
      ...more,
    })),
    taps: [],
    coupons: byId(coupons),
    packs: byId(seedPacks(now)),
    heldCoupons: seedHeldCoupons(now, coupons),
    firstCoupons: byId(seedFirstCoupons(now)),
    firstCouponClaims: seedFirstCouponClaims(now),
    orders: [],
    payments: new Map(),
    claims: [],
    redPacketEntries: [
      { userId: 1, at: daysAgo(now, 12), amount: 880, remark: '新人红包' },
      { userId: 1, at: daysAgo(now, 4), amount: 640, remark: '岁末红包' },
    ],
    lastId: 10000,
  }
}
