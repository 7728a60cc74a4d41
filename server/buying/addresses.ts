import { store, type User } from '../store'
import type { Address } from './records'

export const findAddress = (user: User, id: unknown) =>
  store.addresses.find((address) => address.userId === user.id && address.id === Number(id))

/** A copy, so that later changes of the address do not affect orders, prizes and subscriptions. */
export const postalAddress = ({ id, areaId, address, name, mobile }: Address) => ({
  id,
  areaId,
  address,
  name,
  mobile,
})
