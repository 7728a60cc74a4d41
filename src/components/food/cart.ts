import { withLoading } from '@/components/checkout/withLoading'
import { api } from '@/config/api'
import { storedToken } from '@/config/session'
import { liveCart, type LiveCart } from '@/domain/cart/liveCart'
import { stepDown, stepUp } from '@/domain/food/dish'
import { cartLine, hasDish, type CartLine, type CartRow } from '@/domain/food/order'
import { isAddingDish, waitForDishes } from './addDishToCart'

type Merchant = number | string

/** Delay of a changed quantity in ms: usually, only the result of several quick taps is sent. */
const CHANGE_DELAY = 300

const restaurantCart = {
  setNums: (id: number, nums: number) => api.v2food_cartsetnums({ id, nums, order_type: 3 }),
  remove: (ids: string) => api.v2food_cartdel({ ids, order_type: 3 }),
}

/** The carts for takeaway and dine-in, for delivery, and for all fixed delivery points. */
const carts = {
  onSite: { ...restaurantCart, load: (merchant_id: Merchant) => api.v2food_cart({ merchant_id }) },
  delivery: { ...restaurantCart, load: (merchant_id: Merchant) => api.v2food_waimai_cart({ merchant_id }) },
  point: {
    load: () => api.v2foodsposition_cart({}),
    setNums: (id: number, nums: number) => api.v2foodsposition_cartsetnums({ id, nums }),
    remove: (ids: string) => api.v2foodsposition_cartdel({ ids }),
  },
}

interface Contents {
  list: CartRow[]
  /** Time of the reply, in Unix seconds; 0 for a guest. */
  now: number
}

/** A food cart for the data of a page. Shows changes at once and sends them afterwards. */
export function foodCart(name: keyof typeof carts, merchant: Merchant = '') {
  const { load, setNums, remove } = carts[name]
  const live: LiveCart<Contents> = liveCart<Contents>(async () => {
    if (!storedToken()) return { list: [], now: 0 }
    // The user may have left the page of a dish that is still being added.
    await waitForDishes()
    const reply = await load(merchant)
    if (!reply) return false
    const { data, now } = reply
    return { list: data.list?.filter(hasDish) ?? live.stored?.list ?? [], now }
  })
  return {
    live,
    /**
     * Loads the cart unless it is up to date: a changed quantity would replace that of a dish that was just added.
     * Resolves to false if that fails.
     */
    async ensureLoaded() {
      if (this.now && this.live.isSettled && !isAddingDish()) return true
      return withLoading(this.live.sync())
    },
    get now(): number {
      return this.live.shown?.now ?? 0
    },
    get lines(): CartLine[] {
      return this.live.shown?.list.map(cartLine) ?? []
    },
    setQuantity({ id }: CartLine, nums: number) {
      if (nums) this.live.change({ ids: [id], to: { nums }, send: () => setNums(id, nums) }, CHANGE_DELAY)
      else this.live.change({ ids: [id], to: null, send: () => remove(String(id)) })
    },
    increase(line: CartLine) {
      this.setQuantity(line, stepUp(line.nums, line.products.food))
    },
    decrease(line: CartLine) {
      this.setQuantity(line, stepDown(line.nums, line.products.food))
    },
    clear(lines: readonly CartLine[]) {
      const ids = lines.map(({ id }) => id)
      this.live.change({ ids, to: null, send: () => remove(ids.join()) })
    },
  }
}

export type FoodCart = ReturnType<typeof foodCart>
