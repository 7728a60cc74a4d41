import { returnResult } from '@/config/common/pageResults'
import { events } from '@/config/events'
import { back, pages } from '@/kit/stack'

/** Position of the open menu of a restaurant on the page stack; -1 if there is none. */
const findMenu = (restaurant: number | string) =>
  pages().findLastIndex(
    ({ route, query }) => route === 'pages/food/dish_home' && query.s_id === String(restaurant),
  )

/** Changes the table on the open pages of a restaurant. */
export function changeTable(restaurant: string, table: string) {
  events.emit(`$change_row_no_${restaurant}`, table)
  // After a reload, the menu opens only when the user goes back: the table is kept for the page below the given one.
  returnResult('table', table, pages()[findMenu(restaurant) + 1])
}

/**
 * Goes back to the open menu of a restaurant, which knows the table and the dining option of the user. Returns false if
 * there is none.
 */
export function backToMenu(restaurant: number | string) {
  const menu = findMenu(restaurant)
  return menu >= 0 && back(pages().length - 1 - menu)
}
