import type { Merchant } from '../records'

type Plan = Pick<Merchant, 'id' | 'name' | 'summary' | 'shipFrom' | 'fans'> & {
  /** The character of its seal and the seal's colour. */
  seal: [string, string]
  /** What stands on its banner. */
  banner: string
  freight?: number
  freeFrom?: number
}

const plans = {
  tingshan: {
    id: 101,
    name: '听山窑',
    summary: '龙泉小窑口，一年十二窑',
    shipFrom: '浙江省杭州市',
    fans: 12860,
    seal: ['听', 'celadon'],
    banner: 'teapot.celadon.teacup-without-handle.celadon.pine',
  },
} satisfies Record<string, Plan>

export type MerchantName = keyof typeof plans
export const merchantIds = Object.fromEntries(
  Object.entries(plans).map(([name, { id }]) => [name, id]),
) as Record<MerchantName, number>

export function seedMerchants(): Merchant[] {
  return Object.values<Plan>(plans).map(({ seal, banner, ...plan }) => ({
    freight: 1000,
    freeFrom: 9900,
    ...plan,
    logo: `/img/seal/${encodeURIComponent(seal[0])}.${seal[1]}.svg`,
    banner: `/img/goods/${banner}.750x420.svg`,
    mobile: `0571-8800${plan.id}0`,
    agentId: 9000 + plan.id,
    categories: [],
  }))
}
