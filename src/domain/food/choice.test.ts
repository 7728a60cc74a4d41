import { expect, test } from 'vitest'
import type { DishCook, DishDetails, DishSpec } from '@/contract/v2foods'
import { dishChoice, ruleText } from './choice'

const spec = (spec_id: number, stock: number): DishSpec => ({ spec_id, spec_name: 'B', price: 12.5, stock })
const cook = (cook_id: number, least: number, most: number, more: Partial<DishCook> = {}): DishCook => ({
  cate_id: 1,
  cate_name: '口味',
  group_pick_min: least,
  group_pick_max: most,
  cook_id,
  cook_name: `C${cook_id}`,
  price: 1.25,
  is_default: 0,
  can_select: 1,
  status: 1,
  ...more,
})

function choiceOf(food_spec: DishSpec[], food_cook: DishCook[] = [], more: Partial<DishDetails> = {}) {
  const choice = dishChoice()
  const food = { use_stock: 1, start_pics: 2, add_pics: 2 } as const
  choice.setDish({ name: 'A', price: 30, stock: 0, food, food_spec, food_cook, ...more } as DishDetails)
  return choice
}

test('selects the first size in stock, and reduces the quantity for a size with less stock', () => {
  const choice = choiceOf([spec(1, 1), spec(2, 9), spec(3, 3)])
  expect([choice.ids.spec_ids, choice.nums, choice.stock]).toEqual(['2', 2, 9])
  for (let taps = 0; taps < 3; taps++) expect(choice.increase()).toBe('')
  expect(choice.increase()).toBe('无更多库存')
  expect(choice.nums).toBe(9)
  const [sizes] = choice.groups
  expect(choice.tap(sizes!, sizes!.list[0]!)).toBe('暂时缺货')
  choice.tap(sizes!, sizes!.list[2]!)
  expect([choice.ids.spec_ids, choice.nums]).toEqual(['3', 3])
  for (let taps = 0; taps < 3; taps++) choice.decrease()
  expect(choice.nums).toBe(2)
})

test.each<[least: number, most: number, rule: string, chosen: string, refusal: string]>([
  [0, 0, '可选(0~1)', '3', ''],
  [1, 1, '必选1', '3', ''],
  [0, 3, '可选(0~3)', '1,2,3', ''],
  [2, 0, '必选2', '1,2', '口味最多可选2个'],
  [1, 2, '必选(1~2)', '1,2', '口味最多可选2个'],
])('applies a minimum of %i and a maximum of %i options', (least, most, rule, chosen, refusal) => {
  const choice = choiceOf([spec(1, 9)], [cook(1, least, most), cook(2, least, most), cook(3, least, most)])
  const group = choice.groups[1]!
  expect(choice.problem).toBe(least ? `口味至少选${least}个` : '')
  const refusals = group.list.map((option) => choice.tap(group, option))
  expect([ruleText(group), choice.ids.cook_ids, refusals.at(-1)]).toEqual([rule, chosen, refusal])
})

test('adds up the prices of the selected options, or uses the dish’s own price without sizes', () => {
  const choice = choiceOf(
    [spec(1, 9)],
    [cook(1, 0, 1, { is_default: 1 }), cook(2, 0, 1, { is_default: 1, status: 0 })],
  )
  expect([choice.total, choice.summary]).toEqual([2750, 'A+B¥12.5+C1¥1.25'])
  expect(choiceOf([], [], { food: { use_stock: 0, start_pics: 1, add_pics: 1 } })).toMatchObject({
    total: 3000,
    isInStock: true,
  })
})

test('keeps a choice when the dish loads again, but selects nothing in place of a size that is sold out since', () => {
  const before = choiceOf([spec(1, 9), spec(2, 9)], [cook(1, 1, 1, { is_default: 1 }), cook(2, 1, 1)])
  const [sizes, tastes] = before.groups
  before.tap(sizes!, sizes!.list[1]!)
  before.tap(tastes!, tastes!.list[1]!)
  before.increase()
  const restoreWith = (stock: number) => {
    const choice = dishChoice()
    choice.kept = before.kept
    expect(choice.kept).toEqual(before.kept)
    choice.setDish({ ...before.dish!, food_spec: [spec(1, 9), spec(2, stock)] })
    return choice.kept
  }
  expect(restoreWith(9)).toEqual({ spec_ids: '2', cook_ids: '2', nums: 4 })
  expect(restoreWith(0)).toEqual({ spec_ids: '', cook_ids: '2', nums: 2 })
  before.setDish({ ...before.dish!, food_spec: [spec(1, 9), spec(2, 8)] })
  expect(before.kept).toEqual({ spec_ids: '2', cook_ids: '2', nums: 4 })
  const single = choiceOf([spec(1, 0)])
  single.setDish({ ...single.dish!, food_spec: [spec(1, 9)] })
  expect(single.ids.spec_ids).toBe('1')
  single.setDish({ ...single.dish!, food_spec: [spec(2, 9)] })
  expect(single.ids.spec_ids).toBe('')
})
