import type { UserCoupon } from '@/contract/v2coupon'
import { toCents, type Cents, type Yuan } from '../money'
import { discountOn } from './amount'
import { isInHours, splitList, scopeOf, type ScopedProduct } from './scope'

/**
 * The coupons of a meal: at most one of each shop, and one of the platform for the whole order. Both are shared out
 * over the dishes they cover by their prices, and no dish may become free by that.
 */

type DishProduct = ScopedProduct & { price: Yuan; nums?: number }

export interface Dish {
  products: DishProduct
  nums: number
  /** 1: an add-on line. It shares the discounts but never helps to reach a threshold. */
  is_markup_sku?: number
}

interface Shop {
  merchant_id: number
  /** The way the order is delivered: coupons may hold for some only. */
  selectShipMethod?: number | string
}

export interface DishShop extends Shop {
  children: readonly Dish[]
}

/** A shop as the pages of meals hold it: a dish may have its product under `$product`, and its number there. */
export interface MealShop extends Shop {
  children: readonly (Partial<Dish> & { $product?: DishProduct })[]
}

function readShop(shop: MealShop): DishShop {
  const children = shop.children.map((dish) => {
    const products = (dish.$product ?? dish.products)!
    return { ...dish, products, nums: Number(dish.nums || products.nums) }
  })
  return { ...shop, children }
}

/** The chosen coupon of each shop by its id, and the platform's under 0. */
export type MealChoice = Record<number, UserCoupon | null>

const PLATFORM = 0
/** Shares are not rounded: so near to nothing counts as nothing, in cents. */
const NOTHING = 1e-7
const OF_APP = 2

const isOfPlatform = ({ coupon }: UserCoupon) => !coupon.merchant_id
const ownerOf = (coupon: UserCoupon) => (isOfPlatform(coupon) ? PLATFORM : Number(coupon.merchant_id))
const priceOf = ({ products }: Dish) => toCents(products.price)
const costOf = (dishes: readonly Dish[]) => dishes.reduce((sum, dish) => sum + priceOf(dish) * dish.nums, 0)

/** Of the user's coupons those that these dishes qualify for. */
function qualified(shops: readonly DishShop[], coupons: readonly UserCoupon[]) {
  const method = String(shops[0]?.selectShipMethod ?? '')
  return coupons.filter((one) => {
    const { coupon } = one
    const methods = splitList(coupon.limit_ship_method)
    if (method && methods.length && !methods.includes(method)) return false
    const spent = spentOn(one, shops)
    return spent >= coupon.discount_condition && spent > discountOn(coupon, spent)
  })
}

/** What the dishes cost that count for a coupon. */
const spentOn = (coupon: UserCoupon, shops: readonly DishShop[]) =>
  costOf(coveredBy(coupon, shops).filter(({ is_markup_sku }) => is_markup_sku !== 1))

function coveredBy({ coupon }: UserCoupon, shops: readonly DishShop[]) {
  const covers = scopeOf(coupon)
  return shops.flatMap(({ children }) => children.filter(({ products }) => covers(products)))
}

export interface MealOption {
  coupon: UserCoupon
  /** It can take the place of what is chosen now. */
  canSelect: boolean
}

export function mealCoupons(
  mealShops: readonly MealShop[],
  coupons: readonly UserCoupon[],
  { time, isApp = true }: { time: string; isApp?: boolean },
) {
  const shops = mealShops.map(readShop)
  const usable = qualified(shops, coupons)
  const isOpen = (one: UserCoupon) =>
    (isApp || one.coupon.client_type !== OF_APP) && isInHours(one.coupon, time)
  const of = (owner: number) => usable.filter((one) => ownerOf(one) === Number(owner))

  const discountOf = (one: UserCoupon | null | undefined): Cents =>
    one ? discountOn(one.coupon, spentOn(one, shops)) : 0

  /** No dish is given away by coupons. One that costs nothing by itself is none of their doing. */
  function isSound(choice: MealChoice) {
    const chosen = Object.values(choice).filter((one) => one !== null)
    const shares = chosen.map((one) => {
      const dishes = new Set(coveredBy(one, shops))
      return { dishes, part: discountOf(one) / costOf([...dishes]) }
    })
    return shops
      .flatMap(({ children }) => children)
      .filter((dish) => priceOf(dish) > 0)
      .every((dish) => {
        const parts = shares.filter(({ dishes }) => dishes.has(dish)).map(({ part }) => part)
        return priceOf(dish) * (1 - parts.reduce((sum, part) => sum + part, 0)) > NOTHING
      })
  }

  /** The one that takes off most; of equal ones the first. */
  const dearest = (all: readonly UserCoupon[]) =>
    all.reduce<UserCoupon | null>((best, one) => (discountOf(one) > discountOf(best) ? one : best), null)

  return {
    /** What one of them takes off these dishes. */
    discountOf,

    /** The best of each shop, then the best of the platform that still fits on top of them. */
    best(): MealChoice {
      const choice: MealChoice = {}
      for (const { merchant_id } of shops) choice[merchant_id] = dearest(of(merchant_id).filter(isOpen))
      choice[PLATFORM] = dearest(
        of(PLATFORM).filter((one) => isOpen(one) && isSound({ ...choice, [PLATFORM]: one })),
      )
      return choice
    },

    /** All of it, or nothing when a dish would become free. */
    settled: (choice: MealChoice): MealChoice => (isSound(choice) ? choice : {}),

    /** What falls on each shop, in yuan, as the pages of meals add it up. */
    breakdown(choice: MealChoice) {
      const platform = choice[PLATFORM] ?? null
      const covered = new Set(platform && coveredBy(platform, shops))
      const part = discountOf(platform) / (costOf([...covered]) || 1)
      return {
        cartList: shops.map((shop) => ({
          ...shop,
          shopCoupon: {
            applyPrice: discountOf(choice[shop.merchant_id]) / 100,
            p_applyPrice: (part * costOf(shop.children.filter((dish) => covered.has(dish)))) / 100,
            selectCoupon: choice[shop.merchant_id] ?? null,
            coupon: of(shop.merchant_id),
          },
        })),
        platformCoupon: {
          applyPrice: discountOf(platform) / 100,
          selectCoupon: platform,
          coupon: of(PLATFORM),
        },
      }
    },

    /** The coupons of a shop or the platform, the chosen one first, and the one to recommend. */
    options(owner: number, choice: MealChoice): { options: MealOption[]; best: UserCoupon | null } {
      const chosen = choice[owner] ?? null
      const tried = of(owner).map((coupon) => ({
        coupon,
        canSelect: isOpen(coupon) && isSound({ ...choice, [owner]: coupon }),
      }))
      const others = tried.filter(({ coupon }) =>
        owner === PLATFORM ? coupon.coupon_id !== chosen?.coupon_id : coupon.id !== chosen?.id,
      )
      return {
        options: chosen ? [{ coupon: chosen, canSelect: true }, ...others] : others,
        best: dearest(tried.filter(({ canSelect }) => canSelect).map(({ coupon }) => coupon)),
      }
    },
  }
}

/** What a choice takes off, as the pages are told. */
export type MealOffers = ReturnType<ReturnType<typeof mealCoupons>['breakdown']>
