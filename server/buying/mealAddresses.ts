import { isDeepStrictEqual } from 'node:util'
import type { AddressForm, MealAddressForm, ShipAddress } from '../../src/contract/addresses'
import { MAX_NAME_LENGTH } from '../../src/domain/characters'
import { isPhoneNumber } from '../../src/domain/text'
import { refuse, type Call } from '../call'
import { store } from '../store'
import { readText } from './input'
import type { MealAddress } from './records'

/** Delivery addresses for meals: places on the map, which are saved separately from addresses for parcels. */

export const isMealForm = (form: AddressForm | MealAddressForm): form is MealAddressForm =>
  'tp' in form && Number(form.tp) === 1

export const mealAddress = (one: MealAddress): ShipAddress => ({
  id: one.id,
  area_id: 0,
  area_name: [one.province, one.city, one.district].filter(Boolean).join('-'),
  address: one.place,
  door: one.door,
  name: one.name,
  mobile: one.mobile,
  is_def: 2,
  location: one.location,
  provincs: one.province,
  city: one.city,
  district: one.district,
})

export function ownMealAddresses(call: Call) {
  const { id } = call.requireUser()
  return store.mealAddresses.filter((one) => one.userId === id).sort((one, other) => other.id - one.id)
}

function readForm(form: MealAddressForm) {
  const fields = {
    place: readText(form.detail_info),
    door: readText(form.door, 50),
    name: readText(form.user_name, MAX_NAME_LENGTH),
    mobile: readText(form.tel_number),
    location: readText(form.location, 50),
    province: readText(form.provincs, 20),
    city: readText(form.city, 20),
    district: readText(form.district, 20),
  }
  if (!fields.place || !/^-?\d+(\.\d+)?,-?\d+(\.\d+)?$/.test(fields.location)) refuse('请选择地址')
  if (!fields.door) refuse('请输入门牌号')
  if (!fields.name) refuse('请输入联系人')
  if (!isPhoneNumber(fields.mobile)) refuse('请输入正确的手机号码')
  return fields
}

const MAX_ADDRESSES = 30

export function saveMealAddress(form: MealAddressForm, call: Call): number {
  const fields = readForm(form)
  const own = ownMealAddresses(call)
  // The same address is not saved twice, for example if the first reply was lost.
  const existing = own.find((one) => isDeepStrictEqual({ ...one, ...fields }, one))
  if (existing) return existing.id
  if (own.length >= MAX_ADDRESSES) refuse(`最多保存${MAX_ADDRESSES}个地址，请先删除不用的地址`)
  const id = ++store.lastId
  store.mealAddresses.push({ ...fields, id, userId: call.requireUser().id })
  return id
}

export function editMealAddress(form: MealAddressForm, call: Call) {
  const existing = ownMealAddresses(call).find(({ id }) => id === Number(form.id)) ?? refuse('地址不存在')
  Object.assign(existing, readForm(form))
}
