import { isDeepStrictEqual } from 'node:util'
import type { AddressForm, ShipAddress } from '../../../src/contract/addresses'
import { MAX_NAME_LENGTH } from '../../../src/domain/characters'
import { isPhoneNumber } from '../../../src/domain/text'
import { readText } from '../input'
import { editMealAddress, isMealForm, mealAddress, ownMealAddresses, saveMealAddress } from '../mealAddresses'
import type { Address } from '../records'
import { areaName } from '../regions'
import { refuse, type Call, type Handlers } from '../../call'
import { store } from '../../store'

function shipAddress({ id, areaId, address, name, mobile, isDefault }: Address): ShipAddress {
  return {
    id,
    area_id: areaId,
    area_name: areaName(areaId),
    address,
    name,
    mobile,
    is_def: isDefault ? 1 : 2,
  }
}

function ownAddresses(call: Call) {
  const { id } = call.requireUser()
  return store.addresses
    .filter((one) => one.userId === id)
    .sort((one, other) => Number(other.isDefault) - Number(one.isDefault) || other.id - one.id)
}

function readForm(form: AddressForm) {
  const mobile = readText(form.tel_number)
  const areaId = Number(form.area_id)
  const address = readText(form.detail_info)
  if (!isPhoneNumber(mobile)) refuse('请输入正确的手机号码')
  if (!areaName(areaId)) refuse('请选择所在地区')
  if (!address) refuse('请输入详细地址')
  return {
    name: readText(form.user_name, MAX_NAME_LENGTH),
    mobile,
    areaId,
    address,
    isDefault: Number(form.is_def) === 1,
  }
}

function clearOtherDefaults(chosen: Address) {
  if (!chosen.isDefault) return
  for (const one of store.addresses) if (one.userId === chosen.userId && one !== chosen) one.isDefault = false
}

const MAX_ADDRESSES = 30

export const address: Handlers = {
  'user.getusership': (fields, call) =>
    Number(fields.tp) === 1 ? ownMealAddresses(call).map(mealAddress) : ownAddresses(call).map(shipAddress),

  'user.saveusership': (form, call) => {
    if (isMealForm(form)) return saveMealAddress(form, call)
    const { isDefault, ...fields } = readForm(form)
    const own = ownAddresses(call)
    // An equal address is not saved twice, for example if the first reply was lost.
    let saved = own.find((one) => isDeepStrictEqual({ ...one, ...fields }, one))
    if (!saved) {
      if (own.length >= MAX_ADDRESSES) refuse(`最多保存${MAX_ADDRESSES}个地址，请先删除不用的地址`)
      saved = { ...fields, id: ++store.lastId, userId: call.requireUser().id, isDefault: !own.length }
      store.addresses.push(saved)
    }
    if (isDefault) clearOtherDefaults(Object.assign(saved, { isDefault }))
    return saved.id
  },

  'user.editship': (form, call) => {
    if (isMealForm(form)) return editMealAddress(form, call)
    const known = ownAddresses(call).find(({ id }) => id === Number(form.id)) ?? refuse('地址不存在')
    clearOtherDefaults(Object.assign(known, readForm(form)))
  },

  'user.removeship': ({ id }, call) => {
    const { id: userId } = call.requireUser()
    const isDeleted = (one: { id: number; userId: number }) => one.id === Number(id) && one.userId === userId
    store.addresses = store.addresses.filter((one) => !isDeleted(one))
    store.mealAddresses = store.mealAddresses.filter((one) => !isDeleted(one))
  },

  'user.getallname': ({ id }) => areaName(Number(id)),
}
