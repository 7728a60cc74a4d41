import { seedArticles } from './articles'
import { seedCategories } from './categories'
import { seedComments } from './comments'
import { crafts } from './goods/crafts'
import { desk } from './goods/desk'
import { galleries } from './goods/galleries'
import { seedDishes } from './food'
import { seedDishComments } from './food/comments'
import { seedPoints, seedRestaurantMerchants, seedRestaurants } from './food/restaurants'
import { gifts } from './goods/gifts'
import { home } from './goods/home'
import { pantry } from './goods/pantry'
import { paper } from './goods/paper'
import { prints } from './goods/prints'
import { silk } from './goods/silk'
import { buildGoods } from './goods/stock'
import { table } from './goods/table'
import { tea } from './goods/tea'
import { wear } from './goods/wear'
import { yearEnd } from './goods/yearEnd'
import { byId } from './byId'
import { hotelMerchants, seedHotelReviews, seedHotels, seedRoomTypes } from './hotels'
import { labels } from './labels'
import { seedMerchants } from './merchants'
import { seedMarkups, seedSeckills } from './offers'
import { seedStores } from './stores'
import { seedUsers } from './users'

export function seedShop(now: number) {
  const merchants = [...seedMerchants(), ...seedRestaurantMerchants(), ...hotelMerchants()]
  const categories = seedCategories()
  const stores = seedStores()
  const plans = [
    tea,
    table,
    pantry,
    paper,
    prints,
    desk,
    silk,
    wear,
    home,
    crafts,
    gifts,
    galleries,
    yearEnd,
  ].flat()
  const goods = plans.map((plan) => buildGoods(plan, now, { merchants, categories, stores }))
  return {
    users: seedUsers(),
    merchants: byId(merchants),
    stores: byId(stores),
    categories: byId(categories),
    labels: byId(labels),
    goods: byId(goods),
    /** The same objects as in `goods`. */
    skus: byId(goods.flatMap(({ skus }) => skus)),
    restaurants: byId(seedRestaurants()),
    mealPoints: byId(seedPoints()),
    dishes: byId(seedDishes()),
    seckills: byId(seedSeckills()),
    markups: byId(seedMarkups()),
    hotels: byId(seedHotels()),
    roomTypes: byId(seedRoomTypes(now)),
    comments: [...seedComments(goods, categories, now), ...seedHotelReviews(now), ...seedDishComments(now)],
    articles: byId(seedArticles(now)),
  }
}
