import { CouponScope } from '../../src/contract/codes'
import type { Coupon, HeldCoupon, Pack } from '../buying/records'
import type { Category, Goods } from '../records'
import { stillLife } from '../pictures/addresses'
import type { CategoryName } from './categories'
import { restaurants, type RestaurantName } from './food/restaurants'
import { merchantIds, type MerchantName } from './merchants'
import { day, daysAgo } from '../time'

interface Plan {
  id: number
  name: string
  /** Minimum amount and discount, in yuan. */
  from: number
  off: number
  /** The shop that issues the coupon; the platform if there is none. */
  shop?: MerchantName | RestaurantName
  /** Goods to which the coupon is limited, by category or id, and goods that it excludes. */
  categories?: CategoryName[]
  goods?: number[]
  without?: number[]
  /** Days for which the coupon is valid once claimed. Without it, the coupon has fixed dates. */
  days?: number
  window?: [from: string, until: string]
  isForApp?: boolean
  /** For meals. A coupon of the platform is for these restaurants. */
  meals?: RestaurantName[]
  /** Dining options for which the coupon is valid. */
  ways?: string
  hidden?: boolean
  /** Last day of the coupon, counted from today. */
  until?: number
}

const plans: Plan[] = [
  // For new users.
  { id: 1, name: '新人见面礼', from: 0, off: 8, days: 30, hidden: true },
  { id: 2, name: '新人满减券', from: 99, off: 12, days: 30, hidden: true },
  {
    id: 3,
    name: '新人茶器券',
    from: 199,
    off: 30,
    days: 30,
    hidden: true,
    categories: ['茶壶', '茶杯', '盖碗'],
  },

  // For users who help a friend's boost.
  { id: 4, name: '助力答谢券', from: 199, off: 15, days: 7, hidden: true },

  { id: 11, name: '全场满减券', from: 199, off: 20 },
  { id: 12, name: '满五百减六十', from: 500, off: 60, without: [1412, 1510] },
  { id: 13, name: '茶器专享券', from: 200, off: 25, categories: ['茶壶', '茶杯', '盖碗'] },
  {
    id: 14,
    name: '书画文房券',
    from: 150,
    off: 22,
    categories: ['版画', '挂轴', '画册', '手帐本册', '信笺贺卡', '笔墨', '书签'],
  },
  { id: 15, name: '茶点小食券', from: 99, off: 15, days: 7, categories: ['茶叶', '糕点', '糖与蜜'] },
  { id: 16, name: '丝织服饰券', from: 300, off: 40, categories: ['长巾', '方巾布艺', '衣裳', '包袋'] },
  {
    id: 17,
    name: '礼盒精选券',
    from: 300,
    off: 45,
    categories: ['茶礼', '食礼', '伴手礼'],
    goods: [1701, 1702, 1704],
  },
  { id: 18, name: '夜读时光券', from: 99, off: 13, window: ['20:00:00', '23:59:59'] },
  { id: 19, name: 'App 专享券', from: 158, off: 16, isForApp: true },
  {
    id: 20,
    name: '匠人小物券',
    from: 199,
    off: 25,
    categories: ['徽章摆件', '首饰', '玩具'],
    hidden: true,
    until: -6,
  },
  { id: 21, name: '居家手艺券', from: 299, off: 35, categories: ['软装', '收纳'] },

  // Expired coupons.
  { id: 22, name: '初雪满减券', from: 129, off: 15, hidden: true, until: -9 },
  { id: 23, name: '冬至食礼券', from: 99, off: 12, hidden: true, until: -3, categories: ['食礼', '糕点'] },
  { id: 24, name: '围炉煮茶券', from: 199, off: 28, hidden: true, until: -12, categories: ['茶壶', '茶叶'] },
  { id: 25, name: '秋灯长夜券', from: 159, off: 18, hidden: true, until: -15, categories: ['灯', '香氛'] },

  { id: 31, name: '听山窑店铺券', shop: 'tingshan', from: 300, off: 30 },
  { id: 32, name: '青釉提梁壶立减券', shop: 'tingshan', from: 0, off: 20, goods: [1001] },
  { id: 33, name: '四时杯立减券', shop: 'tingshan', from: 0, off: 15, goods: [1005] },
  { id: 34, name: '一间茶事店铺券', shop: 'yijian', from: 120, off: 10 },
  { id: 35, name: '岩茶白茶券', shop: 'yijian', from: 200, off: 22, goods: [1101, 1103] },
  { id: 36, name: '渡口纸坊笔墨券', shop: 'dukou', from: 150, off: 15, categories: ['笔墨'] },
  { id: 37, name: '线装册立减券', shop: 'dukou', from: 0, off: 6, goods: [1301] },
  { id: 38, name: '半亩丝店铺券', shop: 'banmu', from: 199, off: 20 },
  { id: 39, name: '晚霞长巾立减券', shop: 'banmu', from: 0, off: 25, goods: [1401] },
  { id: 40, name: '澜园小铺见面券', shop: 'lanyuan', from: 59, off: 5, days: 15 },
  { id: 41, name: '澜园小铺满百券', shop: 'lanyuan', from: 100, off: 12 },
  { id: 42, name: '小集食味糕点券', shop: 'xiaoji', from: 88, off: 10, categories: ['糕点', '食礼'] },
  { id: 43, name: '拾香满减券', shop: 'shixiang', from: 128, off: 15 },
  { id: 44, name: '栖物满减券', shop: 'qiwu', from: 168, off: 18 },
  { id: 45, name: '栖物碗碟券', shop: 'qiwu', from: 39, off: 4, categories: ['碗碟'] },
  { id: 46, name: '木上满减券', shop: 'mushang', from: 200, off: 20 },

  // Only lotteries give these away.
  { id: 61, name: '岁末雅集满减券', from: 300, off: 50, days: 30, hidden: true },
  { id: 62, name: '岁末满二百减二十', from: 200, off: 20, days: 30, hidden: true },
  { id: 63, name: '岁末小满减券', from: 59, off: 5, days: 15, hidden: true },
  // For users who answer the questionnaire. Its goods must not be in a flash sale, because coupons are not valid there.
  {
    id: 64,
    name: '冷泡茶0.1元兑换券（运费另付）',
    shop: 'yijian',
    from: 0,
    off: 48.9,
    days: 30,
    hidden: true,
    goods: [1104],
  },

  // From gift cards.
  { id: 71, name: '澜禾汇无门槛优惠券', from: 0, off: 100, days: 60, hidden: true },
  { id: 72, name: '雅集茶器礼券', shop: 'tingshan', from: 200, off: 40, days: 60, hidden: true },
  // From the points center.
  { id: 81, name: '全场满百减十券', from: 100, off: 10, days: 30, hidden: true },
  { id: 82, name: '全场小满减券', from: 59, off: 5, days: 15, hidden: true },
  {
    id: 83,
    name: '茶器积分券',
    from: 199,
    off: 25,
    days: 30,
    hidden: true,
    categories: ['茶壶', '茶杯', '盖碗'],
  },

  { id: 51, name: '茶歇满减券', from: 60, off: 10, meals: ['banshan', 'canteen', 'songfeng'] },
  { id: 52, name: '午后茶点券', from: 88, off: 16, days: 7, meals: ['songfeng'], ways: '6' },
  { id: 53, name: '松风茶席券', shop: 'songfeng', from: 128, off: 20, meals: [], ways: '6' },
  { id: 54, name: '半山灶房满减券', shop: 'banshan', from: 99, off: 15, meals: [] },
  { id: 55, name: '园区餐饮券', from: 0, off: 3, days: 7, meals: ['banshan', 'canteen', 'sweet'] },
  { id: 56, name: '半山灶房小聚券', shop: 'banshan', from: 68, off: 8, meals: [] },
  { id: 57, name: '半山灶房家宴券', shop: 'banshan', from: 199, off: 30, meals: [] },
  { id: 58, name: '大食堂加菜券', shop: 'canteen', from: 30, off: 5, meals: [] },
]

