import { isDeepStrictEqual } from 'node:util'
import type { AddressForm, ShipAddress } from '../../../src/contract/addresses'
import { LONGEST_NAME } from '../../../src/domain/characters'
import { isPhoneNumber } from '../../../src/domain/text'
import { text } from '../input'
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

function own(call: Call) {
  const { id } = call.requireUser()
  return store.addresses
    .filter((one) => one.userId === id)
    .sort((one, other) => Number(other.isDefault) - Number(one.isDefault) || other.id - one.id)
}

function readForm(form: AddressForm) {
  const mobile = text(form.tel_number)
  const areaId = Number(form.area_id)
  const address = text(form.detail_info)
  if (!isPhoneNumber(mobile)) refuse('请输入正确的手机号码')
  if (!areaName(areaId)) refuse('请选择所在地区')
  if (!address) refuse('请输入详细地址')
  return {
    name: text(form.user_name, LONGEST_NAME),
    mobile,
    areaId,
    address,
    isDefault: Number(form.is_def) === 1,
  }
}

function keepDefault(chosen: Address) {
  if (!chosen.isDefault) return
  for (const one of store.addresses) if (one.userId === chosen.userId && one !== chosen) one.isDefault = false
}

const MOST = 30

export const address: Handlers = {
  'user.getusership': (fields, call) =>
    Number(fields.tp) === 1 ? ownMealAddresses(call).map(mealAddress) : own(call).map(shipAddress),

  'user.saveusership': (form, call) => {
    if (isMealForm(form)) return saveMealAddress(form, call)
    const fields = readForm(form)
    // Repeated request: the first reply was lost.
    const known = own(call).find((one) => isDeepStrictEqual({ ...one, ...fields }, one))
    if (known) return known.id
    if (own(call).length >= MOST) refuse(`最多保存${MOST}个地址`)
    const added = { ...fields, id: ++store.lastId, userId: call.requireUser().id }
    store.addresses.push(added)
    keepDefault(added)
    return added.id
  },

  'user.editship': (form, call) => {
    if (isMealForm(form)) return editMealAddress(form, call)
    const known = own(call).find(({ id }) => id === Number(form.id)) ?? refuse('地址不存在')
    keepDefault(Object.assign(known, readForm(form)))
    return null
  },

  'user.removeship': ({ id }, call) => {
    const { id: userId } = call.requireUser()
    const isGone = (one: { id: number; userId: number }) => one.id === Number(id) && one.userId === userId
    store.addresses = store.addresses.filter((one) => !isGone(one))
    store.mealAddresses = store.mealAddresses.filter((one) => !isGone(one))
    return null
  },

  'user.getallname': ({ id }) => areaName(Number(id)),
}
