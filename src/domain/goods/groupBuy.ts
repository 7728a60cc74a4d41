import type { GroupBuyStep, GroupBuyTeam } from '@/contract/goods'
import type { TeamDetails } from '@/contract/groupbuy'
import type { StoredRow } from '../order/handOff'
import { dateStrToTimestamp } from '../time'
import type { GoodsRecord } from './record'

/** The moment the group buy ends; it runs to the end of its last day. */
export function groupBuyEnd({ group_buy }: GoodsRecord) {
  return group_buy?.id ? dateStrToTimestamp(`${group_buy.end_time.slice(0, 10)} 23:59:59`) : 0
}

export function chosenStep(goods: GoodsRecord): GroupBuyStep | undefined {
  return goods.group_buy?.ladder.find((step) => step.is_default)
}

/** The goods with another team size, and with it another price. */
export function chooseStep(goods: GoodsRecord, chosen: GroupBuyStep): GoodsRecord {
  if (!goods.group_buy) return goods
  const ladder = goods.group_buy.ladder.map((step) => ({ ...step, is_default: step === chosen }))
  return {
    ...goods,
    group_buy_price: chosen.price,
    group_buy: { ...goods.group_buy, ladder, group_buy_new_user_num: chosen.number - 1 },
  }
}

/** Whether whoever asked for the team is in it. */
export const isMember = ({ self, users }: Pick<TeamDetails, 'self' | 'users'>) =>
  Number(self) > 0 && users.some(({ id }) => id === Number(self))

export interface OpenTeam extends GroupBuyTeam {
  missing: number
  until: number
}

/** The teams that can still be joined. None outlives the group buy. */
export function openTeams(goods: GoodsRecord, now: number): OpenTeam[] {
  const end = groupBuyEnd(goods)
  const lifetime = (goods.group_buy_expired ?? 0) * 1000
  return (goods.other_group_buy_list ?? [])
    .map((team) => ({
      ...team,
      missing: team.number - team.join_number,
      until: Math.min(dateStrToTimestamp(team.start_time) + lifetime, end),
    }))
    .filter((team) => team.until > now)
}

/** The row that order confirmation sells to a team: one to be joined, or a new one. */
export function teamRow(goods: GoodsRecord & { nums: number }, team: number): StoredRow {
  const number = chosenStep(goods)?.number ?? 0
  return {
    ...goods,
    merchant_id: goods.merchant_id || goods.product.merchant_id,
    product: { ...goods.product, price: goods.group_buy_price! },
    team: { number, other_group_id: team },
  } as StoredRow
}