interface PackPlan {
  name: string
  /** In yuan. */
  price: number
  picture: string
  /** Last day of the sale, counted from today. */
  until: number
  /** Valid for 30 days. */
  coupons: Omit<Plan, 'id' | 'days' | 'hidden'>[]
}

const TEA_WARE: CategoryName[] = ['茶壶', '茶杯', '盖碗']

const packPlans: PackPlan[] = [
  {
    name: '雅集券包',
    price: 19.9,
    picture: 'gift-bag.rouge.dusk',
    until: 12,
    coupons: [
      { name: '雅集见面券', from: 59, off: 5 },
      { name: '雅集满减券', from: 99, off: 10 },
      { name: '雅集满减券', from: 199, off: 22 },
      { name: '雅集满减券', from: 399, off: 50 },
      { name: '雅集茶器券', from: 199, off: 30, categories: TEA_WARE },
      { name: '雅集书画券', from: 99, off: 15, categories: ['版画', '挂轴', '画册'] },
      { name: '雅集茶点券', from: 79, off: 12, categories: ['茶叶', '糕点', '糖与蜜'] },
      { name: '雅集丝织券', from: 299, off: 45, categories: ['长巾', '方巾布艺', '衣裳'] },
    ],
  },
  {
    name: '茶席券包',
    price: 9.9,
    picture: 'tea-tray.celadon.mist',
    until: 5,
    coupons: [
      { name: '茶席入门券', from: 99, off: 12, categories: TEA_WARE },
      { name: '茶席进阶券', from: 299, off: 40, categories: TEA_WARE },
      { name: '一季新茶券', from: 99, off: 15, categories: ['茶叶'] },
      { name: '清欢茶礼券', from: 200, off: 25, categories: ['茶礼', '食礼'], goods: [1701, 1702] },
      { name: '山里窑口券', from: 199, off: 25, categories: ['花器', '碗碟'] },
    ],
  },
  {
    name: '灯下夜读券包',
    price: 6.6,
    picture: 'threadbook.indigo.haze',
    until: 0,
    coupons: [
      { name: '夜读满减券', from: 99, off: 13, window: ['20:00:00', '23:59:59'] },
      { name: '文房小物券', from: 59, off: 8, categories: ['手帐本册', '信笺贺卡', '笔墨', '书签'] },
      { name: '一盏灯券', from: 199, off: 26, categories: ['灯'] },
      { name: '案头香氛券', from: 99, off: 12, categories: ['香氛'] },
    ],
  },
]

