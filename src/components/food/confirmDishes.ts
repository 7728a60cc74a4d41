import { canBeOrdered, type CartLine } from '@/domain/food/order'
import { modal, toast } from '@/kit/ui'

/** Returns the dishes that can be ordered. If others are sold out, the user has to agree first. */
export async function confirmDishes(lines: readonly CartLine[]) {
  const orderable = lines.filter(canBeOrdered)
  if (!orderable.length) return void toast('没有符合条件的商品')
  const gone = new Set(lines.filter((line) => !canBeOrdered(line)).map(({ products }) => products.name))
  const content = `${[...gone].join('、')}已售罄或下架，是否结算其余商品？`
  if (gone.size && !(await modal({ title: '', content }))) return
  return orderable
}
