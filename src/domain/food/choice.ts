import type { DishDetails, FoodStore } from '@/contract/v2foods'
import { sum, toCents, toShortYuan, type Cents, type Yuan } from '../money'
import { isStockTracked, quantityRules } from './dish'

interface Option {
  id: number
  title: string
  price: Yuan
  stock?: number
  is_select: boolean
  can_select: boolean
}

/** Options of a dish, such as its extras. The group of specs (sizes) has the id 0. */
export interface ChoiceGroup {
  id: number
  title: string
  group_pick_min: number
  group_pick_max: number
  list: Option[]
}

const SPECS = 0
const UNLIMITED_STOCK = 1e7

function specGroup({ food, food_spec }: DishDetails): ChoiceGroup[] {
  if (!food_spec.length) return []
  const list = food_spec.map((spec) => {
    const stock = isStockTracked(food) ? spec.stock : UNLIMITED_STOCK
    const { spec_id: id, spec_name: title, price } = spec
    return { id, title, price, stock, is_select: false, can_select: stock >= quantityRules(food).minimum }
  })
  const first = list.find(({ can_select }) => can_select)
  if (first) first.is_select = true
  return [{ id: SPECS, title: '规格', group_pick_min: 1, group_pick_max: 1, list }]
}

function cookGroups({ food_cook }: DishDetails): ChoiceGroup[] {
  const groups = new Map<number, ChoiceGroup>()
  for (const cook of food_cook ?? []) {
    const { cate_id: id, cate_name: title, group_pick_min, group_pick_max } = cook
    const group = groups.get(id) ?? { id, title, group_pick_min, group_pick_max, list: [] }
    const can_select = Boolean(cook.can_select) && Number(cook.status) !== 0
    group.list.push({
      id: cook.cook_id,
      title: cook.cook_name,
      price: cook.price,
      can_select,
      is_select: can_select && Boolean(cook.is_default),
    })
    groups.set(id, group)
  }
  return [...groups.values()]
}

const selectedOptions = ({ list }: ChoiceGroup) => list.filter(({ is_select }) => is_select)

/** Text beside the name of a group: how many options to choose. */
export function ruleText({ group_pick_min: min, group_pick_max: max }: ChoiceGroup) {
  if (min >= 1) return max >= 1 && max !== min ? `必选(${min}~${max})` : `必选${min}`
  return max ? `可选(${min}~${max})` : '可选(0~1)'
}

/** Selects or deselects an option. Returns the problem as a text, empty if there is none. */
function toggleOption(group: ChoiceGroup, option: Option) {
  const { title, group_pick_min: min, group_pick_max: max, list } = group
  if (!option.can_select) return '暂时缺货'
  if (min <= 1 && max <= 1) {
    const isOn = min >= 1 || !option.is_select
    for (const one of list) one.is_select = one === option && isOn
    return ''
  }
  const most = max || min
  if (!option.is_select && selectedOptions(group).length >= most) return `${title}最多可选${most}个`
  option.is_select = !option.is_select
  return ''
}

/** Ids of the selected options, in the format of cart and order lines. */
interface OptionIds {
  spec_ids: string
  cook_ids: string
}

interface KeptChoice extends OptionIds {
  nums: number
}

const isAmong = (ids: string, id: number) => ids.split(',').includes(String(id))

/** Price of one piece. The price of a spec includes that of the dish. */
export function priceWith(dish: DishDetails, ids: OptionIds): Cents {
  const specs = dish.food_spec.filter(({ spec_id }) => isAmong(ids.spec_ids, spec_id))
  const cooks = (dish.food_cook ?? []).filter(({ cook_id }) => isAmong(ids.cook_ids, cook_id))
  const own = dish.food_spec.length ? 0 : toCents(dish.price)
  return own + sum([...specs, ...cooks].map(({ price }) => toCents(price)))
}