const FIRST_PACKED = 100
const FIRST_PRODUCT = 900000
const packed = packPlans.map(({ coupons }, pack) =>
  coupons.map((plan, at): Plan => ({ ...plan, id: FIRST_PACKED * (pack + 1) + at, days: 30, hidden: true })),
)

export const seedPacks = (now: number): Pack[] =>
  packPlans.map(({ name, price, picture, until }, index) => ({
    id: index + 1,
    name,
    image: stillLife(`${picture}.400x400`),
    productId: FIRST_PRODUCT + index + 1,
    merchantId: merchantIds.lanyuan,
    price: Math.round(price * 100),
    from: day(now, -5),
    until: day(now, until + 1) - 1,
    isOnSale: true,
    couponIds: packed[index]!.map(({ id }) => id),
  }))

export const welcomeCoupons = [1, 2, 3]

const HELD = [11, 13, 14, 16, 19, 31, 32, 37, 38, 39, 41, 51, 54]
/** Claimed yesterday; the others earlier. */
const CLAIMED_YESTERDAY = [39, 51]
/** Number of days, including today, on which these are still valid. */
const DAYS_LEFT: Record<number, number> = { 37: 2, 54: 3 }
const USED = [45, 22, 24]
const EXPIRED = [20, 23, 25]

interface Shop {
  categories: Category[]
  goods: Goods[]
}

const issuers = { ...merchantIds, ...restaurants }

function scopeOf({ shop, categories, goods, meals }: Plan) {
  if (shop && categories) return CouponScope.shopCategories
  if (shop && goods) return goods.length > 1 ? CouponScope.goods : CouponScope.oneGoods
  if (shop) return CouponScope.shop
  if (meals) return CouponScope.shops
  if (categories) return goods ? CouponScope.goodsOfCategories : CouponScope.categories
  return CouponScope.all
}

