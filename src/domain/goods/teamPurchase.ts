import type { GroupBuyStep } from '@/contract/goods'
import type { TeamDetails } from '@/contract/groupbuy'
import type { StoredRow } from '../order/orderList'
import type { GoodsRecord } from './record'

export function chosenStep(goods: GoodsRecord): GroupBuyStep | undefined {
  return goods.group_buy?.ladder.find((step) => step.is_default)
}

/** Whether the user who requested the team is a member of it. */
export const isMember = ({ self, users }: Pick<TeamDetails, 'self' | 'users'>) =>
  Number(self) > 0 && users.some(({ id }) => id === Number(self))

/** Row for the checkout of a team purchase. `team`: id of the team to join, or 0 for a new one. */
export function teamRow(goods: GoodsRecord & { nums: number }, team: number): StoredRow {
  const number = chosenStep(goods)?.number ?? 0
  return {
    ...goods,
    merchant_id: goods.merchant_id || goods.product.merchant_id,
    product: { ...goods.product, price: goods.group_buy_price! },
    team: { number, other_group_id: team },
  } as StoredRow
}
