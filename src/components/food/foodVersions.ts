import { defineComponent, h, type Component } from 'vue'
import { api } from '@/config/api'
import { rememberPage } from '@/config/common/navigation'
import type { FoodOrderRequest, FoodPreOrder } from '@/contract/foodsorder'
import type { FeedDish } from '@/contract/goods'
import type { DishDetails } from '@/contract/v2foods'
import type { ChoiceGroup, DishChoice } from '@/domain/food/choice'
import {
  toFirstGenerationRequest,
  readFirstGenerationDish,
  toFirstGenerationLine,
} from '@/domain/food/firstGeneration'
import { directPurchaseLine, type FoodOrderLine } from '@/domain/food/order'
import type { DiningOption } from '@/domain/food/diningOptions'
import type { Query } from '@/kit/route'
import { toast } from '@/kit/ui'
import { cartFields, addDishToCart } from './addDishToCart'

type OrderReply = { data: { order_id: string } | { msg: string } }

/** Data about a restaurant and its table that a checkout needs. */
export type PreOrder = Pick<FoodPreOrder, 'store' | 'food_table_order'>

/** Differences between the two generations of the dish page and its checkout. Some links still open the first one. */
export interface Generation {
  /** Suffix of the event names in reports. */
  eventSuffix: '' | '_V2'
  namePrefix: '' | '新'
  fetchDish(id: string): Promise<{ data: DishDetails; now: number; now_str?: string } | false>
  /**
   * `rule`: text next to a group of options. `missing`: message if none of them was chosen. Undefined for the usual
   * texts.
   */
  texts?: { rule(group: ChoiceGroup): string; missing(group: ChoiceGroup): string }
  addToCart(choice: DishChoice, option: DiningOption, isForPoint: boolean): Promise<unknown>
  toOrderLine(dish: DishDetails, choice: DishChoice): FoodOrderLine
  checkoutPage: '/pages/food/edit_order' | '/pages/food/dish_edit_order'
  /**
   * If no other page is open, the menu of the restaurant replaces the dish page once the dish is in the cart. Not for
   * delivery points.
   */
  leadsToMenu: boolean
  /** Tables can order first and pay at the end. */
  hasOpenTables: boolean
  /** Shows the red packet also if the amount is too small for it. */
  showsUnusedRedPacket: boolean
  fetchPreOrder(request: FoodOrderRequest): Promise<{ data: PreOrder } | false>
  createOrder(request: FoodOrderRequest): Promise<OrderReply | false>
}

export const foodV2: Generation = {
  eventSuffix: '_V2',
  namePrefix: '新',
  fetchDish: (id) => api.v2food_getdetial({ id }),
  addToCart(choice, option, isForPoint) {
    const fields = cartFields(choice, option)
    const add = isForPoint ? api.v2foodsposition_cartadd : api.v2food_cartadd
    return addDishToCart({ ...fields, isForPoint }, (tap_id) => add({ ...fields, tap_id }))
  },
  toOrderLine: directPurchaseLine,
  checkoutPage: '/pages/food/dish_edit_order',
  leadsToMenu: true,
  hasOpenTables: true,
  showsUnusedRedPacket: false,
  async fetchPreOrder({ source: _source, uship_id: _to, ...request }) {
    const reply = await api.foodsorder_pre(request)
    if (!reply) return false
    const { store, goods_info = [], food_table_order } = reply.data
    return { data: { store: goods_info.findLast((one) => one.store)?.store ?? store, food_table_order } }
  },
  createOrder: (request) => api.foodsorder_create(request),
}

/** The first generation: dishes have extras instead of sizes and ways of cooking, and are ordered like goods. */
export const foodV1: Generation = {
  eventSuffix: '',
  namePrefix: '',
  async fetchDish(id) {
    const reply = await api.goods_appgetdetial({ id })
    return reply && { ...reply, data: readFirstGenerationDish(reply.data as FeedDish) }
  },
  texts: {
    rule: ({ group_pick_max }) => (group_pick_max > 1 ? '可多选' : ''),
    missing: ({ title }) => `请选择${title}`,
  },
  addToCart(choice, option, isForPoint) {
    const { nums, ship_method, product_id, merchant_id, store_id, is_food } = cartFields(choice, option)
    const feed_ids = choice.ids.cook_ids
    const line = { nums, ship_method, product_id, merchant_id, store_id, is_food, feed_ids }
    return addDishToCart<unknown>({ ...line, isForPoint }, (tap_id) =>
      isForPoint ? api.foodsposition_cartadd({ ...line, tap_id }) : api.cart_add({ ...line, tap_id }),
    )
  },
  toOrderLine: (dish, choice) => toFirstGenerationLine(directPurchaseLine(dish, choice)),
  checkoutPage: '/pages/food/edit_order',
  leadsToMenu: false,
  hasOpenTables: false,
  showsUnusedRedPacket: true,
  async fetchPreOrder(request) {
    const page = rememberPage()
    const reply = await api.v2order_pre(toFirstGenerationRequest(request, true))
    if (reply && !reply.status && page.isOnTop()) toast(reply.msg)
    return reply && reply.status ? { data: { store: reply.data.store } } : false
  },
  createOrder: (request) => api.v2order_create(toFirstGenerationRequest(request)),
}

interface Body {
  shown?(): void
  returned?(): void
  hidden?(): void
}

/** Creates a page that consists of `body` in the given generation, and passes the events in `Body` on to it. */
export function createFoodPage(body: Component, generation: Generation) {
  const callBody = (page: { $refs: object }, what: keyof Body) =>
    (page.$refs as { body?: Body }).body?.[what]?.()
  return defineComponent({
    data: () => ({ op: {} as Query }),
    pageLoad(query) {
      this.op = query
    },
    pageShow() {
      callBody(this, 'shown')
    },
    pageReturn() {
      callBody(this, 'returned')
    },
    pageHide() {
      callBody(this, 'hidden')
    },
    render() {
      return h(body, { ref: 'body', op: this.op, generation })
    },
  })
}
