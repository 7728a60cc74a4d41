import type { GroupBuyStep, GroupBuyTeam } from '@/contract/goods'
import { dateStrToTimestamp } from '../time'
import type { GoodsRecord } from './record'

/** Time in ms at which the group buy ends: the end of its last day. 0 without a group buy. */
export function groupBuyEnd({ group_buy }: GoodsRecord) {
  return group_buy?.id ? dateStrToTimestamp(`${group_buy.end_time.slice(0, 10)} 23:59:59`) : 0
}

export function withTeamSize(goods: GoodsRecord, chosen: GroupBuyStep): GoodsRecord {
  if (!goods.group_buy) return goods
  const ladder = goods.group_buy.ladder.map((step) => ({ ...step, is_default: step === chosen }))
  return {
    ...goods,
    group_buy_price: chosen.price,
    group_buy: { ...goods.group_buy, ladder, group_buy_new_user_num: chosen.number - 1 },
  }
}

export interface OpenTeam extends GroupBuyTeam {
  missing: number
  until: number
}

/** Teams end with the group buy at the latest. */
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
