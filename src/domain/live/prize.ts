import type { LivePrize } from '@/contract/user'

const BETWEEN = '-'

interface Place {
  name: string
  mobile: string
  area_name: string
  address: string
}

/** Parses the address of a prize; null if the user has not entered one. The street may contain hyphens. */
export function placeOf({ address }: Pick<LivePrize, 'address'>): Place | null {
  const [name = '', mobile = '', area_name = '', ...street] = address.split(BETWEEN)
  return address ? { name, mobile, area_name, address: street.join(BETWEEN) } : null
}

/** Converts an address to the text that `parseAddress` reads. */
export const placeText = ({ name, mobile, area_name, address }: Place) =>
  [name, mobile, area_name.replaceAll(BETWEEN, ' '), address].join(BETWEEN)
