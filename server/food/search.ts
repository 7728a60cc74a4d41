import { store } from '../store'
import { indexTable } from '../textIndex'
import type { MenuDish } from './records'

export const dishIndex = indexTable(
  () => store.dishes,
  ({ name, category, searchWords }) => ({ name, kinds: [category.name, ...searchWords] }),
  ({ state }) => state !== 'off',
)

/** The dishes of a menu with the text, the best matches first. A menu has no place to suggest a correction. */
export function searchMenu(menu: MenuDish[], text: string) {
  if (!text.trim()) return menu
  const index = dishIndex()
  const find = (words: string) => index.find(words).filter((dish) => menu.includes(dish))
  const found = find(text)
  const corrected = index.correct(text)
  return found.length || !corrected ? found : find(corrected)
}
