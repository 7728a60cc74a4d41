import type { OrderedMeal } from '../../src/contract/foodsorder'
import { MAX_NAME_LENGTH } from '../../src/domain/characters'
import { deliversTo } from '../../src/domain/food/delivery'
import { sum, toCents, toYuan } from '../../src/domain/money'
import { isPhoneNumber } from '../../src/domain/text'
import type { Buyer } from '../buying/buyer'
import { readText } from '../buying/input'
import type { Plan } from '../buying/orders'
import { refuse } from '../call'
import { store } from '../store'
import type { DraftLine } from './lines'
import type { Restaurant } from './records'
import { foodStore } from './wire'

export interface DeliveryTarget {
  address: NonNullable<Plan['address']>
  location: string
  pointId?: number
}

/** Ids of meal addresses and fixed points never overlap. */
export function readTarget({ food }: OrderedMeal, id: unknown, { user }: Buyer): DeliveryTarget {
  const own = store.mealAddresses.find((one) => one.userId === user.id && one.id === Number(id))
  if (own) {
    const address = `${own.place} ${own.door}`
    return {
      address: { id: own.id, areaId: 0, address, name: own.name, mobile: own.mobile },
      location: own.location,
    }
  }
  const point = store.mealPoints.get(Number(id)) ?? refuse('请选择地址')
  if (point.isClosed) refuse('点位已停用')
  const [name, mobile] = [readText(food?.verify_name, MAX_NAME_LENGTH), readText(food?.verify_mobile, 11)]
  if (!name) refuse('请填写联系人')
  if (!isPhoneNumber(mobile)) refuse('请正确填写手机号')
  return {
    address: { id: 0, areaId: 0, address: `${point.name} ${point.address}`, name, mobile },
    location: point.location,
    pointId: point.id,
  }
}

/** Refuses an address to which the restaurant does not deliver, or not for this amount. */
export function checkTarget(target: DeliveryTarget, restaurant: Restaurant, lines: DraftLine[], now: number) {
  const place = foodStore(restaurant, now)
  const isReached = target.pointId
    ? store.mealPoints.get(target.pointId)!.merchantIds.includes(restaurant.id)
    : deliversTo(place, target.location)
  if (!isReached) refuse('该地址超出配送范围，请重新选择')
  const missingAmount = toCents(place.waimai_min_amount) - sum(lines.map(({ price, nums }) => price * nums))
  if (!target.pointId && missingAmount > 0) refuse(`差￥${toYuan(missingAmount)}起送`)
}
