import { CouponScope } from '@/contract/codes'
import type { CouponAmount, CouponDefinition, UserCoupon } from '@/contract/v2coupon'
import { toShortYuan } from '../money'
import { discountText } from './amount'
import { isSingleGoods } from './scope'
import { withDots } from '../time'

/** "满100减10.5", or "无门槛减5". */
export function couponText(coupon: CouponAmount & Pick<CouponDefinition, 'discount_condition'>) {
  const { discount_condition: from } = coupon
  return (from ? `满${toShortYuan(from)}` : '无门槛') + discountText(coupon)
}

type ScopeWords = [card: string, tile: string, tag: string]

const SCOPES: Record<number, ScopeWords | undefined> = {
  [CouponScope.all]: ['全品类', '全品类', '全品类'],
  [CouponScope.categories]: ['限部分品类', '限品类', '限品类'],
  [CouponScope.goodsOfCategories]: ['部分商品', '部分商品', '限品类'],
  [CouponScope.shops]: ['指定店铺', '限店铺', '限品类'],
  [CouponScope.oneGoods]: ['全店铺', '单品券', '限定商品'],
  [CouponScope.goods]: ['部分商品', '部分商品', '限定商品'],
  [CouponScope.shopCategories]: ['指定类目', '指定类目', '限品类'],
  [CouponScope.shop]: ['全店铺', '全店铺', '全店铺'],
} satisfies Record<CouponScope, ScopeWords>
const UNKNOWN = ['全店铺', '', '限品类'] as const

const scopeTexts = ({ scope_limit_type }: CouponDefinition) => SCOPES[scope_limit_type] ?? UNKNOWN

export const scopeText = (coupon: CouponDefinition) =>
  isSingleGoods(coupon) ? coupon.coupon_name || '单品券' : `${scopeTexts(coupon)[0]}可用`

export const tileText = (coupon: CouponDefinition) =>
  (coupon.merchant_type === 1 ? '餐饮' : '') + scopeTexts(coupon)[1]

/** "全品类满199减20" */
export const couponTag = (coupon: CouponDefinition) => scopeTexts(coupon)[2] + couponText(coupon)

/** Validity of the user's copy of a coupon, or of a coupon that can still be claimed. */
export function replaceDate(coupon: CouponDefinition, held: UserCoupon[]) {
  const own = held.find((one) => one.coupon.id === coupon.id)
  if (!own && coupon.relative_days) return `领取后${coupon.relative_days}天内有效`
  const { start_time = '', expired_time = '' } = own ?? coupon
  return [start_time, expired_time].map((text) => withDots(text.slice(0, -3))).join('-')
}
