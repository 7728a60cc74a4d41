import type { UserCoupon } from '@/contract/v2coupon'
import { toCents, type Cents, type Yuan } from '../money'
import { discountOn } from './amount'
import { isInHours, splitList, scopeOf, type ScopedProduct } from './scope'

/**
 * Coupons for a meal: at most one of each restaurant, and one of the platform for the whole order. A discount is
 * divided among the dishes that its coupon covers, in proportion to their prices. No dish may become free.
 */

type DishProduct = ScopedProduct & { price: Yuan; nums?: number }

export interface Dish {
  products: DishProduct
  nums: number
  /** 1 for an add-on. Add-ons get a share of the discounts but do not count towards a threshold. */
  is_markup_sku?: number
}

interface Shop {
  merchant_id: number
  /** Delivery method of the order. Some coupons are only for certain methods. */
  selectShipMethod?: number | string
}

export interface DishShop extends Shop {
  children: readonly Dish[]
}

/** A dish may have its product and quantity under `$product`. */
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

/** The chosen coupon of each restaurant by its id, and that of the platform under 0. */
export type MealChoice = Record<number, UserCoupon | null>

const PLATFORM = 0
/** Amounts up to this many cents count as zero, because shares of a discount are not rounded. */
const ROUNDING_ERROR = 1e-7

const isOfPlatform = ({ coupon }: UserCoupon) => !coupon.merchant_id
const ownerOf = (coupon: UserCoupon) => (isOfPlatform(coupon) ? PLATFORM : Number(coupon.merchant_id))
const priceOf = ({ products }: Dish) => toCents(products.price)
const costOf = (dishes: readonly Dish[]) => dishes.reduce((sum, dish) => sum + priceOf(dish) * dish.nums, 0)

/** Coupons whose delivery method, threshold and discount fit these dishes. */
function findUsableCoupons(shops: readonly DishShop[], coupons: readonly UserCoupon[]) {
  const method = String(shops[0]?.selectShipMethod ?? '')
  return coupons.filter((one) => {
    const { coupon } = one
    const methods = splitList(coupon.limit_ship_method)
    if (method && methods.length && !methods.includes(method)) return false
    const spent = spentOn(one, shops)
    return spent >= coupon.discount_condition && spent > discountOn(coupon, spent)
  })
}

/** Price of the dishes that count towards the threshold of a coupon. */
const spentOn = (coupon: UserCoupon, shops: readonly DishShop[]) =>
  costOf(coveredBy(coupon, shops).filter(({ is_markup_sku }) => is_markup_sku !== 1))

function coveredBy({ coupon }: UserCoupon, shops: readonly DishShop[]) {
  const covers = scopeOf(coupon)
  return shops.flatMap(({ children }) => children.filter(({ products }) => covers(products)))
}

export interface MealOption {
  coupon: UserCoupon
  /** Whether the coupon can be used at `time`, together with the other chosen ones. */
  canSelect: boolean
}

export function mealCoupons(
  mealShops: readonly MealShop[],
  coupons: readonly UserCoupon[],
  { time }: { time: string },
) {
  const shops = mealShops.map(readShop)
  const usable = findUsableCoupons(shops, coupons)
  const isOpen = (one: UserCoupon) => isInHours(one.coupon, time)
  const couponsOf = (owner: number) => usable.filter((one) => ownerOf(one) === owner)

  const discountOf = (one: UserCoupon | null | undefined): Cents =>
    one ? discountOn(one.coupon, spentOn(one, shops)) : 0

  /** Whether every dish still costs something after the discounts. Dishes without a price do not count. */
  function isValid(choice: MealChoice) {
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
        return priceOf(dish) * (1 - parts.reduce((sum, part) => sum + part, 0)) > ROUNDING_ERROR
      })
  }

  /** The coupon with the largest discount; the first of equal ones. */
  const findBest = (all: readonly UserCoupon[]) =>
    all.reduce<UserCoupon | null>((best, one) => (discountOf(one) > discountOf(best) ? one : best), null)

  return {
    discountOf,

    /** The best coupon of each restaurant, and the best of the platform that can be combined with them. */
    bestChoice(): MealChoice {
      const choice: MealChoice = {}
      for (const { merchant_id } of shops)
        choice[merchant_id] = findBest(couponsOf(merchant_id).filter(isOpen))
      choice[PLATFORM] = findBest(
        couponsOf(PLATFORM).filter((one) => isOpen(one) && isValid({ ...choice, [PLATFORM]: one })),
      )
      return choice
    },

    /** The choice of these coupons, or null if they cannot be used together any more. */
    choiceOf(ids: readonly number[]): MealChoice | null {
      const chosen = usable.filter((one) => ids.includes(one.id) && isOpen(one))
      const choice = Object.fromEntries(chosen.map((one) => [ownerOf(one), one]))
      return chosen.length === ids.length && isValid(choice) ? choice : null
    },

    /** Returns the choice, or an empty one if a dish would become free. */
    validChoice: (choice: MealChoice): MealChoice => (isValid(choice) ? choice : {}),

    /** Discounts of each restaurant and of the platform, in yuan. */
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
            coupon: couponsOf(shop.merchant_id),
          },
        })),
        platformCoupon: {
          applyPrice: discountOf(platform) / 100,
          selectCoupon: platform,
          coupon: couponsOf(PLATFORM),
        },
      }
    },

    /** Coupons of a restaurant or of the platform, the chosen one first, and the one to recommend. */
    options(owner: number, choice: MealChoice): { options: MealOption[]; best: UserCoupon | null } {
      const chosen = choice[owner] ?? null
      const tried = couponsOf(owner).map((coupon) => ({
        coupon,
        canSelect: isOpen(coupon) && isValid({ ...choice, [owner]: coupon }),
      }))
      const others = tried.filter(({ coupon }) =>
        owner === PLATFORM ? coupon.coupon_id !== chosen?.coupon_id : coupon.id !== chosen?.id,
      )
      return {
        options: chosen ? [{ coupon: chosen, canSelect: true }, ...others] : others,
        best: findBest(tried.filter(({ canSelect }) => canSelect).map(({ coupon }) => coupon)),
      }
    },
  }
}

export type MealBreakdown = ReturnType<ReturnType<typeof mealCoupons>['breakdown']>
