import type { LivePrize } from '@/contract/user'

const BETWEEN = '-'

interface Place {
  name: string
  mobile: string
  area_name: string
  address: string
}

/** Where a prize goes, as its record tells it; null while nobody has said so. The street may have hyphens of its own. */
export function placeOf({ address }: Pick<LivePrize, 'address'>): Place | null {
  const [name = '', mobile = '', area_name = '', ...street] = address.split(BETWEEN)
  return address ? { name, mobile, area_name, address: street.join(BETWEEN) } : null
}

/** The same as the record will tell it. */
export const placeText = ({ name, mobile, area_name, address }: Place) =>
  [name, mobile, area_name.replaceAll(BETWEEN, ' '), address].join(BETWEEN)
