import { CouponScope } from '@/contract/codes'
import type { CouponDefinition, OfferedCoupon, UserCoupon } from '@/contract/v2coupon'
import { isSingleGoods } from './scope'
import { Tab } from '../tabBar'

type Id = number | string

export interface GoUseCoupon extends Pick<UserCoupon, 'merchant_id'> {
  /** Only for the user's copy of a coupon. `start_time` and `expired_time` then belong to the copy. */
  coupon_id?: number
  start_time?: string
  expired_time?: string
  aftersales_id?: string
  /** The dish, if a food coupon is only for one. */
  goods_info?: { is_food2?: number }
  coupon: CouponDefinition
}

/** An open page: its route without a leading slash, and its query. */
interface OpenedPage {
  route: string
  query: Record<string, string>
}

export interface GoUsePlace {
  /** The page on top and the one that it covers. */
  top?: OpenedPage
  below?: OpenedPage
  /** If false, "去使用" only closes the coupon's sheet. */
  canJump: boolean
  /** Whether the coupon is a tile of a coupon package. */
  isTile: boolean
  /** "2" for the second generation of food pages. */
  version: string
}

/** A coupon, with the validity of the user's copy if it is known. */
export type DatedCoupon = CouponDefinition & Pick<OfferedCoupon, 'use_start_time' | 'use_expired_time'>

const withCopyDates = ({ coupon, coupon_id, start_time, expired_time }: GoUseCoupon): DatedCoupon =>
  coupon_id ? { ...coupon, use_start_time: start_time, use_expired_time: expired_time } : coupon

interface SavedValues {
  mineId?: { value: number; num: number }
  useCoupon?: DatedCoupon
}

/** Next step when the user wants to use a coupon. */
export type GoUse =
  | { act: 'nothing' }
  | { act: 'close' }
  | { act: 'back' }
  | { act: 'open'; path: string; query: Record<string, Id>; store?: SavedValues }
  /**
   * Only the server knows which generation of food pages the restaurant uses: request `v2coupon.couponinfo`, then call
   * `foodHome`.
   */
  | { act: 'ask'; coupon: Id; merchant: Id }

const FOOD_HOMES = ['pages/food/shop_home', 'pages/food/dish_home']
const FOOD_GOODS = ['pages/food/shangpin_detail', 'pages/food/dish_detail']
const GOODS = 'pages/shangpin/shangpin_details'
/** The page of the same item when a user sells it. */
const AUTHOR_GOODS = 'pages-live/live/goods_details'

const open = (path: string, query: Record<string, Id> = {}, store?: SavedValues): GoUse => ({
  act: 'open',
  path: `/${path}`,
  query,
  ...(store && { store }),
})

const isShowing = (page: OpenedPage | undefined, routes: string[], key: string, id: Id) =>
  !!page && routes.includes(page.route) && page.query[key] === String(id)

export function goUse(record: GoUseCoupon, place: GoUsePlace): GoUse {
  if (!place.canJump) return { act: 'close' }
  if (record.aftersales_id) return { act: 'nothing' }
  return record.coupon.merchant_type === 1 ? useOnFood(record, place) : useOnGoods(record, place)
}

export function foodHome(merchant: Id, isSecondGeneration: boolean): GoUse {
  return open(isSecondGeneration ? 'pages/food/dish_home' : 'pages/food/shop_home', { s_id: merchant })
}

function useOnFood({ coupon, goods_info }: GoUseCoupon, { top, below, version }: GoUsePlace): GoUse {
  const stores = coupon.merchant_id ? [coupon.merchant_id] : (coupon.use_merchants ?? [])
  if (isSingleGoods(coupon)) {
    const id = coupon.scope_limit_goods_id
    if (isShowing(top, FOOD_GOODS, 'id', id)) return { act: 'close' }
    const isSecondGeneration = goods_info ? goods_info.is_food2 === 1 : version === '2'
    return open(isSecondGeneration ? 'pages/food/dish_detail' : 'pages/food/shangpin_detail', {
      id,
      merchant_id: stores[0] ?? 0,
      callback: 'shophome',
      _isEntry: 0,
    })
  }
  const isMenu = (page?: OpenedPage) => stores.some((store) => isShowing(page, FOOD_HOMES, 's_id', store))
  if (isMenu(top)) return { act: 'close' }
  if (isMenu(below)) return { act: 'back' }
  if (stores.length > 1) return open('pages/food/coupon_shop_list', { id: coupon.id })
  const [store] = stores
  if (!store) return { act: 'nothing' }
  return coupon.merchant_id
    ? foodHome(store, version === '2')
    : { act: 'ask', coupon: coupon.id, merchant: store }
}

function useOnGoods(record: GoUseCoupon, { top, isTile }: GoUsePlace): GoUse {
  const { coupon, merchant_id } = record
  if (isSingleGoods(coupon)) {
    const id = coupon.scope_limit_goods_id
    return isShowing(top, [GOODS, AUTHOR_GOODS], 'id', id) ? { act: 'close' } : open(GOODS, { id })
  }
  const scope = coupon.scope_limit_type as CouponScope
  switch (scope) {
    case CouponScope.all:
      if (isTile) return { act: 'nothing' }
      // `mineId` makes the tab page open its home tab.
      return open('pages/tab/tab', {}, { mineId: { value: Tab.feed, num: Tab.feed } })
    case CouponScope.categories:
    case CouponScope.goodsOfCategories:
    case CouponScope.goods:
    case CouponScope.shopCategories:
    case CouponScope.shops:
      return open('pages/shangpin/shangpin_coupon', {}, { useCoupon: withCopyDates(record) })
    case CouponScope.shop:
      return open('pages/home/pinpaijie', { id: merchant_id })
    case CouponScope.oneGoods:
      // The coupon names no item.
      return { act: 'nothing' }
    default:
      // A server may have scopes that the app does not know.
      scope satisfies never
      return { act: 'nothing' }
  }
}
