/*
 * Builds the delivery addresses of the seeded users from short plans. Each plan names a place,
 * which is looked up for its street address and location, so addresses agree with the map of the
 * town.
 */
import type { MealAddress } from '../../buying/records'
import { findPlace } from '../../town/places'

/**
 * `placeName` is only a key for the lookup and is taken out before the rest is spread into the
 * record.
 */
type Plan = Pick<MealAddress, 'userId' | 'door' | 'name' | 'mobile'> & { placeName: string }

/** The first user has one address in the delivery area, and one outside it. */
const plans: Plan[] = [
  { placeName: '听雨里', door: '3 幢 502 室', userId: 1, name: '沈知微', mobile: '13800000001' },
  { placeName: '晓风书院', door: '东门', userId: 1, name: '沈知微', mobile: '13800000001' },
  { placeName: '溪畔公寓', door: '2 幢 806 室', userId: 16, name: '周砚秋', mobile: '13800000016' },
]

/**
 * Ids follow the order of the plans, from 9001 to 9003, so new plans belong at the end.
 */
export const seedMealAddresses = (): MealAddress[] =>
  plans.map(({ placeName, ...plan }, index) => {
    const { address, location } = findPlace(placeName)
    return {
      ...plan,
      id: 9001 + index,
      place: `${address} ${placeName}`,
      location,
      province: '上海市',
      city: '上海市',
      district: '徐汇区',
    }
  })
