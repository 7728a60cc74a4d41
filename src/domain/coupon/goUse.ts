import { CouponScope } from '@/contract/codes'
import type { CouponDefinition, OfferedCoupon, UserCoupon } from '@/contract/v2coupon'
import { isSingleGoods } from './scope'

type Id = number | string

export interface GoUseCoupon extends Pick<UserCoupon, 'merchant_id'> {
  /** Only a copy that the user holds has it: the dates beside it are its own. */
  coupon_id?: number
  start_time?: string
  expired_time?: string
  aftersales_id?: string
  /** The dish of a food coupon for one dish. */
  goods_info?: { is_food2?: number }
  coupon: CouponDefinition
}

/** A page of the stack as the kit lists it: its route without a leading slash, and what it was opened with. */
interface OpenedPage {
  route: string
  query: Record<string, string>
}

export interface GoUsePlace {
  /** The page on top and the one below it. */
  top?: OpenedPage
  below?: OpenedPage
  /** False: the coupon's sheet only closes. */
  canJump: boolean
  /** A tile of a coupon package. */
  isTile: boolean
  /** "2": second-generation food pages. */
  version: string
}

/** A coupon, with the dates of the copy that the user holds. */
export type DatedCoupon = CouponDefinition & Pick<OfferedCoupon, 'use_start_time' | 'use_expired_time'>

const dated = ({ coupon, coupon_id, start_time, expired_time }: GoUseCoupon): DatedCoupon =>
  coupon_id ? { ...coupon, use_start_time: start_time, use_expired_time: expired_time } : coupon

/** What the opened page finds in the store. */
interface Left {
  mineId?: { value: number; num: number }
  useCoupon?: DatedCoupon
}

/** Where "去使用" leads. */
export type GoUse =
  | { act: 'nothing' }
  | { act: 'close' }
  | { act: 'back' }
  | { act: 'open'; path: string; query: Record<string, Id>; store?: Left }
  /** Only the backend knows which generation of food pages the store uses: ask `v2coupon.couponinfo`, then `foodHome`. */
  | { act: 'ask'; coupon: Id; merchant: Id }

const FOOD_HOMES = ['pages/food/shop_home', 'pages/food/dish_home']
const FOOD_GOODS = ['pages/food/shangpin_detail', 'pages/food/dish_detail']
const GOODS = 'pages/shangpin/shangpin_details'
/** The same goods where a person sells it. */
const SOLD_GOODS = 'pages-live/live/goods_details'

const open = (path: string, query: Record<string, Id> = {}, store?: Left): GoUse => ({
  act: 'open',
  path: `/${path}`,
  query,
  ...(store && { store }),
})

const shows = (page: OpenedPage | undefined, routes: string[], key: string, id: Id) =>
  !!page && routes.includes(page.route) && page.query[key] === String(id)

export function goUse(record: GoUseCoupon, place: GoUsePlace): GoUse {
  if (!place.canJump) return { act: 'close' }
  if (record.aftersales_id) return { act: 'nothing' }
  return record.coupon.merchant_type === 1 ? useOnFood(record, place) : useOnGoods(record, place)
}

export function foodHome(merchant: Id, isSecond: boolean): GoUse {
  return open(isSecond ? 'pages/food/dish_home' : 'pages/food/shop_home', { s_id: merchant })
}

function useOnFood({ coupon, goods_info }: GoUseCoupon, { top, below, version }: GoUsePlace): GoUse {
  const stores = coupon.use_merchants ?? []
  if (isSingleGoods(coupon)) {
    const id = coupon.scope_limit_goods_id
    if (shows(top, FOOD_GOODS, 'id', id)) return { act: 'close' }
    const isSecond = goods_info ? goods_info.is_food2 === 1 : version === '2'
    return open(isSecond ? 'pages/food/dish_detail' : 'pages/food/shangpin_detail', {
      id,
      merchant_id: coupon.merchant_id || (stores[0] ?? 0),
      callback: 'shophome',
      _isEntry: 0,
    })
  }
  if (!coupon.merchant_id && stores.length > 1) return open('pages/food/coupon_shop_list', { id: coupon.id })
  const store = coupon.merchant_id || stores[0]
  if (!store) return { act: 'nothing' }
  if (shows(top, FOOD_HOMES, 's_id', store)) return { act: 'close' }
  if (shows(below, FOOD_HOMES, 's_id', store)) return { act: 'back' }
  return coupon.merchant_id
    ? foodHome(store, version === '2')
    : { act: 'ask', coupon: coupon.id, merchant: store }
}

function useOnGoods(record: GoUseCoupon, { top, isTile }: GoUsePlace): GoUse {
  const { coupon, merchant_id } = record
  if (isSingleGoods(coupon)) {
    const id = coupon.scope_limit_goods_id
    return shows(top, [GOODS, SOLD_GOODS], 'id', id) ? { act: 'close' } : open(GOODS, { id })
  }
  const scope = coupon.scope_limit_type as CouponScope
  switch (scope) {
    case CouponScope.all:
      if (isTile) return { act: 'nothing' }
      // The tab page opens on its home tab.
      return open('pages/tab/tab', {}, { mineId: { value: 1, num: 1 } })
    case CouponScope.categories:
    case CouponScope.goodsOfCategories:
    case CouponScope.goods:
    case CouponScope.shopCategories:
    case CouponScope.shops:
      return open('pages/shangpin/shangpin_coupon', {}, { useCoupon: dated(record) })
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