/** Shops use their own category ids. */
function categoryIds({ shop, categories: names = [] }: Plan, { categories, goods }: Shop) {
  const ids = categories
    .filter(({ parentId, name }) => parentId && names.some((one) => one === name))
    .map(({ id }) => id)
  if (!shop) return ids
  const own = goods.filter((one) => one.merchantId === issuers[shop] && ids.includes(one.categoryId))
  return [...new Set(own.map((one) => one.merchantCategoryId))]
}

/** Gift cards are excluded from all coupons: a card is worth what was paid for it, so the discount would be lost. */
function excludedGoods({ without = [] }: Plan, { goods }: Shop) {
  const giftCards = goods.filter(({ form }) => form === 3).map(({ id }) => id)
  return JSON.stringify(Object.fromEntries([...without, ...giftCards].map((id) => [id, 1])))
}

function notes({ shop, meals, from, off }: Plan) {
  const where = meals
    ? '点餐时使用，购买商品时不可用'
    : `在${shop ? '本店' : '澜禾汇商城'}购买指定范围内的商品时使用，礼品卡除外`
  const apart = meals ? '打包费、配送费' : '运费、换购商品'
  return [
    `1. 限${where}，不可兑换现金。`,
    // A coupon never pays the whole price.
    from
      ? `2. ${apart}不计入用券门槛。`
      : `2. ${meals ? '餐品' : '商品'}金额须高于${off}元，${apart}不计入。`,
    '3. 用券的订单全部取消或退款后，未过期的优惠券会退回您的账户。',
  ].join('\n')
}

export function seedCoupons(now: number, shop: Shop): Coupon[] {
  return [...plans, ...packed.flat()].map((plan) => ({
    id: plan.id,
    merchant_id: plan.shop ? issuers[plan.shop] : 0,
    merchant_type: plan.meals ? 1 : 0,
    scope_limit_type: scopeOf(plan),
    scope_limit_cates_id: categoryIds(plan, shop).join(','),
    scope_limit_goods_id: (plan.goods ?? []).join(','),
    scope_limit_merchant_id: (plan.meals ?? []).map((name) => restaurants[name]).join(','),
    reject_goods: excludedGoods(plan, shop),
    discount_num: Math.round(plan.off * 100),
    discount_condition: plan.from * 100,
    client_type: plan.isForApp ? 2 : 1,
    day_start_time: plan.window?.[0] ?? '00:00:00',
    day_end_time: plan.window?.[1] ?? '00:00:00',
    limit_ship_method: plan.ways ?? '',
    use_merchants: (plan.meals ?? []).map((name) => restaurants[name]),
    coupon_name: plan.name,
    coupon_content: notes(plan),
    relative_days: plan.days ?? 0,
    from: day(now, -20),
    until: day(now, (plan.until ?? 25) + 1) - 1,
    isListed: !plan.hidden,
  }))
}

/** Coupons that the first user has claimed. */
export function seedHeldCoupons(now: number, coupons: Coupon[]): HeldCoupon[] {
  const claim = (couponId: number, id: number): HeldCoupon => {
    const coupon = coupons.find((one) => one.id === couponId)!
    const until = DAYS_LEFT[couponId] ? day(now, DAYS_LEFT[couponId]) - 1 : coupon.until
    const claimedAt = Math.min(
      daysAgo(now, CLAIMED_YESTERDAY.includes(couponId) ? 1 : 9),
      daysAgo(coupon.until, 10),
    )
    return { id, userId: 1, couponId, from: Math.max(coupon.from, claimedAt), until }
  }
  const spent = USED.map((couponId, index) => ({
    ...claim(couponId, index + 8001),
    orderId: '20240000000000',
  }))
  const expired = EXPIRED.map((couponId, index) => claim(couponId, index + 8005))
  return [...HELD.map((couponId, index) => claim(couponId, index + 8010)), ...spent, ...expired]
}