/** A dish and its selected options. `tap` and `increase` return the problem as a text, empty if there is none. */
export function dishChoice() {
  return {
    dish: null as DishDetails | null,
    groups: [] as ChoiceGroup[],
    nums: 0,
    /** The choice from before a reload of the app, until the dish has loaded. */
    restored: undefined as KeptChoice | undefined,

    /** Value that `keepAcrossReload` saves. */
    get kept(): KeptChoice | undefined {
      return this.dish ? { ...this.ids, nums: this.nums } : this.restored
    },
    set kept(choice) {
      this.restored = choice
    },

    /** Keeps an earlier choice as far as it is still possible. */
    setDish(dish: DishDetails) {
      const { kept } = this
      this.dish = dish
      this.groups = [...specGroup(dish), ...cookGroups(dish)]
      this.nums = quantityRules(dish.food).minimum
      if (kept) this.restoreChoice(kept)
      this.restored = undefined
    },
    /** Selects nothing in place of an option that is sold out: the user would get another dish. */
    restoreChoice({ spec_ids, cook_ids, nums }: KeptChoice) {
      for (const { id, list } of this.groups) {
        // The only size was sold out before, so the user could not choose it.
        if (id === SPECS && list.length === 1 && !spec_ids) continue
        for (const option of list)
          option.is_select = option.can_select && isAmong(id === SPECS ? spec_ids : cook_ids, option.id)
      }
      this.nums = Math.max(this.nums, Math.min(nums, this.stock))
    },
    get store(): FoodStore | undefined {
      return this.dish?.store_lists?.[0]
    },
    get options(): Option[] {
      return this.groups.flatMap(selectedOptions)
    },
    get stock(): number {
      const [first] = this.groups
      if (first?.id === SPECS) return selectedOptions(first)[0]?.stock ?? 0
      return this.dish && isStockTracked(this.dish.food) ? this.dish.stock : UNLIMITED_STOCK
    },
    get hasOnlyOneSpec(): boolean {
      return this.dish?.food_spec.length === 1 && !this.dish.food_cook?.length
    },
    get isInStock(): boolean {
      return this.stock > 0 && this.stock >= quantityRules(this.dish?.food).minimum
    },
    /** Price of one piece. */
    get price(): Cents {
      return this.dish ? priceWith(this.dish, this.ids) : 0
    },
    get total(): Cents {
      return this.price * this.nums
    },
    get summary(): string {
      const parts = this.options.map(({ title, price }) => `+${title}¥${toShortYuan(toCents(price))}`)
      const own = this.groups[0]?.id === SPECS ? '' : `¥${toShortYuan(toCents(this.dish?.price))}`
      return (this.dish?.name ?? '') + own + parts.join('')
    },
    get names(): string {
      return this.options.map(({ title }) => title).join('+')
    },
    get ids(): OptionIds {
      const of = (groups: ChoiceGroup[]) =>
        groups
          .flatMap(selectedOptions)
          .map(({ id }) => id)
          .join(',')
      return {
        spec_ids: of(this.groups.filter(({ id }) => id === SPECS)),
        cook_ids: of(this.groups.filter(({ id }) => id !== SPECS)),
      }
    },
    get unfinishedGroup(): ChoiceGroup | undefined {
      return this.groups.find((one) => selectedOptions(one).length < one.group_pick_min)
    },
    get problem(): string {
      const group = this.unfinishedGroup
      return group ? `${group.title}至少选${group.group_pick_min}个` : ''
    },

    tap(group: ChoiceGroup, option: Option): string {
      const refusal = toggleOption(group, option)
      if (!refusal && group.id === SPECS) this.nums = Math.min(this.nums, this.stock)
      return refusal
    },
    decrease() {
      const { minimum, step } = quantityRules(this.dish?.food)
      this.nums = Math.max(minimum, this.nums - step)
    },
    increase(): string {
      const nums = this.nums + quantityRules(this.dish?.food).step
      this.nums = Math.min(nums, this.stock)
      return nums > this.stock ? '无更多库存' : ''
    },
  }
}

export type DishChoice = ReturnType<typeof dishChoice>
