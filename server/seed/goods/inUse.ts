import { atHome, isPackedFlat } from '../../pictures/addresses'
import type { CategoryName } from '../categories'

/** What goods of a kind are used with, and where: the last word is the place. */
const habits: Partial<Record<CategoryName, string>> = {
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

/** A cup in use has tea in it. */
const filled = (things: string) => things.replace(/^(hat-)?cup(?=\.|$)/, '$&-of-tea')

/** Things as their owner uses them; another `n`, another place. */
export function inUse(things: string, category: CategoryName, n = 0) {
  const words = habits[category]?.split('.') ?? []
  const place = words.pop()
  return atHome([filled(things), ...words].join('.'), n, n ? '' : place)
}

const tables = ['desk', 'kitchen', 'teatable', 'sill']

/** As it arrived: in its open box, on some table or, where it is packed flat, on the floor. */
export const unpacked = (things: string, n: number) =>
  `${things}.packed.${isPackedFlat(things) ? 'planks' : tables[n % tables.length]}`
