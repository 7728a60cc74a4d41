import { returnResult, type PageResults } from '@/config/common/pageResults'
import { events } from '@/config/events'
import type { DiningOption } from '@/domain/food/diningOptions'
import { back, pages } from '@/kit/stack'

/**
 * Keeps a choice for the covered pages of a restaurant. After a reload, they miss its event, because they are built only
 * when the user goes back.
 */
function keepForCoveredPages<Kind extends 'table' | 'diningOption'>(
  restaurant: string,
  kind: Kind,
  value: PageResults[Kind],
) {
  const openPages = pages()
  for (const [index, { query }] of openPages.slice(0, -1).entries())
    // An order clears the table in the menu. On the page of a dish, the user can still order for it.
    if (query.s_id === restaurant || (value && query.merchant_id === restaurant))
      returnResult(kind, value, openPages[index + 1])
}

/** Changes the table on the open pages of a restaurant. */
export function changeTable(restaurant: string, table: string) {
  events.emit(`$change_row_no_${restaurant}`, table)
  keepForCoveredPages(restaurant, 'table', table)
}

/** Changes the dining option on the open pages of a restaurant. */
export function changeDiningOption(restaurant: string, option: DiningOption) {
  events.emit(`change_ship_method_${restaurant}`, option)
  keepForCoveredPages(restaurant, 'diningOption', option)
}

/**
 * Goes back to the open menu of a restaurant, which knows the table and the dining option of the user. Returns false if
 * there is none.
 */
export function backToMenu(restaurant: number | string) {
  const openPages = pages()
  const menu = openPages.findLastIndex(
    ({ route, query }) => route === 'pages/food/dish_home' && query.s_id === String(restaurant),
  )
  return menu >= 0 && back(openPages.length - 1 - menu)
}
