import { atHome, isPackedFlat } from '../../pictures/addresses'
import type { CategoryName } from '../categories'

/** Things that are used together with goods of a category. The last word is the place. */
const usualScenes: Partial<Record<CategoryName, string>> = {
  茶壶: 'cup-of-tea.celadon.teatable',
  茶杯: 'teatable',
  盖碗: 'cup-of-tea.porcelain.teatable',
  花器: 'sill',
  碗碟: 'kitchen',
  茶叶: 'cup-of-tea.celadon.teatable',
  糕点: 'cup-of-tea.porcelain.garden',
  糖与蜜: 'kitchen',
  笔墨: 'desk',
  画册: 'desk',
  香氛: 'shelf',
  收纳: 'kitchen',
  伞与扇: 'garden',
  茶礼: 'teatable',
}

/** Some cups can also be drawn with tea in them. */
const filled = (things: string) => things.replace(/^(hat-)?cup(?=\.|$)/, '$&-of-tea')

/** `n` selects one of the places that suit the item. */
export function inUse(things: string, category: CategoryName, n = 0) {
  const words = usualScenes[category]?.split('.') ?? []
  const place = words.pop()
  return atHome([filled(things), ...words].join('.'), n, n ? '' : place)
}

const tables = ['desk', 'kitchen', 'teatable', 'sill']

/** The item in its open box, in a place that suits the box. */
export const unpacked = (things: string, n: number) =>
  `${things}.packed.${isPackedFlat(things) ? 'planks' : tables[n % tables.length]}`
