import type { Goods } from '@/contract/goods'
import type { TeamDetails } from '@/contract/groupbuy'
import { dateStrToTimestamp, timeToDate } from '../time'

const MAX_SEATS = 10

/** Avatars of the members, then an empty text for each missing member, up to `MAX_SEATS`. */
export function teamSeats({ users, number, join_number }: Omit<TeamDetails, 'goods_info'>): string[] {
  const missing = Array<string>(Math.max(0, number - join_number)).fill('')
  return [...users.map(({ avatar }) => avatar), ...missing].slice(0, MAX_SEATS)
}

/** Some teams can only be joined by new users. */
export function canJoin({ goods_info, oSelf }: TeamDetails, accountCreatedAt: number) {
  const { is_new_user, new_user_reg_date: since } = goods_info
  if (!is_new_user) return true
  return (
    !oSelf && (since === '0000-00-00' || accountCreatedAt * 1000 >= dateStrToTimestamp(`${since} 00:00:00`))
  )
}

/** Returns the item as a team sells it, at least until the team ends. */
export function forTeam(goods: Goods, team: TeamDetails): Goods {
  const { number, goods_info, start_time, group_buy_expired } = team
  const step = { number, price: goods_info.group_buy_price, is_default: true }
  if (!goods.group_buy) return goods
  const end_time = timeToDate(dateStrToTimestamp(start_time) / 1000 + group_buy_expired)
  const group_buy = { ...goods.group_buy, end_time, ladder: JSON.stringify([step]) }
  return { ...goods, group_buy, group_buy_price: step.price }
}
