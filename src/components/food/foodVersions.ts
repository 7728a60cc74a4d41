import { defineComponent, h, type Component } from 'vue'
import { api } from '@/config/api'
import type { FoodOrderRequest, FoodPreOrder } from '@/contract/foodsorder'
import type { FeedDish } from '@/contract/goods'
import type { DishDetails } from '@/contract/v2foods'
import type { ChoiceGroup, DishChoice } from '@/domain/food/choice'
import { firstRequest, readFeeds, withFeeds } from '@/domain/food/feeds'
import { boughtAtOnce, type FoodOrderLine } from '@/domain/food/order'
import type { DiningOption } from '@/domain/food/diningOptions'
import type { Query } from '@/kit/route'
import { toast } from '@/kit/ui'
import { cartFields, addDishToCart } from './addDishToCart'

type Ordered = { data: { order_id: string } | { msg: string } }

/** What a checkout has to know of a restaurant and its table. */
export type PreOrder = Pick<FoodPreOrder, 'store' | 'food_table_order'>

/** What differs between the pages of a dish, and between their checkouts. Old links still open the first ones. */
export interface Generation {
  /** Tells them apart in what is counted. */
  mark: '' | '_V2'
  name: '' | '新'
  dish(id: string): Promise<{ data: DishDetails; now: number; now_str?: string } | false>
  /** What is written beside a group of choices, and told to whoever has forgotten one; else as everywhere. */
  words?: { rule(group: ChoiceGroup): string; missing(group: ChoiceGroup): string }
  add(choice: DishChoice, way: DiningOption, isForPoint: boolean): Promise<unknown>
  line(dish: DishDetails, choice: DishChoice): FoodOrderLine
  checkout: '/pages/food/edit_order' | '/pages/food/dish_edit_order'
  /** A dish that was opened by itself gives way to its menu once it is in the cart. */
  leadsToMenu: boolean
  /** Tables may order first and pay at the end. */
  hasOpenTables: boolean
  /** Says when the red packet could be used, where it cannot. */
  showsUnusedRedPacket: boolean
  pre(request: FoodOrderRequest): Promise<{ data: PreOrder } | false>
  create(request: FoodOrderRequest): Promise<Ordered | false>
}

export const foodV2: Generation = {
  mark: '_V2',
  name: '新',
  dish: (id) => api.v2food_getdetial({ id }),
  add(choice, way, isForPoint) {
    const fields = cartFields(choice, way)
    const add = isForPoint ? api.v2foodsposition_cartadd : api.v2food_cartadd
    return addDishToCart({ ...fields, isForPoint }, (tap_id) => add({ ...fields, tap_id }))
  },
  line: boughtAtOnce,
  checkout: '/pages/food/dish_edit_order',
  leadsToMenu: true,
  hasOpenTables: true,
  showsUnusedRedPacket: false,
  async pre({ source: _source, uship_id: _to, ...request }) {
    const reply = await api.foodsorder_pre(request)
    if (!reply) return false
    const { store, goods_info = [], food_table_order } = reply.data
    return { data: { store: goods_info.findLast((one) => one.store)?.store ?? store, food_table_order } }
  },
  create: (request) => api.foodsorder_create(request),
}

/** Its dishes have extras in place of sizes and ways to cook, and are ordered like goods. */
export const foodV1: Generation = {
  mark: '',
  name: '',
  async dish(id) {
    const reply = await api.goods_appgetdetial({ id })
    return reply && { ...reply, data: readFeeds(reply.data as FeedDish) }
  },
  words: {
    rule: ({ group_pick_max }) => (group_pick_max > 1 ? '可多选' : ''),
    missing: ({ title }) => `请选择${title}`,
  },
  add(choice, way, isForPoint) {
    const { nums, ship_method, product_id, merchant_id, store_id, is_food } = cartFields(choice, way)
    const feed_ids = choice.ids.cook_ids
    const line = { nums, ship_method, product_id, merchant_id, store_id, is_food, feed_ids }
    return addDishToCart<unknown>({ ...line, isForPoint }, (tap_id) =>
      isForPoint ? api.foodsposition_cartadd({ ...line, tap_id }) : api.cart_add({ ...line, tap_id }),
    )
  },
  line: (dish, choice) => withFeeds(boughtAtOnce(dish, choice)),
  checkout: '/pages/food/edit_order',
  leadsToMenu: false,
  hasOpenTables: false,
  showsUnusedRedPacket: true,
  async pre(request) {
    const reply = await api.v2order_pre(firstRequest(request, true))
    if (reply && !reply.status) toast(reply.msg)
    return reply && reply.status ? { data: { store: reply.data.store } } : false
  },
  create: (request) => api.v2order_create(firstRequest(request)),
}

interface Body {
  shown?(): void
  returned?(): void
  hidden?(): void
}

/** A page that is all of `body`, for one generation. What happens to the page is handed on to it. */
export function pageOf(body: Component, generation: Generation) {
  const tell = (page: { $refs: object }, what: keyof Body) => (page.$refs as { body?: Body }).body?.[what]?.()
  return defineComponent({
    data: () => ({ op: {} as Query }),
    pageLoad(query) {
      this.op = query
    },
    pageShow() {
      tell(this, 'shown')
    },
    pageReturn() {
      tell(this, 'returned')
    },
    pageHide() {
      tell(this, 'hidden')
    },
    render() {
      return h(body, { ref: 'body', op: this.op, generation })
    },
  })
}
