import type { MealAddress } from '../../buying/records'
import { findPlace } from '../../town/places'

/** One address in the delivery area, and one outside it. */
const plans = [
  ['听雨里', '3 幢 502 室'],
  ['晓风书院', '东门'],
] as const

export const seedMealAddresses = (): MealAddress[] =>
  plans.map(([name, door], index) => {
    const { address, location } = findPlace(name)
    return {
      id: 9001 + index,
      userId: 1,
      place: `${address} ${name}`,
      door,
      name: '沈知微',
      mobile: '13800000001',
      location,
      province: '上海市',
      city: '上海市',
      district: '徐汇区',
    }
  })
