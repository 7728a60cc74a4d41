/*
 * Pairs each restaurant with its menu and flattens them into one list of dishes.
 */
import { canteen } from './canteen'
import { kitchen, noodleHouse, sweetHouse, teaHouse } from './houses'
import { restaurants } from './restaurants'
import { seedMenu, type Menu } from './menu'

/**
 * A restaurant missing here simply has no dishes; nothing reports it.
 */
const menus: [merchantId: number, menu: Menu][] = [
  [restaurants.banshan, kitchen],
  [restaurants.canteen, canteen],
  [restaurants.noodles, noodleHouse],
  [restaurants.sweet, sweetHouse],
  [restaurants.songfeng, teaHouse],
]

export const seedDishes = () => menus.flatMap(([merchantId, menu]) => seedMenu(merchantId, menu))
