import type { LivePrize } from '@/contract/user'

const SEPARATOR = '-'

interface Place {
  name: string
  mobile: string
  area_name: string
  address: string
}

/** Parses the address of a prize; null if the user has not entered one. The street may contain hyphens. */
export function parseAddress({ address }: Pick<LivePrize, 'address'>): Place | null {
  const [name = '', mobile = '', area_name = '', ...street] = address.split(SEPARATOR)
  return address ? { name, mobile, area_name, address: street.join(SEPARATOR) } : null
}

export const formatAddress = ({ name, mobile, area_name, address }: Place) =>
  [...[name, mobile, area_name].map((text) => text.replaceAll(SEPARATOR, ' ')), address].join(SEPARATOR)
